import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, brandColours, colours, covering, Icon, Picture, radius, space, Touchable } from '@/kit';

/** The user's picture in a circle, with the badge of the camera. */
export function UserPicture({ address, onPress }: { address: string; onPress: () => void }) {
  return (
    <Touchable label="Profile picture" onPress={onPress} style={styles.place}>
      <Picture decorative source={address} placeholder="avatar" style={styles.picture} />
      <View style={[styles.badge, { backgroundColor: brandColours().accent }]}>
        <Icon name="camera" size={16} colour={colours.white} />
      </View>
    </Touchable>
  );
}

/** The default brand's user before the project in which they live. */
export function ProfileBanner({ children }: { children: React.ReactNode }) {
  return (
    <View style={styles.banner}>
      <Picture decorative blurred source={Global.PROJECT_IMAGE} placeholder="picture" style={styles.ground} />
      <View style={styles.shade} />
      {children}
      <AppText kind="heading" centred colour={colours.white}>
        {Global.PROJECT_NAME}
      </AppText>
      <AppText centred colour={colours.white}>
        {Global.UNIT_NAME}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: 'center' },
  picture: { width: 96, height: 96, borderRadius: 48, borderWidth: 3, borderColor: colours.white },
  badge: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 32,
    height: 32,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  banner: { padding: space.xl, gap: space.xs, borderRadius: radius.l, overflow: 'hidden' },
  // A blurred picture fades at its edges: they lie outside.
  ground: { position: 'absolute', top: -32, bottom: -32, left: -32, right: -32 },
  shade: { ...covering, backgroundColor: 'rgba(9, 22, 32, 0.6)' },
});
