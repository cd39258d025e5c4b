import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { dayText, formatDate, readDate } from '@/core/helpers/dates';
import { AppText } from '../AppText';
import { BottomSheet } from '../BottomSheet';
import { Button } from '../Button';
import { MonthCalendar } from '../MonthCalendar';
import { Touchable } from '../Touchable';
import { brandColours, colours, radius, space, touchSize } from '../theme';
import { dialogsHere } from '@/core/dialogs';

interface Options {
  title: string;
  /** What is chosen so far. */
  chosen?: Date;
  /** The first day that can be chosen. */
  from?: Date;
}

/** Asks for a day: `const day = await pickDate({ title: 'Start', from: new Date() })`. Nothing when it is closed. */
export async function pickDate({ title, chosen, from }: Options): Promise<Date | undefined> {
  const day = await dialogsHere().askBy<string>(title, (answer) => (
    <BottomSheet title={title} onClose={() => answer()}>
      <MonthCalendar steady withYears chosen={chosen && dayText(chosen)} from={from && dayText(from)} onChoose={answer} />
    </BottomSheet>
  ));
  return readDate(day);
}

/** Asks for a day, and then for the time on it. */
export async function pickDateAndTime(options: Options): Promise<Date | undefined> {
  const day = await pickDate(options);
  if (!day) return undefined;
  const title = formatDate(day, 'ddd, DD MMM YYYY');
  return dialogsHere().askBy<Date>(title, (answer) => (
    <BottomSheet title={title} scroll={false} onClose={() => answer()}>
      <TimeChoice day={day} start={options.chosen ?? new Date()} onChoose={answer} />
    </BottomSheet>
  ));
}

const range = (length: number, first = 0) => Array.from({ length }, (_, index) => index + first);

interface TimeProps {
  day: Date;
  start: Date;
  onChoose: (time: Date) => void;
}

function TimeChoice({ day, start, onChoose }: TimeProps) {
  const [hour, setHour] = React.useState(start.getHours());
  const [minute, setMinute] = React.useState(start.getMinutes());
  const afternoon = hour >= 12;
  return (
    <View style={styles.time}>
      <View style={styles.columns}>
        <Column
          name="hours"
          values={range(12)}
          text={(value) => String(value || 12)}
          chosen={hour % 12}
          onChoose={(value) => setHour(value + (afternoon ? 12 : 0))}
        />
        <Column
          name="minutes"
          values={range(60)}
          text={(value) => String(value).padStart(2, '0')}
          chosen={minute}
          onChoose={setMinute}
        />
        <Column
          values={range(2)}
          text={(value) => (value ? 'PM' : 'AM')}
          chosen={Number(afternoon)}
          onChoose={(value) => setHour((hour % 12) + 12 * value)}
        />
      </View>
      <Button
        title="Confirm"
        onPress={() => onChoose(new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour, minute))}
      />
    </View>
  );
}

interface ColumnProps {
  /** What the numbers in it are: each is read with it. */
  name?: string;
  values: number[];
  text: (value: number) => string;
  chosen: number;
  onChoose: (value: number) => void;
}

/** It opens where the chosen value stands in its middle. */
function Column({ name, values, text, chosen, onChoose }: ColumnProps) {
  const { accent } = brandColours();
  const [start] = React.useState(() => ({ x: 0, y: Math.max(0, chosen - 2) * touchSize }));
  const list = React.useRef<ScrollView>(null);
  return (
    <ScrollView
      ref={list}
      style={styles.column}
      contentOffset={start}
      onLayout={() => list.current?.scrollTo({ ...start, animated: false })}
      showsVerticalScrollIndicator={false}
      accessibilityRole="radiogroup"
      accessibilityLabel={name}
    >
      {values.map((value) => {
        const isChosen = value === chosen;
        return (
          <Touchable
            key={value}
            label={[text(value), name].filter(Boolean).join(' ')}
            accessibilityRole="radio"
            aria-checked={isChosen}
            onPress={() => onChoose(value)}
            style={[styles.value, isChosen && { backgroundColor: accent }]}
          >
            <AppText kind="heading" colour={isChosen ? colours.white : colours.ink}>
              {text(value)}
            </AppText>
          </Touchable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  time: { gap: space.l },
  columns: { flexDirection: 'row', gap: space.s, height: 5 * touchSize },
  column: { flex: 1 },
  value: { height: touchSize, alignItems: 'center', justifyContent: 'center', borderRadius: radius.m },
});
