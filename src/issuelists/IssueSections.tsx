import React from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import {
  AllDisplayed,
  AppText,
  CardsToCome,
  colours,
  EmptyState,
  Icon,
  NotLoaded,
  onColour,
  PullToRefresh,
  radius,
  space,
  Touchable,
  touchSize,
} from '@/kit';
import { waitsOnPhone, type IssueRecord } from '@/core/records';
import { NoDataPicture } from '@/images/Illustrations';
import type { IssueGroup } from './groupIssues';
import { IssueRow, type RowLook } from './IssueRow';

interface Props {
  /** A list without groups is one group without a title. Missing while they are on their way. */
  groups?: Group[];
  /** The keys of the groups that show their issues; without it all do. */
  open?: string[];
  /** Folds a group and unfolds it; without it groups have headings that do nothing. */
  onToggle?: (key: string) => void;
  /** A button of each issue, under it. */
  renderAction?: (issue: IssueRecord) => React.ReactNode;
  colourOf: (issue: IssueRecord) => string | undefined;
  look?: RowLook;
  onIssue: (issue: IssueRecord) => void;
  onRefresh: () => Promise<unknown>;
  /** A newer list is on its way without a pull. */
  renewing?: boolean;
  /** What stands there when there is nothing. */
  empty: string;
  /** Asks the server again. Its issues aren't known: what the list shows is only what waits on the phone. */
  onRetry?: () => void;
}

type Group = Pick<IssueGroup, 'key' | 'data'> & Partial<IssueGroup>;
type Section = Group & { all: IssueRecord[] };

/** What of an opened group is seen at least, in points. */
const roomForIssues = 200;

const renderNothing = () => null;

/** Issues under the headings of their groups. The heading of the group that is read stays in view. */
export function IssueSections(props: Props) {
  const { groups = [], open, onToggle, renderAction, colourOf, look, onIssue, onRefresh, renewing, empty, onRetry } = props;
  const isOpen = ({ key }: { key: string }) => !open || open.includes(key);
  const list = React.useRef<SectionList<IssueRecord, Section>>(null);
  const frame = React.useRef<View>(null);
  /** How far the list has scrolled. */
  const offset = React.useRef(0);

  /** What opens near the lower edge comes into view. */
  const toggle = (group: Pick<IssueGroup, 'key'>, lowerEdge: number) => {
    onToggle?.(group.key);
    if (isOpen(group)) return;
    frame.current?.measureInWindow((_x, top, _width, height) => {
      const hidden = lowerEdge + roomForIssues - (top + height);
      // Its issues have to be there before the list can move.
      if (hidden > 0) setTimeout(() => list.current?.getScrollResponder()?.scrollTo({ y: offset.current + hidden }), 100);
    });
  };

  return (
    <View ref={frame} style={styles.list}>
      <SectionList
        ref={list}
        onScroll={({ nativeEvent }) => (offset.current = nativeEvent.contentOffset.y)}
        scrollEventThrottle={16}
        sections={groups.map((group) => ({ ...group, all: group.data, data: isOpen(group) ? group.data : [] }))}
        keyExtractor={({ id }, index) => String(id ?? `place ${index}`)}
        renderItem={({ item }) => (
          <IssueRow issue={item} colour={colourOf(item)} look={look} onPress={onIssue} action={renderAction?.(item)} />
        )}
        renderSectionHeader={
          groups.some(({ title }) => title !== undefined)
            ? ({ section: { key, title = '', colour = colours.ink, all } }) => (
                <GroupHeader
                  title={title}
                  colour={colour}
                  count={all.length}
                  waits={all.some(waitsOnPhone)}
                  open={isOpen({ key })}
                  onPress={onToggle && ((lowerEdge) => toggle({ key }, lowerEdge))}
                />
              )
            : renderNothing
        }
        stickySectionHeadersEnabled
        initialNumToRender={12}
        windowSize={7}
        contentContainerStyle={styles.content}
        refreshControl={<PullToRefresh onRefresh={onRefresh} busy={renewing} />}
        ListEmptyComponent={
          !props.groups ? <CardsToCome /> : onRetry ? null : <EmptyState picture={<NoDataPicture />} text={empty} />
        }
        ListFooterComponent={
          onRetry ? (
            <NotLoaded text="The issues at the server couldn't be loaded." onRetry={onRetry} />
          ) : groups.length ? (
            AllDisplayed
          ) : null
        }
      />
    </View>
  );
}

interface HeaderProps {
  title: string;
  colour: string;
  count: number;
  /** Some of its issues wait on the phone. */
  waits: boolean;
  open: boolean;
  /** Gets the header's lower edge in the window. */
  onPress?: (lowerEdge: number) => void;
}

function GroupHeader({ title, colour, count, waits, open, onPress }: HeaderProps) {
  const ground = React.useRef<View>(null);
  const press = () => ground.current?.measureInWindow((_x, y, _width, height) => onPress?.(y + height));
  return (
    <View ref={ground} style={styles.ground}>
      <Touchable
        hasText
        onPress={onPress && press}
        aria-expanded={onPress && open}
        style={[styles.header, { backgroundColor: colour }]}
      >
        <AppText bold style={[onColour, styles.title]}>
          {title}
        </AppText>
        {waits ? <Icon name="upload" size={18} colour={colours.white} /> : null}
        <AppText style={onColour}>{`${count} Issue(s)`}</AppText>
        {onPress ? <Icon name={open ? 'up' : 'down'} size={20} colour={colours.white} /> : null}
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { paddingBottom: space.l },
  ground: { paddingHorizontal: space.l, paddingBottom: space.s, backgroundColor: colours.ground },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touchSize,
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
  },
  title: { flex: 1 },
});
