import React, { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  AppText,
  Card,
  colours,
  HtmlText,
  ListHead,
  Picture,
  radius,
  RecordList,
  space,
  Tabs,
  Touchable,
  type,
  type Loaded,
} from '@/kit';
import type { NoticeRecord } from '@/core/records';
import { processAnnouncement, truncateText } from './shownNotices';

interface Props {
  notices: Loaded<NoticeRecord>;
  /** The line under the title of a notice. Events have none. */
  byline: (notice: NoticeRecord) => string;
  onOpen: (notice: NoticeRecord, tab: 'Upcoming' | 'History') => void;
  onRefresh: () => Promise<unknown>;
  empty: string;
  /** Stands above the tabs. */
  head?: React.ReactNode;
  /** Stands above the history. */
  historyNote?: React.ReactNode;
}

/** Notices and events in two tabs: what is on or to come, and what is over. */
export function NoticeTabs({ notices, byline, onOpen, onRefresh, empty, head, historyNote }: Props) {
  const [selectedIndex, handleIndexChange] = useState(0);
  const tab = selectedIndex ? 'History' : 'Upcoming';
  const { upcoming, history } = Array.isArray(notices) ? processAnnouncement(notices) : { upcoming: notices, history: notices };
  return (
    <>
      <ListHead>
        {head}
        <Tabs tabs={['Upcoming', 'History']} chosen={selectedIndex} onChoose={handleIndexChange} />
        {selectedIndex ? historyNote : null}
      </ListHead>
      <RecordList
        key={tab}
        records={selectedIndex ? history : upcoming}
        renderItem={(notice) => (
          <NoticeCard
            notice={notice}
            byline={notice.category === 'events' ? '' : byline(notice)}
            onPress={() => onOpen(notice, tab)}
          />
        )}
        empty={empty}
        emptyIcon="announcement"
        onRefresh={onRefresh}
      />
    </>
  );
}

function NoticeCard({ notice, byline, onPress }: { notice: NoticeRecord; byline: string; onPress: () => void }) {
  const { cover, title, description } = notice;
  return (
    <Touchable hasText onPress={onPress}>
      <Card>
        <View style={styles.head}>
          <Picture decorative source={cover ?? ''} placeholder="picture" style={styles.cover} />
          <View style={styles.title}>
            <AppText bold numberOfLines={3}>
              {title}
            </AppText>
            {byline ? (
              <AppText kind="small" colour={colours.inkSoft}>
                {byline}
              </AppText>
            ) : null}
          </View>
        </View>
        {description ? <HtmlText html={truncateText(description, 300)} textStyle={styles.small} style={styles.excerpt} /> : null}
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  cover: { width: 84, height: 84, borderRadius: radius.m },
  title: { flex: 1, gap: space.xs },
  small: { ...type.small, color: colours.inkSoft },
  // Its last paragraph ends with room of its own.
  excerpt: { marginBottom: -space.s },
});
