import React from 'react';
import {
  ActivityIndicator,
  FlatList,
  StyleSheet,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import type { Group } from '@/core/helpers/groups';
import { asList, type Id } from '@/core/records';
import { AppText } from './AppText';
import { Card } from './Card';
import { EmptyState } from './EmptyState';
import { Icon, type IconName } from './Icon';
import { NotLoaded } from './NotLoaded';
import { PullToRefresh } from './PullToRefresh';
import { Touchable } from './Touchable';
import { brandColours, colours, space } from './theme';
import { IntoView, useIntoView } from './intoView';
import { useLineReturn } from './useLineReturn';
import { useRun } from './useRun';

/** Records on their way from the server: missing until the first reply, 'failed' when that brought none. */
export type Loaded<T> = T[] | 'failed' | undefined;

interface Answer {
  ok: boolean;
  why?: string;
}

/** Whether a page shows what came as its list: one that the server refuses shows as empty. */
export const tellsList = ({ ok, why }: Answer): boolean => ok || why === 'refused';

/**
 * What a list shows after an answer. One without records leaves those that show; where none do yet, there are none if
 * the server has said so, and otherwise nobody knows.
 *
 *     const found = outcome.ok ? outcome.data : undefined;
 *     this.setState(({ visits }) => ({ visits: listAfter(outcome, found, visits) }));
 */
export function listAfter<T>(answer: Answer, records: T[] | undefined, before: Loaded<T>): Loaded<T> {
  if (records !== undefined) return asList(records);
  if (Array.isArray(before)) return before;
  return tellsList(answer) ? [] : 'failed';
}

/** On the way back to a list something may have been added: that it was empty says nothing any more. */
export const unlessEmpty = <T,>(records: Loaded<T>): Loaded<T> => (records?.length ? records : undefined);

/** The records that pass a test, as soon as there are any. */
export const filterLoaded = <T,>(records: Loaded<T>, test: (record: T) => boolean): Loaded<T> =>
  Array.isArray(records) ? records.filter(test) : records;

interface Props<T> {
  records: Loaded<T>;
  /** Stands over the records and scrolls away with them. */
  head?: React.ReactElement;
  renderItem: (record: T) => React.ReactElement;
  /** What tells the records apart; their `id` when not given. */
  keyOf?: (record: T) => Id;
  /** Puts the records under headings, usually with `groupByDay`. A function that stays the same is asked once for each list. */
  groupsOf?: (records: T[]) => Group<T>[];
  /** A press on a heading folds its group away and back. A list that was loaded again shows them all. */
  folding?: boolean;
  /** What stands there when there are none. */
  empty?: string;
  emptyIcon?: IconName;
  /** Whether "All items displayed." closes the list; 'always': an empty one too. */
  closing?: 'always' | 'never';
  /** Loads the list again, after a pull or a failed first load. The wheel turns until the promise is done. */
  onRefresh?: () => Promise<unknown>;
  /** For lists that come in pages: loads the next one. */
  onEnd?: () => Promise<unknown>;
}

/** The records of a screen, as they come from the server. It fills what room there is and scrolls by itself. */
export function RecordList<T>(props: Props<T>) {
  const { records, head, renderItem, keyOf = idOf, groupsOf, folding, closing, onRefresh, onEnd } = props;
  const [loadingMore, loadMore] = useRun(onEnd);
  const known = Array.isArray(records) ? records : undefined;
  const end = useEnd(onEnd && known ? known.length : 0, loadMore);
  const groups = React.useMemo(
    () => (known?.length ? (groupsOf?.(known) ?? [{ title: '', data: known }]) : []),
    [known, groupsOf],
  );
  const [folded, fold] = useFolding(groups);
  const { lines, headings } = React.useMemo(() => inLines(groups, folded), [groups, folded]);
  const { bar } = brandColours();
  const list = React.useRef<FlatList>(null);
  const { intoView, onScroll } = useIntoView(
    () => list.current?.getNativeScrollRef() as View | undefined,
    (offset) => list.current?.scrollToOffset({ offset }),
  );
  const closes = !onEnd && known && (closing === 'always' || (closing !== 'never' && known.length > 0));
  return (
    <IntoView value={intoView}>
      <FlatList
        ref={list}
        data={lines}
        // Some messages have no id, and some payments an empty number. With one key for all, a long list would show gaps when
        // it scrolls, and in browsers what a filter has taken away would stay.
        keyExtractor={({ title, record }, index) =>
          record === undefined ? `heading ${title}` : `${keyOf(record) || `place ${index}`} ${title}`
        }
        renderItem={({ item: { title, record } }) =>
          record === undefined ? (
            <Heading title={title} folded={folded.includes(title)} onPress={folding ? () => fold(title) : undefined} />
          ) : (
            <View style={styles.item}>{renderItem(record)}</View>
          )
        }
        // The list counts its head as the first line.
        stickyHeaderIndices={head ? headings.map((line) => line + 1) : headings}
        // Android can't do so with headings, and would lose the records that come with the first ones.
        removeClippedSubviews={false}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        // As many as fill a screen: each one more would keep the first ones waiting.
        initialNumToRender={8}
        windowSize={7}
        contentContainerStyle={[styles.content, !known?.length && styles.grow, !!head && styles.headed]}
        {...end}
        onScroll={(event) => {
          onScroll(event);
          end.onScroll(event);
        }}
        refreshControl={onRefresh && <PullToRefresh onRefresh={onRefresh} />}
        ListHeaderComponent={head}
        ListEmptyComponent={<Nothing {...props} />}
        ListFooterComponent={
          known?.length && onEnd ? (
            // Its room stays: the list would take a change of its length for a new end, and load on and on.
            <View style={styles.more}>{loadingMore ? <ActivityIndicator color={bar} /> : null}</View>
          ) : closes ? (
            <AllDisplayed />
          ) : null
        }
      />
    </IntoView>
  );
}

/**
 * Asks for the next page where the records end, at once while they leave room. The list's own `onEndReached` misses
 * an end that is reached right after a short page came, and then says nothing more.
 */
function useEnd(count: number, loadMore: () => void) {
  const { current: last } = React.useRef({ view: 0, content: 0, offset: 0, count: 0 });
  const look = (now: Partial<typeof last>) => {
    const { view, content, offset } = Object.assign(last, now);
    const isNear = content - view - offset <= view / 10;
    if (isNear && count === last.count) return;
    last.count = isNear ? count : 0;
    if (last.count) loadMore();
  };
  // The next page may have got lost with the line.
  useLineReturn(() => look({ count: 0 }));
  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => look({ view: nativeEvent.layout.height }),
    onContentSizeChange: (_width: number, content: number) => look({ content }),
    onScroll: ({ nativeEvent: { contentOffset, contentSize } }: NativeSyntheticEvent<NativeScrollEvent>) =>
      look({ offset: contentOffset.y, content: contentSize.height }),
  };
}

