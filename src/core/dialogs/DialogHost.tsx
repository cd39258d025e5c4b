/*
 * Draws the one dialog that the queue puts in front, and nothing while none is due. The component
 * keeps no copy of the queue: it reads it afresh at each render, and the queue calls back to have
 * it drawn again. Its `kind` decides the frame, a sheet, a list, content of the caller's own or an
 * alert card. Every answer goes through `closeDialog`, which takes the dialog out before it runs
 * the callback that settles the waiting promise.
 */
import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { closeDialog, currentDialog, watchDialogs, type AlertButton, type Mark } from './alerts';
import { AppText } from '../kit/AppText';
import { BottomSheet } from '../kit/BottomSheet';
import { Icon, type IconName } from '../kit/Icon';
import { ModalCard } from '../kit/ModalCard';
import { PickList } from '../kit/PickList';
import { Picture } from '../kit/Picture';
import { Touchable } from '../kit/Touchable';
import { brandColours, colours, covering, radius, space } from '../kit/theme';

/** Shows the alert or the sheet of choices that is due, above everything else. */
export class DialogHost extends React.Component {
  /**
   * Set on mounting. The queue keeps a single listener, so only one host may be mounted at a time:
   * a second would take the redraws from the first.
   */
  private release?: () => void;

  componentDidMount() {
    // No prop or state changes with the queue, so the redraw has to be forced.
    this.release = watchDialogs(() => this.forceUpdate());
  }

  componentWillUnmount() {
    this.release?.();
  }

  render() {
    // Also undefined when dialogs wait but their screen isn't in front. The `key` on each host
    // view below makes React build the next dialog anew, so nothing entered in one carries over to
    // another of the same kind.
    const dialog = currentDialog();
    if (!dialog) return null;
    if (dialog.kind === 'sheet') {
      // Closing the sheet answers with this index: for Edit, Delete, Cancel it is 2, the same as a
      // tap on Cancel.
      const last = dialog.options.length - 1;
      // A second tap does nothing, because `closeDialog` ignores a key that no longer waits.
      const choose = (index: number) => closeDialog(dialog.key, () => dialog.choose(index));
      return (
        <View style={styles.host} key={dialog.key}>
          <BottomSheet title={dialog.title} onClose={() => choose(last)}>
            {dialog.options.map((option, index) => (
              <Touchable
                hasText
                key={index}
                onPress={() => choose(index)}
                style={[styles.option, index === last && styles.wayOut]}
              >
                <AppText
                  centred
                  bold={index === last}
                  colour={index === dialog.destructive ? colours.dangerText : brandColours().accent}
                >
                  {option}
                </AppText>
              </Touchable>
            ))}
          </BottomSheet>
        </View>
      );
    }
    if (dialog.kind === 'list') {
      const { key, title, subtitle, placeholder, items, chosen, search } = dialog;
      // Closing passes no value, so `pickFrom` resolves to undefined, which its caller can tell
      // from the empty text of the placeholder.
      const choose = (value?: string) => closeDialog(key, () => dialog.choose(value));
      return (
        <View style={styles.host} key={key}>
          <BottomSheet title={title} subtitle={subtitle} scroll={false} onClose={() => choose()}>
            <PickList {...{ placeholder, items, chosen, search }} onChoose={choose} />
          </BottomSheet>
        </View>
      );
    }
    // `draw` brings its own frame and runs again at each render. No close handler is added here,
    // so the content must call its answer function even when it is merely dismissed; otherwise the
    // dialog stays in the queue.
    if (dialog.kind === 'own') {
      const { key, draw, choose } = dialog;
      return (
        <View style={styles.host} key={key}>
          {draw((value) => closeDialog(key, () => choose(value)))}
        </View>
      );
    }
    // A button without `onPress` just closes the alert.
    const press = (button: AlertButton) => closeDialog(dialog.key, button.onPress);
    return (
      <View style={styles.host} key={dialog.key}>
        <ModalCard
          label={`${dialog.title} ${dialog.message}`}
          alert
          scroll={false}
          onClose={dialog.onClose && (() => closeDialog(dialog.key, dialog.onClose))}
        >
          {dialog.mark ? <MarkIcon mark={dialog.mark} /> : null}
          {dialog.title ? (
            <AppText kind="heading" centred>
              {dialog.title}
            </AppText>
          ) : null}
          {dialog.message ? (
            <ScrollView style={styles.message}>
              <AppText centred colour={colours.inkSoft}>
                {dialog.message}
              </AppText>
            </ScrollView>
          ) : null}
          <View style={[styles.buttons, dialog.buttons.length > 2 && styles.stacked]}>
            {dialog.buttons.map((button, index) => (
              <AlertAnswer key={index} button={button} main={index === dialog.buttons.length - 1} onPress={() => press(button)} />
            ))}
          </View>
        </ModalCard>
      </View>
    );
  }
}

function MarkIcon({ mark }: { mark: Mark }) {
  if (typeof mark === 'object') return <Picture decorative source={mark.picture} fit="contain" style={styles.picture} />;
  // The brand's colours are asked for at each drawing, as `styles` is built only once. The cast
  // lets any text pass as an icon name, so the compiler won't catch a misspelt one.
  const { icon, ink, ground } = {
    success: { icon: 'success', ink: colours.success, ground: colours.successSoft },
    warning: { icon: 'warning', ink: colours.danger, ground: colours.dangerSoft },
    pending: { icon: 'clock', ink: colours.warning, ground: colours.warningSoft },
    question: { icon: 'help', ink: brandColours().accent, ground: brandColours().accentSoft },
  }[mark] as { icon: IconName; ink: string; ground: string };
  return (
    <View style={[styles.mark, { backgroundColor: ground }]}>
      <Icon name={icon} size={36} colour={ink} />
    </View>
  );
}

/**
 * `main` is the last button, so a single one is main too. Red wins over main: a plain yes-or-no
 * question gets NO in red on soft red and YES in white on the accent. 'cancel' has no look of its
 * own and is drawn like a button without a style.
 */
function AlertAnswer({ button, main, onPress }: { button: AlertButton; main: boolean; onPress: () => void }) {
  const { accent, accentSoft } = brandColours();
  const destructive = button.style === 'destructive';
  const ink = main && !destructive ? colours.white : destructive ? colours.dangerText : accent;
  const ground = destructive ? colours.dangerSoft : main ? accent : accentSoft;
  return (
    <Touchable hasText onPress={onPress} style={[styles.answer, { backgroundColor: ground }]}>
      <AppText bold centred colour={ink}>
        {button.text}
      </AppText>
    </Touchable>
  );
}

/**
 * `message` takes only the height of its text but may shrink, so a long one scrolls and leaves
 * room for the buttons.
 */
const styles = StyleSheet.create({
  host: { ...covering, zIndex: 100 },
  mark: { alignSelf: 'center', padding: space.l, borderRadius: radius.round },
  picture: { height: 160 },
  message: { flexGrow: 0, flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: space.m },
  stacked: { flexDirection: 'column' },
  answer: { flex: 1, minHeight: 46, borderRadius: radius.m, alignItems: 'center', justifyContent: 'center', padding: space.s },
  option: { minHeight: 52, alignItems: 'center', justifyContent: 'center', borderTopWidth: 1, borderTopColor: colours.line },
  wayOut: { marginTop: space.s },
});
