import { StyleSheet, View } from 'react-native';
import { displayStatus, getNotificationIcon, getStatusColor } from '@/kit/issueStatuses';
import { AppText, Card, colours, Icon, Picture, radius, space, Touchable } from '@/kit';
import type { IssueRecord } from '@/core/records';
import { newsOf, pictureOf } from './issueUpdates';

interface Props {
  update: IssueRecord;
  projectName: string;
  onPress: () => void;
}

/** What happened to one issue. */
export function UpdateCard({ update, projectName, onPress }: Props) {
  const { status_external = '', issue_reference, created_at } = update;
  const colour = getStatusColor(status_external);
  const icon = getNotificationIcon(status_external);
  const news = newsOf(update);
  return (
    <Touchable hasText onPress={onPress}>
      <Card style={styles.card}>
        <View style={styles.head}>
          {icon ? <Icon name={icon} size={18} colour={colour} /> : null}
          <AppText bold colour={colour} style={styles.grow}>
            {displayStatus(status_external)}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {created_at}
          </AppText>
        </View>
        <View style={styles.head}>
          <Picture decorative source={pictureOf(update)} placeholder="picture" style={styles.picture} />
          {news ? (
            <AppText style={styles.grow}>
              {news.before}
              <AppText bold>{issue_reference}</AppText>
              {' from '}
              <AppText bold>{projectName}</AppText>
              {news.phrase}
              <AppText bold colour={colour}>
                {news.status}
              </AppText>
              {news.rest}.
            </AppText>
          ) : null}
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  grow: { flex: 1 },
  picture: { width: 40, height: 40, borderRadius: radius.s },
});
