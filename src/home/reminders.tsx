import { useIsFocused } from '@react-navigation/native';
import React, { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { getLanguage } from '@/core/getLanguage';
import { convertDate_Format, now } from '@/core/helpers/dates';
import { Global, isLumo } from '@/core/Global';
import { chosenUnit } from '@/core/unit/chosen';
import { isOutdated } from '@/core/unit/data';
import {
  AppText,
  BottomSheet,
  brandColours,
  colours,
  Icon,
  isSmallPhone,
  ListRow,
  radius,
  space,
  Touchable,
  type IconName,
} from '@/kit';
import { asList, sameId, type EotRequest, type Id } from '@/core/records';
import { readPlain, storeData } from '@/core/storage/store';
import type { Home } from './homeState';

/** What waits for the owner: the rows and counters of the property card, and what they open. */

interface Row {
  shown: boolean;
  icon: IconName;
  text: string;
  /** It informs, but nothing is late. */
  calm?: boolean;
  onPress?: () => void;
}

/** How soon after the page has come up nobody has aimed at a tile yet, and how long later rows wait, in milliseconds. */
const early = 1000;
const calm = 2500;

/**
 * On a slow line reminders arrive when the user is about to press a tile, and would push it away. Then they wait a
 * while, or until the page is out of sight. What is settled goes at once.
 */
function useCalmly(due: Row[]): Row[] {
  const inFront = useIsFocused();
  const [known, setKnown] = useState(() => due.map(({ icon }) => icon));
  const since = useRef(0);
  useEffect(() => {
    since.current = Date.now();
  }, [inFront]);
  const icons = due.map(({ icon }) => icon).join(' ');
  useEffect(() => {
    const isLate = inFront && Date.now() - since.current > early;
    const timer = setTimeout(() => setKnown(icons.split(' ') as IconName[]), isLate ? calm : 0);
    return () => clearTimeout(timer);
  }, [icons, inFront]);
  return due.filter(({ icon }) => known.includes(icon));
}

/** The reminder rows of the property card, in the brand's order, and the counters of the second brand. */
export function Reminders({ home }: { home: Home }) {
  const { state } = home;
  const access: Row = { shown: state.bln_ReminderPA, icon: 'key', text: state.strPendingAccessReminder };
  const invoices: Row = {
    shown: state.blnWarningInvoice,
    icon: 'bill',
    text: `${state.invoiceCount} invoice(s) due.`,
    onPress: () => home.open('BillingManagementScreen', chosenUnit()),
  };
  const extensions: Row = {
    shown: state.blnReminderEotForm && state.arrayEOTForm.length > 0,
    icon: 'clock',
    text: `You have ${state.arrayEOTForm.length} extension of time request.`,
    calm: true,
    onPress: () => home.setState({ blnEOTForm: true }),
  };
  const acceptance: Row = {
    shown: Global.POA_DISPLAY && state.bln_POASignOff,
    icon: 'signature',
    text: `${state.intPOACount} ${getLanguage('POA_SIGN_OFF')}`,
    onPress: () => home.open('POAScreen', { drawing_plan_id: Global.UNIT_ID }),
  };
  const rows = isLumo() ? [access, invoices, extensions, acceptance] : [access, invoices, acceptance, extensions];
  const shown = useCalmly(rows.filter((row) => row.shown));
  const [atFirst] = useState(() => shown.map(({ icon }) => icon));
  return (
    <>
      {shown.length ? (
        <View style={styles.rows}>
          {shown.map((row) => (
            <Gliding key={row.icon} isLate={!atFirst.includes(row.icon)}>
              <ReminderRow {...row} />
            </Gliding>
          ))}
        </View>
      ) : null}
      {isLumo() ? <Counters home={home} /> : null}
    </>
  );
}

/** What comes late opens slowly: the tiles below it glide away and don't jump. */
function Gliding({ isLate, children }: { isLate: boolean; children: React.ReactElement }) {
  const [height] = useState(() => new Animated.Value(0));
  const [isOpen, setIsOpen] = useState(!isLate);
  useEffect(() => {
    const opening = Animated.timing(height, { toValue: 100, duration: 400, useNativeDriver: false });
    if (!isOpen) opening.start(() => setIsOpen(true));
    return () => opening.stop();
  }, [height, isOpen]);
  return <Animated.View style={!isOpen && { maxHeight: height, overflow: 'hidden' }}>{children}</Animated.View>;
}

function ReminderRow({ icon, text, calm, onPress }: Row) {
  return (
    <Touchable hasText onPress={onPress} style={[styles.row, calm && styles.calm]}>
      <View style={styles.disc}>
        <Icon name={icon} size={17} colour={calm ? colours.inkSoft : colours.danger} />
      </View>
      <AppText kind="label" style={styles.text}>
        {text}
      </AppText>
      {onPress ? <Icon name="right" size={18} colour={calm ? colours.inkFaint : colours.danger} /> : null}
    </Touchable>
  );
}

/** The second brand's three figures of the unit. */
function Counters({ home }: { home: Home }) {
  const { intAppt, intIssueCount, intRatingIssueCount } = home.state;
  return (
    <View style={styles.counters}>
      <Counter count={intAppt} label={'Upcoming\nAppt(s).'} onPress={() => openAppointments(home)} />
      <Counter count={intIssueCount} label={'Issue Update(s)\nThis Week'} onPress={() => openWeekIssues(home)} />
      <Counter count={intRatingIssueCount} label="To Rate" onPress={() => openRating(home)} />
    </View>
  );
}

function Counter({ count, label, onPress }: { count?: number; label: string; onPress: () => void }) {
  const { accent } = brandColours();
  return (
    <Touchable hasText onPress={onPress} disabled={count === undefined} style={styles.counter}>
      <AppText kind="title" colour={count ? accent : colours.inkHint}>
        {count ?? '–'}
      </AppText>
      <AppText snug centred colour={colours.inkSoft} style={styles.counterLabel}>
        {label}
      </AppText>
    </Touchable>
  );
}

function openAppointments(home: Home): void {
  // One that was made just before the line went doesn't count yet.
  if (!home.state.intAppt && !isOutdated('dashboard', Global.UNIT_ID))
    return home.alertDialog('Alert', 'No upcoming appointment.');
  home.open('AppointmentViewMoreScreen', {
    unit_id: Global.UNIT_ID,
    handover_status: home.state.strHandedOverStatus,
    title: 'Listing',
  });
}

const issueList = () => ({ type: 'internal', ...chosenUnit(), refreshing: true, backPage: 'Issue List' }) as const;

function openWeekIssues(home: Home): void {
  if (home.state.intIssueCount) home.open('IssueListScreen', { ...issueList(), filter: 'Date' });
  else home.alertDialog('Alert', 'No issue update(s) this week.');
}

function openRating(home: Home): void {
  home.open('RateIssueListScreen', { ...issueList(), intRatingIssueCount: home.state.intRatingIssueCount });
}

/** The reminder to rate closed issues: second brand only. The issue load decides when it is due. */
export async function showRateIssue(home: Home, count: number): Promise<void> {
  if (!isLumo()) return;
  // A message that is tapped meanwhile leads to another unit.
  const list = issueList();
  await home.tell('REMINDER', `You have ${count} issues been closed to rate`);
  home.setState({ blnPopup: false });
  home.open('RateIssueListScreen', { ...list, intRatingIssueCount: count });
}

interface RateRecord {
  unit_id: string;
  /** The day of the last reminder, or that on which the unit was first looked at. */
  date: string;
}

/** Reminds the owner of closed issues without a rating, at most once a day for each unit. */
export function remindToRate(home: Home, unitId: Id, toRate: number): void {
  if (Global.ROLE_USER !== 'Owner') return;
  const remind = () => {
    // By then another unit may be chosen, and the reminder of an earlier load may have been seen.
    if (home.gone || !sameId(unitId, Global.UNIT_ID)) return;
    const { records, due } = rateReminder(
      asList(readPlain<RateRecord[]>('RATE_DATE')),
      String(unitId),
      toRate,
      now('YYYY-MM-DD'),
    );
    storeData('RATE_DATE', JSON.stringify(records));
    if (due) void showRateIssue(home, toRate);
  };
  // Whoever writes something elsewhere isn't interrupted. What nobody sees until the end of the app is due again.
  if (toRate) home.whenInFront(remind);
  else remind();
}

/** Whether the reminder is due today, and the records to keep. */
export function rateReminder(records: RateRecord[], unit_id: string, toRate: number, today: string) {
  const known = records.find((record) => sameId(record.unit_id, unit_id));
  if (!known) return { records: [...records, { unit_id, date: today }], due: toRate > 0 };
  const due = toRate > 0 && known.date !== today;
  return { records: due ? records.map((record) => (record === known ? { unit_id, date: today } : record)) : records, due };
}

/** The list of pending extension-of-time requests, while `blnEOTForm` is true. */
export function EotSheet({ home }: { home: Home }) {
  if (!Global.LOGINDETECTED || !home.state.blnEOTForm) return null;
  const close = () => home.setState({ blnEOTForm: false });
  const clickEotDetails = (data: EotRequest) => {
    close();
    home.open('EOTRequestDetailsScreen', { data });
  };
  return (
    <BottomSheet title="Extension Of Time Request" subtitle="Please select one to view details." onClose={close}>
      {home.state.arrayEOTForm.map((request) => (
        <ListRow
          key={request.id}
          icon="clock"
          title={request.reference_no ?? ''}
          subtitle={`To extend from ${periodOf(request)}`}
          onPress={() => clickEotDetails(request)}
        />
      ))}
    </BottomSheet>
  );
}

const periodOf = ({ extend_start_date, extend_end_date }: EotRequest): string =>
  [extend_start_date, extend_end_date].map((date) => convertDate_Format(date)).join(' - ');

const styles = StyleSheet.create({
  rows: { borderRadius: radius.l, overflow: 'hidden', gap: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingLeft: space.m,
    paddingRight: space.l,
    paddingVertical: isSmallPhone ? space.xs : space.s,
    backgroundColor: colours.dangerSoft,
  },
  calm: { backgroundColor: '#EBEFF2' },
  disc: {
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.white,
  },
  text: { flex: 1 },
  counters: { flexDirection: 'row', gap: space.s },
  counter: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    paddingVertical: isSmallPhone ? space.xs : space.m,
    borderRadius: radius.l,
    borderWidth: 1,
    borderColor: colours.line,
    backgroundColor: colours.white,
  },
  counterLabel: { fontSize: 12, lineHeight: 15 },
});
