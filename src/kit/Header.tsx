import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BarDecoration } from '@/images/Illustrations';
import { isLumo } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { IconButton } from './IconButton';
import { PageHead } from './PageHead';
import { Touchable } from './Touchable';
import { brandColours, colours, covering, onColour, space, touchSize } from './theme';

export interface HeaderControl {
  /** Without an icon the label is shown. */
  icon?: IconName;
  label: string;
  onPress: () => void;
  /** Held for three seconds. */
  onLongPress?: () => void;
}

export interface HeaderProps {
  title?: string;
  /** The control at the left: an arrow for back, a cross for close. */
  left?: 'back' | 'close';
  onLeft?: () => void;
  right?: HeaderControl | HeaderControl[];
  /** More of the bar, under its title. */
  children?: React.ReactNode;
}

/** The bar at the top of a screen in the brand's colour; it fills the status-bar area too. */
export function Header({ title, left, onLeft, right, children }: HeaderProps) {
  const { top } = useSafeAreaInsets();
  const controls = right ? [right].flat() : [];
  // Both sides take the same room, so that the title stands in the middle of the bar.
  const side = {
    minWidth: Math.max(
      touchSize,
      controls.reduce((room, { icon, label }) => room + (icon ? touchSize : textRoom(label)), 0),
    ),
  };
  return (
    <View style={{ backgroundColor: brandColours().bar, paddingTop: top }}>
      {isLumo() ? (
        <View style={styles.decoration}>
          <BarDecoration />
        </View>
      ) : null}
      <View style={styles.bar}>
        <View style={side}>
          {left && onLeft ? (
            <IconButton icon={left} label={left === 'back' ? 'Back' : 'Close'} onPress={onLeft} colour={colours.white} />
          ) : null}
        </View>
        <View style={styles.title}>{title ? <HeaderTitle>{title}</HeaderTitle> : null}</View>
        <View style={[styles.controls, side]}>
          {controls.map((control) => (
            <Touchable
              key={control.label}
              label={control.label}
              onPress={control.onPress}
              onLongPress={control.onLongPress}
              delayLongPress={3000}
              style={[styles.control, !control.icon && styles.text]}
            >
              {control.icon ? (
                <Icon name={control.icon} colour={colours.white} />
              ) : (
                <AppText snug bold style={onColour}>
                  {control.label}
                </AppText>
              )}
            </Touchable>
          ))}
        </View>
      </View>
      {children}
    </View>
  );
}

/** About the width of a control without an icon. */
const textRoom = (label: string) => 2 * space.m + 9.5 * trimText(label).length;

/** A long one, such as the name of a unit, takes two lines. */
export function HeaderTitle({ children = '' }: { children?: string }) {
  return (
    <PageHead kind={trimText(children).length > 28 ? 'body' : 'heading'} numberOfLines={2} snug bold centred style={onColour}>
      {children}
    </PageHead>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', minHeight: 52, paddingHorizontal: space.xs },
  decoration: { ...covering, alignItems: 'flex-end', overflow: 'hidden', pointerEvents: 'none' },
  controls: { flexDirection: 'row', justifyContent: 'flex-end' },
  text: { paddingHorizontal: space.m },
  control: { minWidth: touchSize, height: touchSize, alignItems: 'center', justifyContent: 'center' },
  // Two lines in large texts keep off its edges.
  title: { flex: 1, paddingVertical: space.xs },
});
