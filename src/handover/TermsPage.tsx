import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppText, Button, Card, HtmlText, Page, space } from '@/core/kit';
import { getLanguage } from '@/strings/getLanguage';
import { leaveBooking } from './booking';

interface Props {
  /** HTML */
  terms: string;
  onAgree: () => void;
}

/** The terms of an appointment. They can be agreed to once their end was seen. */
export function TermsPage({ terms, onAgree }: Props) {
  const [seen, setSeen] = React.useState(false);
  const place = React.useRef({ top: 0, room: 0, content: 0 });
  const look = (change: Partial<typeof place.current>) => {
    const { top, room, content } = Object.assign(place.current, change);
    if (room && content && top + 1.2 * room >= content) setSeen(true);
  };
  return (
    <Page
      title="Make Appointment"
      left="close"
      onLeft={() => void leaveBooking()}
      style={styles.page}
      footer={<Button title={getLanguage('AGREE_AND_NEXT')} disabled={!seen} onPress={onAgree} />}
    >
      <AppText kind="heading">{getLanguage('TERMS_CONDITIONS')}</AppText>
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
  box: { flex: 1, padding: 0 },
  terms: { padding: space.l },
});
