import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { closeDialog, drawnDialogs, watchDialogs, type AlertButton, type Dialog, type Mark } from '@/core/dialogs';
import { AppText } from '../AppText';
import { BottomSheet } from '../BottomSheet';
import { Icon, type IconName } from '../Icon';
import { CoveredLayer } from '../Layer';
import { ModalCard } from '../ModalCard';
import { PickList } from '../PickList';
import { Picture } from '../Picture';
import { Touchable } from '../Touchable';
import { brandColours, colours, covering, radius, space } from '../theme';

/** Shows the alert or the sheet of choices that is due, above everything else. What waits behind a call keeps what was entered in it. */
export class DialogHost extends React.Component {
  private release?: () => void;

  componentDidMount() {
    this.release = watchDialogs(() => this.forceUpdate());
  }

  componentWillUnmount() {
    this.release?.();
  }

  render() {
    return drawnDialogs().map(({ dialog, covered }) => (
      <CoveredLayer.Provider key={dialog.key} value={covered}>
        <View style={[styles.host, covered && styles.covered]}>{contentOf(dialog)}</View>
      </CoveredLayer.Provider>
    ));
  }
}

type DialogOf<Kind extends Dialog['kind']> = { dialog: Extract<Dialog, { kind: Kind }> };

function contentOf(dialog: Dialog) {
  if (dialog.kind === 'alert') return <Alert dialog={dialog} />;
  if (dialog.kind === 'sheet') return <Choices dialog={dialog} />;
  if (dialog.kind === 'list') return <List dialog={dialog} />;
  return dialog.draw((value) => closeDialog(dialog.key, () => dialog.choose(value)));
}

function Alert({ dialog: { key, title, message, mark, buttons, onClose } }: DialogOf<'alert'>) {
  return (
    <ModalCard label={`${title} ${message}`} alert scroll={false} onClose={onClose && (() => closeDialog(key, onClose))}>
      {mark ? <MarkIcon mark={mark} /> : null}
      {title ? (
        <AppText kind="heading" centred>
          {title}
        </AppText>
      ) : null}
      {message ? (
        <ScrollView style={styles.message}>
          <AppText centred colour={colours.inkSoft}>
            {message}
          </AppText>
        </ScrollView>
      ) : null}
      <View style={[styles.buttons, buttons.length > 2 && styles.stacked]}>
        {buttons.map((button, index) => (
          <AlertAnswer
            key={index}
            button={button}
            main={index === buttons.length - 1}
            onPress={() => closeDialog(key, button.onPress)}
          />
        ))}
      </View>
    </ModalCard>
  );
}

function Choices({ dialog: { key, title, options, destructive, choose } }: DialogOf<'sheet'>) {
  const last = options.length - 1;
  const close = (index: number) => closeDialog(key, () => choose(index));
  return (
    <BottomSheet title={title} hasWayOut onClose={() => close(last)}>
      {options.map((option, index) => (
        <Touchable hasText key={index} onPress={() => close(index)} style={[styles.option, index === last && styles.wayOut]}>
          <AppText centred bold={index === last} colour={index === destructive ? colours.dangerText : brandColours().accent}>
            {option}
          </AppText>
        </Touchable>
      ))}
    </BottomSheet>
  );
}

function List({ dialog: { key, title, subtitle, choose, ...rows } }: DialogOf<'list'>) {
  const close = (value?: string) => closeDialog(key, () => choose(value));
  return (
    <BottomSheet title={title} subtitle={subtitle} scroll={false} onClose={() => close()}>
      <PickList {...rows} onChoose={close} />
    </BottomSheet>
  );
}

function MarkIcon({ mark }: { mark: Mark }) {
  if (typeof mark === 'object') return <Picture decorative source={mark.picture} fit="contain" style={styles.picture} />;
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

const styles = StyleSheet.create({
  host: { ...covering, zIndex: 100 },
  covered: { display: 'none' },
  mark: { alignSelf: 'center', padding: space.l, borderRadius: radius.round },
  picture: { height: 160 },
  message: { flexGrow: 0, flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: space.m },
  stacked: { flexDirection: 'column' },
  answer: { flex: 1, minHeight: 46, borderRadius: radius.m, alignItems: 'center', justifyContent: 'center', padding: space.s },
  option: { minHeight: 52, alignItems: 'center', justifyContent: 'center', borderTopWidth: 1, borderTopColor: colours.line },
  wayOut: { marginTop: space.s },
});
