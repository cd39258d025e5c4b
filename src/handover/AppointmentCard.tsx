import { StyleSheet, View } from 'react-native';
import { AppText, Card, colours, space, StatusPill, Touchable } from '@/kit';
import type { AppointmentRecord } from '@/core/records';
import { badgeOf } from './listedAppointments';

interface Props {
  appointment: AppointmentRecord;
  title: string;
  subtitle?: string;
  onPress: () => void;
}

/** One appointment of a list. */
export function AppointmentCard({ appointment, title, subtitle, onPress }: Props) {
  const badge = badgeOf(appointment);
  return (
    <Touchable hasText onPress={onPress}>
      <Card>
        <View style={styles.head}>
          <AppText bold>{appointment.start_time}</AppText>
          <StatusPill {...badge} />
        </View>
        <AppText>{title}</AppText>
        {subtitle ? (
          <AppText kind="small" colour={colours.inkSoft}>
            {subtitle}
          </AppText>
        ) : null}
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
});
