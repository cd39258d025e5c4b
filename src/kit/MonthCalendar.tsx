import React from 'react';
import { PanResponder, StyleSheet, View } from 'react-native';
import { addDays, dayText, formatDate, readDate } from '@/core/helpers/dates';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { LiveRegion } from './LiveRegion';
import { Touchable } from './Touchable';
import { YearChoice } from './YearChoice';
import { brandColours, colours, radius, space, touchSize } from './theme';

export interface DayMark {
  /** Tints the day, and the bar below its number. */
  colour?: string;
  /** How much of that bar is there, from 0 to 1, for those who see no difference between the colours. */
  share?: number;
  /** A dot in its colour for each thing on that day. */
  dots?: string[];
  /** What colour or dots mean, for a screen reader. */
  label?: string;
}

interface Props {
  /** The chosen day; all days are texts such as "2025-03-09". */
  chosen?: string;
  onChoose: (day: string) => void;
  /** The first day that can be chosen. */
  from?: string;
  /** Its month shows first while nothing is chosen. */
  opensAt?: string;
  mark?: (day: string) => DayMark | undefined;
  /** Shows a week in place of the month. */
  folded?: boolean;
  /** A press on the month leads to other years, for days that lie far away. */
  withYears?: boolean;
  /** Every month takes the room of six weeks: what stands on the lower edge keeps its arrows under the finger. */
  steady?: boolean;
}

interface State {
  /** A day of the month or week that shows. */
  shown: Date;
  /** The choice that it has followed. */
  followed?: string;
  /** The years show in place of the days. */
  choosesYear?: boolean;
}

/** The days of a month to look at and to choose from. Its arrows or a swipe turn it. */
export class MonthCalendar extends React.Component<Props, State> {
  state: State = { shown: startOf(this.props), followed: this.props.chosen };

  /** A day that is chosen elsewhere brings its month along. */
  static getDerivedStateFromProps({ chosen }: Props, { followed }: State): Partial<State> | null {
    if (chosen === followed) return null;
    return { followed: chosen, ...(chosen && { shown: readDate(chosen) }) };
  }

  private turn = (steps: number) =>
    this.setState(({ shown }, { folded }) => ({
      shown: folded ? addDays(shown, 7 * steps) : new Date(shown.getFullYear(), shown.getMonth() + steps, 1),
    }));

  private chooseYear = (year: number) =>
    this.setState(({ shown }) => ({ shown: new Date(year, shown.getMonth(), 1), choosesYear: false }));

  private renderTitle(month: string) {
    const title = (
      <LiveRegion style={styles.title}>
        <AppText kind="heading" centred accessibilityRole="header">
          {month}
        </AppText>
      </LiveRegion>
    );
    if (!this.props.withYears) return title;
    const { choosesYear } = this.state;
    return (
      <Touchable
        label={`${month}, choose a year`}
        aria-expanded={!!choosesYear}
        onPress={() => this.setState({ choosesYear: !choosesYear })}
        style={styles.years}
      >
        <LiveRegion>
          <AppText kind="heading">{month}</AppText>
        </LiveRegion>
        <Icon name={choosesYear ? 'up' : 'down'} size={18} colour={colours.inkSoft} />
      </Touchable>
    );
  }

  private swipe = PanResponder.create({
    onMoveShouldSetPanResponder: (_event, { dx, dy }) => Math.abs(dx) > 24 && Math.abs(dx) > 2 * Math.abs(dy),
    onPanResponderTerminationRequest: () => false,
    onPanResponderRelease: (_event, { dx }) => this.turn(dx < 0 ? 1 : -1),
  });

  /** The years keep its room, so that nothing moves. */
  private renderWeekdays() {
    const { shown, choosesYear } = this.state;
    return (
      <View style={[styles.week, choosesYear && styles.unseen]} aria-hidden={!!choosesYear}>
        {weeksBetween(shown, shown)[0]?.map((date) => (
          <AppText key={date.getDay()} kind="tiny" snug centred colour={colours.inkSoft} style={styles.cell}>
            {formatDate(date, 'ddd')}
          </AppText>
        ))}
      </View>
    );
  }

  private renderDays() {
    const { chosen, onChoose, from = '', mark, folded, steady } = this.props;
    const { shown } = this.state;
    const weeks = folded ? weeksBetween(shown, shown) : weeksOf(shown);
    const today = dayText(new Date());
    return (
      <View style={steady && styles.steady}>
        {weeks.map((week, index) => (
          <View key={index} style={styles.week}>
            {week.map((date) => {
              const day = dayText(date);
              if (!folded && date.getMonth() !== shown.getMonth()) return <View key={day} style={styles.cell} />;
              return (
                <Day
                  key={day}
                  date={date}
                  {...mark?.(day)}
                  isToday={day === today}
                  chosen={day === chosen}
                  disabled={day < from}
                  onPress={() => onChoose(day)}
                />
              );
            })}
          </View>
        ))}
      </View>
    );
  }

