import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Button } from './Button';
import { Card } from './Card';
import { HtmlText } from './HtmlText';
import { Page } from './Page';
import { space } from './theme';

interface Props {
  title: string;
  /** Over the terms, where the title says something else. */
  heading?: string;
  /** HTML */
  terms: string;
  /** What the button says. */
  agree: string;
  onAgree: () => void;
  onClose: () => void;
}

/** The terms of something, before it begins. They can be agreed to once their end was seen. */
export function TermsPage({ title, heading, terms, agree, onAgree, onClose }: Props) {
  const [seen, setSeen] = React.useState(false);
  const place = React.useRef({ top: 0, room: 0, content: 0 });
  const look = (change: Partial<typeof place.current>) => {
    const { top, room, content } = Object.assign(place.current, change);
    if (room && content && top + 1.2 * room >= content) setSeen(true);
  };
  return (
    <Page
      title={title}
      left="close"
      onLeft={onClose}
      style={styles.page}
      footer={<Button title={agree} disabled={!seen} onPress={onAgree} />}
    >
      {heading ? <AppText kind="heading">{heading}</AppText> : null}
      <Card style={styles.box}>
        <ScrollView
          scrollEventThrottle={100}
          onLayout={({ nativeEvent }) => look({ room: nativeEvent.layout.height })}
          onContentSizeChange={(_width, content) => look({ content })}
          onScroll={({ nativeEvent }) => look({ top: nativeEvent.contentOffset.y })}
        >
          <View style={styles.terms}>
            <HtmlText html={terms} />
          </View>
        </ScrollView>
      </Card>
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { padding: space.l, gap: space.m },
  // As tall as its text, and no taller than the page.
  box: { flexShrink: 1, padding: 0 },
  terms: { padding: space.l },
});
