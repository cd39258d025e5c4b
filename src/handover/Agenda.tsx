import React from 'react';
import { FlatList, StyleSheet, View, type ViewToken } from 'react-native';
import { addDays, dayText, formatDate, readDate } from '@/core/helpers/dates';
import { AppText, brandColours, colours, Icon, MonthCalendar, PullToRefresh, space, Touchable } from '@/kit';
import type { AppointmentRecord } from '@/core/records';
import { AppointmentCard } from './AppointmentCard';
import { agendaOf, dayDots } from './listedAppointments';

interface Props {
  appointments: AppointmentRecord[];
  /** The whole month shows, and not only its week. */
  expanded: boolean;
  onExpand: (expanded: boolean) => void;
  onOpen: (appointment: AppointmentRecord) => void;
  /** How many days before the chosen one the list can be scrolled back to. */
  daysBack: number;
  onRefresh: () => Promise<unknown>;
}

interface State {
  /** The chosen day, at which the list opens. */
  first: string;
  /** The day at the upper edge of the list. */
  shown: string;
}

/** How many days the list goes on. */
const ahead = 85;

/** A calendar with the appointments of its days, and the days around the chosen one. */
export class Agenda extends React.Component<Props, State> {
  state: State = { first: dayText(new Date()), shown: dayText(new Date()) };

  private list = React.createRef<FlatList>();
  /** The list whose days before the chosen one are scrolled past already. */
  private placed = '';

  /** Each chosen day has a list of its own. */
  private get listKey(): string {
    return `${this.state.first} ${this.props.daysBack}`;
  }

  private place = () => {
    if (this.placed === this.listKey) return;
    // By then all the days above it are measured.
    requestAnimationFrame(() => {
      this.placed = this.listKey;
      this.list.current?.scrollToIndex({ index: this.props.daysBack, animated: false });
    });
  };

  private choose = (day: string) => {
    // Its list is there already, and may be scrolled elsewhere.
    if (day === this.state.first) this.list.current?.scrollToIndex({ index: this.props.daysBack, animated: false });
    this.setState({ first: day, shown: day });
  };

  private scrolled = ({ viewableItems: [top] }: { viewableItems: ViewToken<Date>[] }) => {
    if (top && this.placed === this.listKey) this.setState({ shown: dayText(top.item) });
  };

  render() {
    const { appointments, expanded, onExpand, onOpen, daysBack, onRefresh } = this.props;
    const { first, shown } = this.state;
    const { accent } = brandColours();
    const agenda = agendaOf(appointments);
    const start = readDate(first) ?? new Date();
    return (
      <>
        <View style={styles.calendar}>
          <MonthCalendar
            folded={!expanded}
            chosen={shown}
            onChoose={this.choose}
            mark={(day) => {
              const ofDay = agenda.get(day);
              return ofDay && dayDots(ofDay);
            }}
          />
          <Touchable
            label={expanded ? 'Show the week' : 'Show the month'}
            style={styles.fold}
            onPress={() => onExpand(!expanded)}
          >
            <Icon name={expanded ? 'up' : 'down'} size={20} colour={accent} />
          </Touchable>
        </View>
        <FlatList
          key={this.listKey}
          ref={this.list}
          data={Array.from({ length: daysBack + ahead }, (_, index) => addDays(start, index - daysBack))}
          // Fewer than fill a tablet below the chosen day would keep the list from being scrolled that far.
          initialNumToRender={daysBack + 30}
          onContentSizeChange={this.place}
          onScrollToIndexFailed={() => {
            this.placed = '';
            this.place();
          }}
          extraData={appointments}
          keyExtractor={dayText}
          renderItem={({ item }) => <Day date={item} appointments={agenda.get(dayText(item)) ?? []} onOpen={onOpen} />}
          onViewableItemsChanged={this.scrolled}
          contentContainerStyle={styles.days}
          refreshControl={<PullToRefresh onRefresh={onRefresh} />}
        />
      </>
    );
  }
}

interface DayProps extends Pick<Props, 'appointments' | 'onOpen'> {
  date: Date;
}

function Day({ date, appointments, onOpen }: DayProps) {
  return (
    <View style={styles.day}>
      <View style={styles.date}>
        <AppText snug bold={!!appointments.length} colour={appointments.length ? colours.ink : colours.inkSoft}>
          {formatDate(date, 'DD MMM')}
        </AppText>
        <AppText kind="tiny" snug colour={colours.inkSoft}>
          {formatDate(date, 'ddd')}
        </AppText>
      </View>
      <View style={styles.cards}>
        {appointments.map((appointment) => (
          <AppointmentCard
            key={appointment.id}
            appointment={appointment}
            title={`${appointment.unit_no ?? ''} (${appointment.primary_buyer?.[0]?.name ?? ''})`}
            onPress={() => onOpen(appointment)}
          />
        ))}
        {appointments.length ? null : <View style={styles.line} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  calendar: { paddingHorizontal: space.l, paddingTop: space.xs, backgroundColor: colours.card },
  fold: { alignItems: 'center', justifyContent: 'center' },
  days: { paddingHorizontal: space.l, paddingVertical: space.m },
  day: { flexDirection: 'row', gap: space.m, minHeight: 44 },
  date: { width: 68, paddingTop: space.xs },
  cards: { flex: 1, gap: space.s, justifyContent: 'center', paddingVertical: space.xs },
  line: { height: 1, backgroundColor: colours.line },
});
