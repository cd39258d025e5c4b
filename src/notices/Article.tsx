import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, HtmlText, Icon, IconButton, Picture, space, type IconName } from '@/core/kit';
import { viewImage } from '@/core/phone/phone';
import type { NoticeRecord } from '@/core/records';

interface Props {
  notice: Partial<NoticeRecord>;
  /** The cover can be looked at on the whole screen. */
  enlarges?: boolean;
  facts: Facts;
}

/** When and where, each by its icon. What has no text is left out. */
export type Facts = Partial<Record<IconName, string>>;

/** A notice or an event in full, under the header of its screen. */
export function Article({ notice: { cover, title, name, description }, enlarges, facts }: Props) {
  return (
    <View>
      <View>
        <Picture decorative source={cover ?? ''} placeholder="picture" style={styles.cover} />
        {enlarges && cover ? (
          <IconButton
            icon="enlarge"
            label="Show the picture"
            size={20}
            colour={colours.white}
            onPress={() => viewImage(cover)}
            style={styles.enlarge}
          />
        ) : null}
      </View>
      <View style={styles.texts}>
        <View>
          <AppText kind="title">{title}</AppText>
          {name ? <AppText colour={colours.inkSoft}>{`by ${name}`}</AppText> : null}
        </View>
        <View style={styles.facts}>
          {Object.entries(facts).map(([icon, text]) =>
            text ? (
              <View key={icon} style={styles.fact}>
                <Icon name={icon as IconName} size={18} colour={brandColours().accent} />
                <AppText style={styles.factText}>{text}</AppText>
              </View>
            ) : null,
          )}
        </View>
        {description ? (
          <View style={styles.description}>
            <AppText kind="heading">Description</AppText>
            <HtmlText html={description} selectable />
          </View>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: 1.4 },
  enlarge: { position: 'absolute', right: space.m, bottom: space.m, backgroundColor: colours.shade },
  texts: { padding: space.l, gap: space.l },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xl, rowGap: space.s },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.s, flexShrink: 1 },
  factText: { flexShrink: 1 },
  description: { gap: space.s, paddingTop: space.l, borderTopWidth: 1, borderTopColor: colours.line },
});
