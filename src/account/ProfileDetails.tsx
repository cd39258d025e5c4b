import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import type { ownDetails } from '@/core/session/ownDetails';
import { AppText, brandColours, breakable, Card, colours, IconButton, radius, space, Touchable } from '@/kit';

interface Props {
  profile: ReturnType<typeof ownDetails>;
  onEdit: () => void;
}

/** What the profile says of the user. */
export function ProfileDetails({ profile, onEdit }: Props) {
  const { name, email, contact, ic_passport } = profile;
  const rows = isLumo()
    ? { Name: name, Email: email, 'Contact No.': contact }
    : { Role: Global.ROLE_USER, 'Contact No.': contact, 'NRIC/PP/Reg': ic_passport, Email: email };
  return (
    <Card>
      <View style={styles.heading}>
        <AppText kind="heading" accessibilityRole="header" style={styles.grow}>
          {isLumo() ? 'Profile Details' : name}
        </AppText>
        <IconButton
          icon="edit"
          label={isLumo() ? 'Edit details' : 'Edit Display Name'}
          colour={brandColours().accent}
          onPress={onEdit}
        />
      </View>
      {Object.entries(rows).map(([label, value]) => (
        <View key={label} style={styles.row}>
          <AppText kind="small" colour={colours.inkSoft}>
            {label}
          </AppText>
          <AppText>{breakable(value) || '-'}</AppText>
        </View>
      ))}
    </Card>
  );
}

/** The way for somebody who has bought a home to the account of its owner. */
export function ClaimBanner({ onPress }: { onPress: () => void }) {
  const { accent, accentSoft } = brandColours();
  return (
    <View style={[styles.claim, { backgroundColor: accentSoft }]}>
      <AppText>Unlock more features and benefits if you are one of our purchasers.</AppText>
      <Touchable hasText accessibilityRole="link" onPress={onPress} style={styles.link}>
        <AppText bold colour={accent}>
          Are you Cendana Homeowner?
        </AppText>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center' },
  grow: { flex: 1, minWidth: 0 },
  row: { paddingVertical: space.s, borderTopWidth: 1, borderTopColor: colours.line, gap: 2 },
  claim: { padding: space.l, borderRadius: radius.l, gap: space.xs },
  link: { justifyContent: 'center' },
});
