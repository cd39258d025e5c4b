import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { colours, space } from '..';

interface State {
  /** Heights of the frame and of its content, and how far it is scrolled. */
  frame: number;
  content: number;
  offset: number;
}

/** A scrolling text whose bar always shows that there is more, and where one is. */
export class ScrollMark extends React.Component<{ children: React.ReactNode }, State> {
  state: State = { frame: 0, content: 0, offset: 0 };

  render() {
    const { frame, content, offset } = this.state;
    const hidden = content - frame;
    const height = (frame * frame) / (content || 1);
    return (
      <View style={styles.frame}>
        <ScrollView
          showsVerticalScrollIndicator={false}
          scrollEventThrottle={16}
          contentContainerStyle={styles.content}
          onLayout={({ nativeEvent }) => this.setState({ frame: nativeEvent.layout.height })}
          onContentSizeChange={(_, size) => this.setState({ content: size })}
          onScroll={({ nativeEvent }) => this.setState({ offset: nativeEvent.contentOffset.y })}
        >
          {this.props.children}
        </ScrollView>
        {hidden > 1 ? (
          <View style={[styles.bar, { height, top: (Math.min(hidden, Math.max(0, offset)) / hidden) * (frame - height) }]} />
        ) : null}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  frame: { flexShrink: 1 },
  content: { gap: space.m, paddingRight: space.m },
  bar: { position: 'absolute', right: -space.s, width: 3, borderRadius: 2, backgroundColor: colours.inkFaint },
});
