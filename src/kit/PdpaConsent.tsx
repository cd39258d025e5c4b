import { Global } from '@/core/Global';
import { openWebAddress } from '@/core/helpers/webAddress';
import { AppText } from './AppText';
import { TickLine } from './TickLine';
import { brandColours } from './theme';

/** The consent to the client's personal-data notice, which the link opens. */
export function PdpaConsent(props: { ticked: boolean; onToggle: () => void }) {
  const notice = 'PDPA (Personal Data Protection Act)';
  return (
    <TickLine {...props} label={`I have read and agree to the ${notice}`}>
      {'I have read and agree to the '}
      <AppText
        accessibilityRole="link"
        colour={brandColours().accent}
        style={{ textDecorationLine: 'underline' }}
        onPress={() => openWebAddress(Global.PDPA_URL)}
      >
        {notice}
      </AppText>
    </TickLine>
  );
}
