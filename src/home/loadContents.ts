import type { Policy } from '@/core/server/policies';
import type { ServerCall } from '@/core/server/call';
import { Global, isLumo } from '@/core/Global';
import {
  asList,
  sameId,
  type ClientAnnouncementData,
  type Id,
  type NoticeRecord,
  type RetailOutlet,
  type RetailPromotion,
  type RewardRecord,
  type RewardsData,
} from '@/core/records';
import type { Fields } from '@/core/server/request';
import { readList, removeData, storeRecord } from '@/core/storage/store';
import { mustUpdate } from '@/core/appUpdates';
import { newestPromotions } from '@/marketplace/retailOutlets';
import { isActive, isForUser, isOver, withProject, withTag } from '@/notices/shownNotices';
import { readDate } from '@/core/helpers/dates';
import { newestBy } from '@/core/helpers/groups';
import type { Home, BannerRecord } from './homeState';
import { offerPopup } from './ContentPopup';

/**
 * The developer's own contents: banners, announcements, rewards and promotions. Each request ends when
 * its reply has been handled. A reply for a project that is no longer chosen changes nothing.
 */

/** What shows until the replies are there: the contents of the last time. */
export function storedContents() {
  const client_announcement = readList<NoticeRecord>('ANNOUNCEMENT');
  return {
    aryBanner: asList(readList<BannerRecord>('BANNER')),
    aryPromo: readList<RetailPromotion>('PROMOTION')?.slice(0, 5),
    arrayRewards: readList<RewardRecord>('REWARDS')?.filter(isForUser),
    arrayAnnouncement: client_announcement && chooseAnnouncements({ client_announcement }).whatsNew,
  };
}

type ContentCall = ServerCall & { rules: Partial<Policy> };

/** The contents are open to everybody: no request carries the session's token. */
function ask<T>(home: Home, { fields, rules, ...call }: ContentCall) {
  return home.call<T>({
    ...call,
    token: false,
    os: 'IMEI',
    fields: { client_id: Global.CLIENT_ID, ...(fields as Fields) },
    rules: { offline: 'silent', versions: 'never', userNotFound: 'alert', refusal: 'silent', ...rules },
  });
}

export async function requestAnnouncement(home: Home): Promise<void> {
  const project_id = Global.PROJECT_ID;
  const result = await ask<ClientAnnouncementData>(home, {
    path: Global.CLIENT_ANNOUNCEMENT,
    lists: ['client_announcement', 'project_announcement'],
    fields: { project_id },
    rules: { versions: 'success', refusal: 'alert' },
    gate: mustUpdate,
    speedNote: (failure) => ` at requestAnnouncement${failure}`,
  });
  if (!isWanted(home, project_id)) return;
  if (!result.ok) {
    if (result.why === 'refused') home.setState({ arrayAnnouncement: [] });
    return;
  }
  if (!result.data) return home.setState({ arrayAnnouncement: asList(home.state.arrayAnnouncement) });
  const { whatsNew, popups, hasNotices } = chooseAnnouncements(withProject(result.data, project_id));
  storeRecord('ANNOUNCEMENT', asList(result.data.client_announcement));
  home.setState({ arrayAnnouncement: whatsNew });
  popups.forEach(({ record, from }) => offerPopup(home, record, from));
  if (!hasNotices) return;
  Global.BLN_RED_DOT = true;
  home.setState({ blnCommunityNotice: true });
}

const isWanted = (home: Home, project: Id) => !home.gone && sameId(project, Global.PROJECT_ID);

const wantsPopup = ({ popup }: { popup?: Id }) => String(popup) === '1';

/** What an announcement reply means for the brand in force and for whoever is signed in. */
export function chooseAnnouncements(data: ClientAnnouncementData, now = new Date()) {
  // Whatever is no news counts while its end lies ahead. Without an end nobody knows of any.
  const isAhead = (record: NoticeRecord) => !!readDate(record.event_end_date) && !isOver(record, now);
  const current = asList(data.client_announcement).filter(
    (record) => isActive(record) && isForUser(record) && (record.category === 'news' || isAhead(record)),
  );
  const ofProject = withTag(data.project_announcement);
  return {
    whatsNew: newestBy(withTag(current), ({ date }) => date),
    popups: [
      ...current.filter(wantsPopup).map((record) => ({ record, from: 'client' as const })),
      ...ofProject
        .filter((record) => isActive(record) && isForUser(record) && wantsPopup(record))
        .map((record) => ({ record, from: 'community' as const })),
    ],
    /** There are notices for the red dot on their tile. */
    hasNotices: ofProject.some((record) =>
      record.category === 'news' ? isActive(record) : record.category === 'events' && isAhead(record),
    ),
  };
}

export async function requestRewards(home: Home): Promise<void> {
  const project_id = Global.PROJECT_ID;
  const result = await ask<RewardsData>(home, {
    path: Global.REWARDSLIST,
    lists: ['rewards', 'project_rewards'],
    fields: { project_id },
    rules: { network: 'log' },
  });
  if (!isWanted(home, project_id)) return;
  if (!result.ok) {
    if (result.why === 'refused') home.setState({ arrayRewards: [] });
    return;
  }
  if (!result.data) return home.setState({ arrayRewards: asList(home.state.arrayRewards) });
  const { rewards, project_rewards } = result.data;
  const all = newestBy([...asList(rewards).filter(isForUser), ...asList(project_rewards)], ({ start_date }) => start_date);
  storeRecord('REWARDS', all);
  home.setState({ arrayRewards: all });
  // The other brand has no page for a challenge: its button would lead nowhere.
  if (isLumo()) all.filter(wantsPopup).forEach((record) => offerPopup(home, record, 'rewards'));
}

export async function requestPromo(home: Home): Promise<void> {
  const result = await ask<RetailOutlet[]>(home, {
    path: Global.RETAIL,
    lists: 'Data',
    rules: { offline: 'send', statusCode: 'alert', network: 'silent' },
  });
  if (!result.ok || !result.data || home.gone) return;
  // What shows stays; the next start begins without it.
  if (!result.data.length) {
    removeData('PROMOTION');
    return home.setState({ aryPromo: asList(home.state.aryPromo) });
  }
  const newest = newestPromotions(result.data);
  storeRecord('PROMOTION', newest);
  home.setState({ aryPromo: newest.slice(0, 5) });
}

export async function requestBanner(home: Home): Promise<void> {
  const result = await ask<BannerRecord[]>(home, {
    path: Global.BANNER,
    lists: 'Data',
    rules: { offline: 'send', statusCode: 'silent', network: 'silent' },
  });
  if (!result.ok || !result.data || home.gone) return;
  if (!result.data.length) return removeData('BANNER');
  storeRecord('BANNER', result.data);
  home.setState({ aryBanner: result.data });
}
