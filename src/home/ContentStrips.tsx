import React, { useEffect, useState } from 'react';
import { Animated, FlatList, Platform, StyleSheet, View } from 'react-native';
import { convertDate_Format } from '@/core/helpers/dates';
import { Global, isLumo } from '@/core/Global';
import { GiftPicture, Skyline } from '@/images/Illustrations';
import { AppText, brandColours, colours, Icon, Picture, radius, shadow, space, Touchable, type IconName } from '@/kit';
import type { Id, NoticeRecord, RetailPromotion, RewardRecord } from '@/core/records';
import type { Home } from './homeState';

/** The developer's contents on the home screen. */

/** What's New, rewards and promotions: second brand only. */
export function ContentStrips({ home, moves }: { home: Home; moves: boolean }) {
  if (!isLumo()) return null;
  const { arrayAnnouncement, arrayRewards, aryPromo, blnFirstLoad } = home.state;
  const { accent, accentSoft } = brandColours();
  return (
    <>
      <Strip
        title="What's New"
        onOpen={() => home.open('AnnouncementScreen')}
        records={arrayAnnouncement}
        isComing={blnFirstLoad}
        renderItem={renderWhatsNew(home)}
        empty={"There is no what's new \nat this moment."}
        icon="announcement"
      />
      <View>
        <Skyline colour={accentSoft} />
        <View style={[styles.band, { backgroundColor: accentSoft }]}>
          <Strip
            title={
              <>
                <AppText kind="heading" colour={accent}>
                  LUMO
                </AppText>{' '}
                Rewards
              </>
            }
            onOpen={() => home.open('RewardsListScreen')}
            records={arrayRewards}
            isComing={blnFirstLoad}
            renderItem={renderRewards(home)}
            empty={'There is no rewards \nat this moment.'}
            icon="announcement"
          />
          {arrayRewards?.length ? <Gift moves={moves} /> : null}
        </View>
      </View>
      <Strip
        title="Promotions"
        onOpen={() => home.open('RetailsScreen', { data: aryPromo, title: 'Promotion' })}
        records={aryPromo}
        isComing={blnFirstLoad}
        renderItem={renderPromo(home)}
        empty={'There is no promotion \nat this moment.'}
        icon="ticket"
      />
      <View style={!Global.LOGINDETECTED && styles.guestRoom}>
        <Skyline colour={accentSoft} />
      </View>
    </>
  );
}

/** It shakes now and then, as if something wanted out. */
function Gift({ moves }: { moves: boolean }) {
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!moves) return undefined;
    const to = (toValue: number) => Animated.timing(turn, { toValue, duration: 90, useNativeDriver: Platform.OS !== 'web' });
    const shake = Animated.loop(Animated.sequence([Animated.delay(3500), to(1), to(-1), to(1), to(-1), to(0)]));
    shake.start();
    return () => shake.stop();
  }, [moves, turn]);
  const rotate = turn.interpolate({ inputRange: [-1, 1], outputRange: ['-5deg', '5deg'] });
  return (
    <Animated.View style={[styles.gift, { transform: [{ rotate }] }]} pointerEvents="none">
      <GiftPicture width={92} />
    </Animated.View>
  );
}

const renderWhatsNew =
  (home: Home) =>
  ({ item: data }: { item: NoticeRecord }) => (
    <ContentCard
      picture={data.cover}
      title={data.title}
      lines={3}
      note={convertDate_Format(data.date)}
      onPress={() => {
        if (data.category === 'news') home.open('AnnouncementDetailsScreen', { data });
        else if (data.category === 'events') home.open('EventDetailsScreen', { data });
      }}
    />
  );

const renderRewards =
  (home: Home) =>
  ({ item: data }: { item: RewardRecord }) => (
    <ContentCard
      picture={data.cover}
      title={data.title}
      lines={3}
      note={`Ends on ${convertDate_Format(data.end_date)}`}
      onPress={() => home.open('RewardsMainScreen', { data, loading: true })}
    />
  );

const renderPromo =
  (home: Home) =>
  ({ item: data }: { item: RetailPromotion }) => (
    <ContentCard
      picture={data.promo_image}
      title={data.promo_title}
      lines={2}
      note={`From ${convertDate_Format(data.promo_start)} - ${convertDate_Format(data.promo_end)}`}
      onPress={() => home.open('PromotionsScreen', { data })}
    />
  );

interface StripProps<T> {
  title: React.ReactNode;
  onOpen: () => void;
  /** Nothing until they are known. */
  records?: T[];
  /** The first load runs: what isn't known yet may still come. */
  isComing: boolean;
  renderItem: (row: { item: T }) => React.ReactElement;
  /** What stands there without records. */
  empty: string;
  icon: IconName;
}

function Strip<T extends { id?: Id }>({ title, onOpen, records, isComing, renderItem, empty, icon }: StripProps<T>) {
  return (
    <View>
      <Touchable hasText onPress={onOpen} style={styles.header}>
        <AppText kind="heading">{title}</AppText>
        <Icon name="right" size={20} colour={colours.inkSoft} />
      </Touchable>
      {records?.length ? (
        <FlatList
          horizontal
          data={records}
          // Promotions of two shops may have the same id.
          keyExtractor={({ id }, index) => `${index} ${id}`}
          initialNumToRender={5}
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.list}
          renderItem={renderItem}
        />
      ) : isComing ? (
        <CardsToCome />
      ) : (
        <View style={styles.empty}>
          <Icon name={records ? icon : 'offline'} size={34} colour={brandColours().accent} strokeWidth={1.6} />
          <AppText centred colour={colours.inkSoft}>
            {records ? empty : "This couldn't be loaded.\nPull the page down to try again."}
          </AppText>
        </View>
      )}
    </View>
  );
}

/** Their places, so that nothing moves when they come. */
const CardsToCome = () => (
  <View style={[styles.list, styles.toCome]}>
    <View style={[styles.card, styles.grey]} />
    <View style={[styles.card, styles.grey]} />
  </View>
);

interface CardProps {
  picture?: string;
  title?: string;
  /** How many lines the title may take. */
  lines: number;
  note: string;
  onPress: () => void;
}

function ContentCard({ picture, title, lines, note, onPress }: CardProps) {
  return (
    <Touchable hasText onPress={onPress} style={styles.card}>
      <Picture decorative source={picture ?? ''} placeholder="picture" style={styles.cover} />
      <View style={styles.texts}>
        <AppText kind="label" numberOfLines={lines}>
          {title}
        </AppText>
        <AppText kind="small" colour={colours.inkSoft}>
          {note}
        </AppText>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  band: { paddingVertical: space.m },
  /** The way to sign in floats over the end of the page. */
  guestRoom: { paddingTop: 76 },
  gift: { position: 'absolute', top: -34, right: space.l },
  header: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 44, paddingHorizontal: space.l },
  list: { paddingHorizontal: space.l, paddingBottom: space.m, gap: space.m },
  card: { width: 232, borderRadius: radius.l, backgroundColor: colours.card, ...shadow },
  toCome: { flexDirection: 'row', overflow: 'hidden' },
  grey: { height: 220, backgroundColor: colours.ground, boxShadow: undefined },
  cover: { height: 140, borderTopLeftRadius: radius.l, borderTopRightRadius: radius.l },
  texts: { padding: space.m, gap: 4, flex: 1, justifyContent: 'space-between' },
  empty: { alignItems: 'center', gap: space.s, paddingVertical: space.l },
});
