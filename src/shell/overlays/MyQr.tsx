import { Dimensions, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BrandLogo } from '@/images/Logo';
import { Global } from '@/core/Global';
import { AppText, colours, Icon, IconButton, QrCard, radius, space } from '@/kit';
import { Layer } from '@/kit/Layer';

/** The member's code, to be scanned at the counters of the development. */
export function MyQr({ onClose }: { onClose: () => void }) {
  const { bottom } = useSafeAreaInsets();
  const code = Global.ENCRYPTED_USER;
  return (
    <Layer label="My QR" place="bottom" onClose={onClose}>
      <View style={[styles.sheet, { height: Dimensions.get('window').height * 0.9, paddingBottom: bottom + space.l }]}>
        <IconButton icon="close" label="Close" onPress={onClose} colour={colours.inkSoft} style={styles.close} />
        <View style={styles.content}>
          <BrandLogo brand="lumo" height={44} />
          {code ? <Code code={code} /> : <Problem />}
        </View>
      </View>
    </Layer>
  );
}

function Code({ code }: { code: string }) {
  return (
    <>
      <QrCard code={code} size={250} />
      <View style={styles.member}>
        <AppText bold centred style={styles.name}>
          {Global.SIDEMENU_NAME}
        </AppText>
        <AppText centred colour={colours.inkSoft} style={styles.number}>
          {code}
        </AppText>
      </View>
    </>
  );
}

function Problem() {
  return (
    <View style={styles.problem}>
      <Icon name="warning" colour={colours.white} />
      <AppText bold centred colour={colours.white}>
        Opps! there are something wrong
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { backgroundColor: colours.card, borderTopLeftRadius: radius.sheet, borderTopRightRadius: radius.sheet },
  close: { alignSelf: 'flex-end', margin: space.s },
  content: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xl,
    paddingHorizontal: space.l,
    paddingBottom: 40,
  },
  member: { gap: space.xs },
  name: { fontSize: 22, lineHeight: 28 },
  number: { fontSize: 18, lineHeight: 24, letterSpacing: 1 },
  problem: { gap: space.s, alignItems: 'center', padding: space.xl, borderRadius: radius.l, backgroundColor: colours.danger },
});
