import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Header, Page } from '@/core/kit';
import { BarDecoration } from '@/images/Illustrations';

type Props = Omit<React.ComponentProps<typeof Page>, 'header' | 'left' | 'right'>;

/** The page of one step of a challenge: a cross leads back to the challenge. */
export function TaskPage({ title, onLeft, ...page }: Props) {
  const { top } = useSafeAreaInsets();
  const header = (
    <View>
      <Header title={title} left="close" onLeft={onLeft} />
      <View style={styles.decoration}>
        <BarDecoration height={top + 52} />
      </View>
    </View>
  );
  return <Page title={title} header={header} {...page} />;
}

const styles = StyleSheet.create({ decoration: { position: 'absolute', top: 0, right: 0, pointerEvents: 'none' } });
