import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import type { PushPayload } from '@/core/records';
import { factsOf } from '@/core/unit/chosen';
import { colours, Icon, isSmallPhone, Picture, radius } from '@/kit';
import { Ripple } from './Ripple';

/** What stands above the name in a call: its project's logo, from which circles go out; under the second brand a panel. */
export function CallPicture({ call = {} }: { call?: PushPayload }) {
  if (isLumo())
    return (
      <View style={styles.panel}>
        <Icon name="intercom" size={64} colour={colours.inkSoft} />
      </View>
    );
  return (
    <Ripple size={size} colour="#25C5D9">
      <Picture
        decorative
        source={factsOf(call.drawing_plan_id, call.project_id).PROJECT_IMAGE}
        placeholder="picture"
        style={styles.logo}
      />
    </Ripple>
  );
}

const size = isSmallPhone ? 240 : 320;
const logoSize = isSmallPhone ? 140 : 184;

const styles = StyleSheet.create({
  panel: {
    alignSelf: 'stretch',
    height: size,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.l,
    backgroundColor: colours.line,
  },
  logo: { width: logoSize, height: logoSize, borderRadius: radius.round, borderWidth: 4, borderColor: colours.white },
});