  render() {
    const { from, folded } = this.props;
    const { shown, choosesYear } = this.state;
    return (
      <View {...this.swipe.panHandlers}>
        <View style={styles.head}>
          <IconButton icon="left" label={folded ? 'Previous week' : 'Previous month'} onPress={() => this.turn(-1)} />
          {this.renderTitle(formatDate(shown, 'MMM YYYY'))}
          <IconButton icon="right" label={folded ? 'Next week' : 'Next month'} onPress={() => this.turn(1)} />
        </View>
        {this.renderWeekdays()}
        {choosesYear ? (
          <YearChoice chosen={shown.getFullYear()} from={readDate(from)?.getFullYear()} onChoose={this.chooseYear} />
        ) : (
          this.renderDays()
        )}
      </View>
    );
  }
}

/** The month of the chosen day, else the first one with days to choose. */
function startOf({ chosen, from, opensAt }: Props): Date {
  const today = new Date();
  const first = readDate(from);
  return readDate(chosen) ?? readDate(opensAt) ?? (first && first > today ? first : today);
}

const weeksOf = (date: Date): Date[][] =>
  weeksBetween(new Date(date.getFullYear(), date.getMonth(), 1), new Date(date.getFullYear(), date.getMonth() + 1, 0));

/** The weeks, from Sunday on, in which two days and all between them lie. */
function weeksBetween(first: Date, last: Date): Date[][] {
  const weeks: Date[][] = [];
  for (let sunday = addDays(first, -first.getDay()); sunday <= last; sunday = addDays(sunday, 7))
    weeks.push(Array.from({ length: 7 }, (_, index) => addDays(sunday, index)));
  return weeks;
}

interface DayProps extends DayMark {
  date: Date;
  isToday: boolean;
  chosen: boolean;
  disabled: boolean;
  onPress: () => void;
}

function Day({ date, colour, share, dots, label, isToday, chosen, disabled, onPress }: DayProps) {
  const { accent } = brandColours();
  const ink = chosen ? colours.white : isToday ? accent : colours.ink;
  return (
    <Touchable
      label={[formatDate(date, 'ddd, D MMMM YYYY'), label].filter(Boolean).join(', ')}
      aria-selected={chosen}
      disabled={disabled}
      onPress={onPress}
      style={[styles.cell, styles.day, disabled && styles.past]}
    >
      <View style={[styles.disc, { backgroundColor: chosen ? accent : colour && `${colour}2E` }]}>
        <AppText snug bold={chosen || isToday || !!colour} colour={ink}>
          {date.getDate()}
        </AppText>
        <View style={styles.dots}>
          {colour ? <DayBar colour={chosen ? colours.white : colour} share={share} /> : null}
          {dots?.slice(0, 4).map((dot, index) => (
            <View key={index} style={[styles.dot, { backgroundColor: chosen ? colours.white : dot }]} />
          ))}
        </View>
      </View>
    </Touchable>
  );
}

export const DayBar = ({ colour, share = 1 }: DayMark) => (
  <View style={[styles.bar, share > 0 && { backgroundColor: `${colour}33` }]}>
    <View style={[styles.share, { width: `${share * 100}%`, backgroundColor: colour }]} />
  </View>
);

const dayHeight = touchSize + 4;

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', marginBottom: space.xs },
  title: { flex: 1 },
  years: { flex: 1, flexDirection: 'row', gap: space.xs, alignItems: 'center', justifyContent: 'center' },
  steady: { minHeight: 6 * dayHeight },
  week: { flexDirection: 'row' },
  unseen: { opacity: 0 },
  cell: { flex: 1 },
  day: { minWidth: 0, height: dayHeight, alignItems: 'center', justifyContent: 'center' },
  past: { opacity: 0.35 },
  disc: { width: '92%', maxWidth: 42, height: 42, borderRadius: radius.m, alignItems: 'center', justifyContent: 'center' },
  dots: { position: 'absolute', bottom: 5, flexDirection: 'row', gap: 3 },
  dot: { width: 5, height: 5, borderRadius: 3 },
  bar: { width: 16, height: 3, borderRadius: 2, overflow: 'hidden' },
  share: { height: 3 },
});
