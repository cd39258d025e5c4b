import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppText, Button, ButtonRow, colours, Icon, brandColours, LiveRegion, space, textScale } from '@/kit';
import type { PlanLocation } from '@/core/records';
import { getLanguage } from '@/core/getLanguage';

interface Props {
  /** The selected location; without one the panel says what to do. */
  selected?: PlanLocation;
  /** The plan is on its way. */
  waits?: boolean;
  busy?: boolean;
  onReselect: () => void;
  onNext: () => void;
}

/** The lower edge of the plan screen. It keeps its height, so that the plan never moves under the finger. */
export function PlanPanel({ selected, waits, busy, onReselect, onNext }: Props) {
  const { bottom } = useSafeAreaInsets();
  const texts = 42 * textScale();
  return (
    <View style={[styles.panel, { paddingBottom: bottom + space.m }]}>
      {/* A screen reader says what has been selected. */}
      <LiveRegion>
        {selected ? (
          <View style={[styles.texts, { height: texts }]}>
            <View style={styles.name}>
              <AppText kind="small" snug colour={colours.inkSoft}>
                {getLanguage('YOU_HAVE_SELECTED')}
              </AppText>
              <AppText kind="heading" numberOfLines={1}>
                {selected.name}
              </AppText>
            </View>
            <Icon name="tap" size={18} colour={colours.inkSoft} />
            <AppText kind="tiny" colour={colours.inkSoft}>
              {'Tap inside it\nto move the pin'}
            </AppText>
          </View>
        ) : (
          <View style={[styles.hint, { height: texts + 60 }]}>
            <Icon name={waits ? 'clock' : 'tap'} size={26} colour={brandColours().accent} />
            <AppText centred colour={colours.inkSoft}>
              {waits ? 'The plan is on its way.' : 'Please select a location to add issue.'}
            </AppText>
          </View>
        )}
      </LiveRegion>
      {selected ? (
        <ButtonRow>
          <Button title={getLanguage('RESELECT')} kind="secondary" icon="pin" disabled={busy} onPress={onReselect} />
          <Button title={getLanguage('NEXT')} disabled={busy} onPress={onNext} />
        </ButtonRow>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    backgroundColor: colours.card,
    borderTopWidth: 1,
    borderTopColor: colours.line,
    paddingHorizontal: space.l,
    paddingTop: space.m,
    gap: space.m,
  },
  hint: { alignItems: 'center', justifyContent: 'center', gap: space.s },
  texts: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flex: 1 },
});
