import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, colours, Icon, radius, space, Touchable } from '@/kit';
import type { DashboardInfo } from '@/core/records';

const usualReminder =
  'Kindly submit your key for rectification works to begin OR contact Customer Service to make arrangement if unit is occupied';

/** What the unit waits for from its owner: a key, and a signature for what was put right. */
export function OwnerTasks({ info, onSignOff }: { info: DashboardInfo; onSignOff: () => void }) {
  const { pa_count, poa_count, access_item_message } = info;
  return (
    <>
      {Number(pa_count) > 0 ? (
        <View style={styles.reminder}>
          <AppText bold colour={colours.white}>
            {access_item_message || usualReminder}
          </AppText>
        </View>
      ) : null}
      {Global.POA_DISPLAY && Number(poa_count) > 0 ? (
        <Touchable hasText onPress={onSignOff} style={[styles.reminder, styles.row]}>
          <Icon name="signature" colour={colours.white} />
          <AppText bold colour={colours.white} style={styles.grow}>
            POA Sign Off
          </AppText>
          <View style={styles.badge}>
            <AppText bold colour={colours.white}>
              {poa_count}
            </AppText>
          </View>
          <Icon name="right" size={18} colour={colours.white} />
        </Touchable>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  reminder: { padding: space.m, borderRadius: radius.m, backgroundColor: '#D93F3F' },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  grow: { flex: 1 },
  badge: { minWidth: 28, alignItems: 'center', borderRadius: radius.round, backgroundColor: 'rgba(255, 255, 255, 0.3)' },
});
