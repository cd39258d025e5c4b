import React from 'react';
import { StyleSheet, View } from 'react-native';
import { alertDialog } from '@/core/dialogs/alerts';
import { rewriteDate } from '@/core/helpers/dates';
import { AppText, brandColours, Button, ButtonRow, colours, radius, space, Touchable } from '@/core/kit';
import { asList, sameId } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/strings/getLanguage';
import { BookingPage, type AppointmentInfo } from './booking';
import type { TimeSlot } from './slots';

interface Params {
  appointment_info: AppointmentInfo;
}

interface State extends ScreenState {
  picked?: TimeSlot;
}

/** The second step of a booking: the time. */
export class AppointmentTimeSlotScreen extends Screen<Params, State> {
  protected pageName: [string, string] = ['Appointment', 'TimeSlot'];
  state: State = {};

  private clickNext = (): void => {
    const { appointment_info } = this.params;
    const { slot_id, start_date, start_time } = this.state.picked ?? {};
    if (!appointment_info || !slot_id || !start_date || !start_time)
      return alertDialog(getLanguage('ALERT'), getLanguage('APPOINTMENT_TO_STEP3'));
    this.open('AppointmentConfirmationScreen', { appointment_info: { ...appointment_info, slot_id, start_date, start_time } });
  };

  render() {
    const time_slot = asList(this.params.appointment_info?.time_slot);
    return (
      <BookingPage
        step={2}
        task="Select your preferred time"
        scroll
        style={styles.grid}
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Back" onPress={this.back} />
            <Button title="Next" onPress={this.clickNext} />
          </ButtonRow>
        }
      >
        <AppText kind="heading" centred style={styles.day}>
          {rewriteDate(time_slot[0]?.start_date, 'YYYY-MM-DD', 'ddd, DD MMM YYYY')}
        </AppText>
        {time_slot.map((slot) => (
          <View key={slot.slot_id} style={styles.half}>
            <Slot
              {...slot}
              picked={sameId(slot.slot_id, this.state.picked?.slot_id)}
              onPress={() => this.setState({ picked: slot })}
            />
          </View>
        ))}
      </BookingPage>
    );
  }
}

function Slot({ start_time, picked, onPress }: TimeSlot & { picked: boolean; onPress: () => void }) {
  const { accent } = brandColours();
  return (
    <Touchable
      hasText
      accessibilityRole="radio"
      aria-checked={picked}
      onPress={onPress}
      style={[styles.slot, picked && { backgroundColor: accent, borderColor: accent }]}
    >
      <AppText kind="heading" colour={picked ? colours.white : colours.ink}>
        {rewriteDate(start_time, 'HH:mm:ss', 'HH:mm')}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 0, padding: space.m, alignContent: 'flex-start' },
  day: { width: '100%', paddingBottom: space.s },
  half: { width: '50%', padding: space.xs + 2 },
  slot: {
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colours.line,
    borderRadius: radius.m,
    backgroundColor: colours.card,
  },
});
