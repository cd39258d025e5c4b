import React from 'react';
import { Animated, StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { Touchable } from './Touchable';
import { colours, radius, touchSize } from './theme';

interface Props {
  title: string;
  children: React.ReactNode;
}

/** A titled block whose content folds away and back with a tap on the title. It begins open. */
export class CollapsibleSection extends React.Component<Props, { collapsed: boolean; height?: number }> {
  state: { collapsed: boolean; height?: number } = { collapsed: false };
  /** 1 when it is open, 0 when it is folded. */
  private open = new Animated.Value(1);

  private toggleCollapse = () => {
    const collapsed = !this.state.collapsed;
    Animated.timing(this.open, { toValue: collapsed ? 0 : 1, duration: 300, useNativeDriver: false }).start();
    this.setState({ collapsed });
  };

  private measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => this.setState({ height: layout.height });

  render() {
    const { title, children } = this.props;
    const { collapsed, height = 0 } = this.state;
    const turn = this.open.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '180deg'] });
    return (
      <View>
        <Touchable hasText aria-expanded={!collapsed} onPress={this.toggleCollapse} style={styles.header}>
          <AppText kind="heading" style={styles.title}>
            {title}
          </AppText>
          <Animated.View style={[styles.arrow, { transform: [{ rotate: turn }] }]}>
            <Icon name="down" size={18} colour={colours.inkSoft} />
          </Animated.View>
        </Touchable>
        {/* What is folded away is out of reach for everybody. */}
        <Animated.View
          aria-hidden={collapsed}
          importantForAccessibility={collapsed ? 'no-hide-descendants' : 'auto'}
          pointerEvents={collapsed ? 'none' : 'auto'}
          style={[styles.body, height > 0 && { height: Animated.multiply(this.open, height) }]}
        >
          <View onLayout={this.measure} style={height > 0 && styles.content}>
            {children}
          </View>
        </Animated.View>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', minHeight: touchSize },
  title: { flex: 1 },
  arrow: {
    width: 28,
    height: 28,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colours.line,
    alignItems: 'center',
    justifyContent: 'center',
  },
  body: { overflow: 'hidden' },
  // It keeps its own height while the box around it shrinks.
  content: { position: 'absolute', top: 0, left: 0, right: 0 },
});
