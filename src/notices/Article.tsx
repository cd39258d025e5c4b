import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours, Fact, Facts, Heading, HtmlText, IconButton, Picture, space, type IconName } from '@/kit';
import { viewImage } from '@/core/phone/phone';
import type { NoticeRecord } from '@/core/records';

interface Props {
  notice: Partial<NoticeRecord>;
  /** The cover can be looked at on the whole screen. */
  enlarges?: boolean;
  facts: ByIcon;
}

/** When and where, each by its icon. What has no text is left out. */
export type ByIcon = Partial<Record<IconName, string>>;

/** A notice or an event in full, under the header of its screen. */
export function Article({ notice: { cover, title, name, description }, enlarges, facts }: Props) {
  // A poster shows whole, a photo that nearly fits fills its place.
  const [isPoster, setIsPoster] = React.useState(false);
  return (
    <View>
      <View>
        <Picture
          decorative
          source={cover ?? ''}
          fit={isPoster && !enlarges ? 'contain' : 'cover'}
          placeholder="picture"
          style={styles.cover}
          onLoad={({ width, height }) => setIsPoster(Math.abs(width / height - coverRatio) > 0.3)}
        />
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
          <AppText kind="title" accessibilityRole="header">
            {title}
          </AppText>
          {name ? <AppText colour={colours.inkSoft}>{`by ${name}`}</AppText> : null}
        </View>
        <Facts>
          {Object.entries(facts).map(([icon, text]) =>
            text ? (
              <Fact key={icon} icon={icon as IconName}>
                {text}
              </Fact>
            ) : null,
          )}
        </Facts>
        {description ? (
          <View style={styles.description}>
            <Heading>Description</Heading>
            <HtmlText html={description} selectable />
          </View>
        ) : null}
      </View>
    </View>
  );
}

const coverRatio = 1.4;

const styles = StyleSheet.create({
  cover: { width: '100%', aspectRatio: coverRatio, backgroundColor: colours.line },
  enlarge: { position: 'absolute', right: space.m, bottom: space.m, backgroundColor: colours.shade },
  texts: { padding: space.l, gap: space.l },
  description: { gap: space.s, paddingTop: space.l, borderTopWidth: 1, borderTopColor: colours.line },
});
