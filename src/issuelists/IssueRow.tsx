import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours, Icon, Picture, radius, space, Touchable } from '@/kit';
import { Global } from '@/core/Global';
import { asList, waitsOnPhone, type IssueRecord, type PhotoRecord } from '@/core/records';
import { displayStatus, getAuditIcon, getStatusColor } from '@/kit/issueStatuses';
import { lodgedDay } from './groupIssues';

interface Props {
  issue: IssueRecord;
  colour?: string;
  onPress: (issue: IssueRecord) => void;
  /** A button of its own, under the issue. */
  action?: React.ReactNode;
  look?: RowLook;
}

/** How rows differ from those of the unit's list. */
export interface RowLook {
  /** Each status has its icon. */
  statusIcon?: boolean;
  /** The status as details and headings name it. */
  statusName?: boolean;
  /** Issues go by their references. */
  reference?: boolean;
}

/** The colour of an issue among those of the server. What waits on the phone is grey there. */
export const rowColour = (issue: IssueRecord): string | undefined =>
  issue.status_ex_color || (waitsOnPhone(issue) ? Global.COLOR_OFFLINE : getStatusColor(issue.status_external));

/** The colour by the name of the status alone, whatever colour the server gives it. What waits on the phone keeps its own. */
export const colourByStatus = (issue: IssueRecord): string | undefined =>
  waitsOnPhone(issue) ? issue.status_ex_color || Global.COLOR_OFFLINE : getStatusColor(issue.status_external);

const usual: RowLook = {};

/** One issue in a list. Lists hold thousands: nothing here does more than draw. */
export const IssueRow = React.memo(function IssueRow({ issue, colour = colours.inkSoft, onPress, action, look = usual }: Props) {
  const { category, type, issue: name, reference, location_name, status_external = '', created_at } = issue;
  const [{ image, thumb_image } = {}] = asList<PhotoRecord>(issue.first);
  // Without a connection there is only the photo itself.
  const [best, other] = Global.INTERNET ? [thumb_image, image] : [image, thumb_image];
  const row = (
    <Touchable hasText onPress={() => onPress(issue)} style={[styles.row, !action && styles.card]} testID="issue">
      <View style={styles.photo}>
        <Picture decorative source={best || other} style={styles.picture} />
        <View style={[styles.disc, { backgroundColor: colour }]}>
          <Icon name={(look.statusIcon && getAuditIcon(status_external)) || 'pin'} size={13} colour={colours.white} />
        </View>
      </View>
      <View style={styles.texts}>
        {look.reference ? <AppText bold>{reference}</AppText> : null}
        <AppText bold={!look.reference}>
          {[category, type, name].filter(Boolean).join(look.reference ? ` ${Global.ARROW} ` : ' > ')}
        </AppText>
        <AppText kind="small" colour={colours.inkSoft} numberOfLines={1}>
          {location_name}
        </AppText>
        <View style={styles.line}>
          <AppText kind="label" bold colour={colour} numberOfLines={1} style={styles.status}>
            {look.statusName ? displayStatus(status_external) : status_external}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {lodgedDay(created_at)}
          </AppText>
        </View>
        {waitsOnPhone(issue) ? (
          <View style={styles.waits}>
            <Icon name="upload" size={14} colour={colours.warning} />
            <AppText kind="label" colour={colours.warning}>
              Not submitted yet
            </AppText>
          </View>
        ) : null}
      </View>
    </Touchable>
  );
  if (!action) return row;
  return (
    <View style={styles.card}>
      {row}
      <View style={styles.action}>{action}</View>
    </View>
  );
});

const styles = StyleSheet.create({
  card: { marginHorizontal: space.l, marginBottom: space.s, borderRadius: radius.m, backgroundColor: colours.card },
  action: { marginHorizontal: space.m, borderTopWidth: 1, borderTopColor: colours.line },
  row: { flexDirection: 'row', gap: space.m, padding: space.m },
  photo: { width: 64, height: 64 },
  picture: { width: 64, height: 64, borderRadius: radius.s, backgroundColor: '#E9EEF2' },
  disc: {
    position: 'absolute',
    right: -5,
    bottom: -5,
    width: 24,
    height: 24,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: colours.card,
    alignItems: 'center',
    justifyContent: 'center',
  },
  texts: { flex: 1, gap: 2 },
  // A long status or a large text puts the date under it.
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  status: { flexGrow: 1 },
  waits: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 5,
    marginTop: 3,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderRadius: radius.round,
    backgroundColor: colours.warningSoft,
  },
});