/** What stands below each other: a record and the title of its group, or the title alone as a heading. */
interface Line<T> {
  title: string;
  record?: T;
}

/** The groups one after another, and the places of their headings. */
function inLines<T>(groups: Group<T>[], folded: string[]): { lines: Line<T>[]; headings: number[] } {
  const lines: Line<T>[] = [];
  const headings: number[] = [];
  for (const { title, data } of groups) {
    if (title) headings.push(lines.push({ title }) - 1);
    if (!folded.includes(title)) for (const record of data) lines.push({ title, record });
  }
  return { lines, headings };
}

const idOf = (record: unknown): Id => (record as { id: Id }).id;

const none: string[] = [];

/** The titles of the groups that are folded away, and what folds one or unfolds it. Other groups begin unfolded. */
function useFolding(groups: Group<unknown>[]): [folded: string[], fold: (title: string) => void] {
  const [last, setLast] = React.useState({ groups, folded: none });
  const folded = last.groups === groups ? last.folded : none;
  const fold = (title: string) =>
    setLast({ groups, folded: folded.includes(title) ? folded.filter((each) => each !== title) : [...folded, title] });
  return [folded, fold];
}

/** In place of the records: what isn't known yet or couldn't be loaded doesn't look like an empty list. */
function Nothing<T>({ records, empty, emptyIcon, onRefresh }: Props<T>) {
  if (!records) return <CardsToCome />;
  if (records !== 'failed') return empty ? <EmptyState text={empty} icon={emptyIcon} /> : null;
  return <NotLoaded onRetry={onRefresh} />;
}

/** The waiting state of a list; `inset` where the page around it has its own margins. */
export function CardsToCome({ inset }: { inset?: boolean }) {
  return (
    <View accessibilityLabel="Loading" accessibilityRole="progressbar">
      {[0.55, 0.7, 0.45].map((width) => (
        <Card key={width} style={[styles.item, styles.toCome, inset && styles.inset]}>
          <View style={[styles.bar, { width: `${width * 100}%` }]} />
          <View style={[styles.bar, { width: '35%' }]} />
        </Card>
      ))}
    </View>
  );
}

function Heading({ title, folded, onPress }: { title: string; folded: boolean; onPress?: () => void }) {
  const text = (
    <AppText
      kind="label"
      colour={colours.inkSoft}
      accessibilityRole={onPress ? undefined : 'header'}
      style={onPress && styles.title}
    >
      {title}
    </AppText>
  );
  if (!onPress) return <View style={styles.heading}>{text}</View>;
  return (
    <Touchable hasText aria-expanded={!folded} onPress={onPress} style={[styles.heading, styles.folding]}>
      {text}
      <Icon name={folded ? 'down' : 'up'} size={18} colour={colours.inkSoft} />
    </Touchable>
  );
}

/** Closes a list whose end was reached. */
export function AllDisplayed() {
  return (
    <AppText kind="small" centred colour={colours.inkSoft} style={styles.closing}>
      All items displayed.
    </AppText>
  );
}

const styles = StyleSheet.create({
  grow: { flexGrow: 1 },
  content: { paddingTop: space.m, paddingBottom: space.l },
  headed: { paddingTop: 0 },
  item: { marginHorizontal: space.l, marginBottom: space.m },
  heading: { paddingHorizontal: space.l, paddingVertical: space.s, backgroundColor: colours.ground },
  folding: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  more: { height: 20 },
  closing: { paddingVertical: space.s },
  toCome: { gap: space.m, opacity: 0.7 },
  inset: { marginHorizontal: 0 },
  bar: { height: 14, borderRadius: 7, backgroundColor: colours.line },
});
