import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, Card, colours, Icon, radius, space, StatusPill, Touchable } from '@/kit';
import { isEnded, bookedPlace, reasonOf, slotTexts, bookingColour } from './shownBooking';
import type { FacilityBookingRecord } from './records';

interface Props {
  booking: FacilityBookingRecord;
  onPress: () => void;
}

/** One booking in the list: what, when and how it stands. */
export function BookingCard({ booking, onPress }: Props) {
  const { name } = bookedPlace(booking);
  const { batch_number, status = '', facility_group_name } = booking;
  const [first, ...others] = slotTexts(booking);
  return (
    <Touchable hasText onPress={onPress}>
      <Card>
        <View style={styles.head}>
          <AppText kind="label" colour={brandColours().accent} style={styles.fill}>
            {batch_number ? `#${batch_number}` : ''}
          </AppText>
          <StatusPill status={status} colour={bookingColour(booking)} />
        </View>
        <View>
          <AppText kind="heading">{name || facility_group_name}</AppText>
          {name ? <AppText colour={colours.inkSoft}>{facility_group_name}</AppText> : null}
        </View>
        {first ? (
          <View style={styles.line}>
            <Icon name="clock" size={16} colour={colours.inkSoft} />
            <AppText kind="small" style={styles.fill}>
              {first}
              {others.length ? (
                <AppText kind="small" colour={colours.inkSoft}>{` + ${others.length} more time slot(s)`}</AppText>
              ) : null}
            </AppText>
          </View>
        ) : null}
        {isEnded(booking) ? <ReasonBox booking={booking} /> : null}
      </Card>
    </Touchable>
  );
}

/** Why a booking came to nothing. */
export function ReasonBox({ booking }: { booking: FacilityBookingRecord }) {
  return (
    <View style={[styles.line, styles.reason]}>
      <Icon name="message" size={16} colour={colours.dangerText} />
      <AppText kind="small" style={styles.fill}>
        {reasonOf(booking)}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  reason: { padding: space.m, borderRadius: radius.s, backgroundColor: colours.dangerSoft },
});
