import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { dialogsHere } from '@/core/dialogs';
import { capitalizeFirstLetter } from '@/core/helpers/text';
import { AppText, BottomSheet, Button, ButtonRow, colours, Icon, LabelValue, QrCard, radius, space, StatusPill } from '@/kit';
import { BrandMark } from '@/images/Logo';
import { share, takePicture } from '@/platform/sharing';
import type { NomineeRecord } from './nominees';

interface Props {
  nominee: NomineeRecord;
  /** The nominee's number within the year. */
  nomineeIndex: number;
  yearLabel: string;
  /** The second brand's logo and the year show too. */
  showLumoLogo?: boolean;
  /** Closed, or shared. */
  onClose: () => void;
}

const green = '#3CC56E';

/** Who is nominated, and the voucher that the hospital scans. It can be shared as a picture; only its buttons close it. */
export function NomineeShareCard({ nominee, nomineeIndex, yearLabel, showLumoLogo, onClose }: Props) {
  const { name, ic_number, contact, email, uuid } = nominee;
  const card = React.useRef<View>(null);
  const [busy, setBusy] = React.useState(false);
  const title = `Nominee ${nomineeIndex || 1}`;
  const voucher = capitalizeFirstLetter(nominee.qr_status);

  const onShare = async () => {
    const { alertDialog } = dialogsHere();
    setBusy(true);
    try {
      const name = `${title} Check-Up Voucher`;
      await share({ uri: await takePicture(card, name), type: 'image/png', title: name });
      onClose();
    } catch (error) {
      console.warn('The voucher could not be shared', error);
      setBusy(false);
      alertDialog('Alert', 'The card could not be shared. Please try again.');
    }
  };

  return (
    <BottomSheet title={title} header={<></>} scroll={false} style={styles.sheet}>
      <ScrollView style={styles.scroll}>
        <View ref={card} collapsable={false} style={styles.card}>
          <View style={[styles.logos, showLumoLogo && styles.apart]}>
            <HospitalLogo />
            {showLumoLogo ? <BrandMark brand="lumo" size={32} /> : null}
          </View>
          <View style={styles.box}>
            <View style={styles.head}>
              <AppText kind="heading">{title}</AppText>
              {showLumoLogo && yearLabel ? <StatusPill status={yearLabel} colour="#1B2B3B" /> : null}
              <View style={styles.fill} />
              <StatusPill status={capitalizeFirstLetter(nominee.status)} colour={green} />
            </View>
            <LabelValue label="Name" value={name || '-'} />
            <LabelValue label="NRIC No." value={ic_number || '-'} />
            <LabelValue label="Contact No." value={contact || '-'} />
            <LabelValue label="Email" value={email || '-'} />
          </View>
          <View style={styles.box}>
            <View style={styles.head}>
              <AppText kind="heading" style={styles.fill}>
                Check-Up Voucher
              </AppText>
              <StatusPill status={voucher} colour={voucher === 'Available' ? green : '#E84C4F'} />
            </View>
            {uuid ? (
              <>
                <AppText kind="small" bold centred>
                  {uuid}
                </AppText>
                <View style={styles.code}>
                  <QrCard code={uuid} size={150} />
                </View>
              </>
            ) : null}
            <View style={styles.notice}>
              <Icon name="info" size={18} colour={colours.warning} />
              <AppText kind="small" style={styles.fill}>
                Please present QR code to Medora staff to redeem medical check-up voucher
              </AppText>
            </View>
          </View>
        </View>
      </ScrollView>
      <ButtonRow>
        <Button kind="secondary" title="Close" onPress={onClose} />
        <Button title="Share" icon="share" busy={busy} onPress={onShare} />
      </ButtonRow>
    </BottomSheet>
  );
}

/** The partner hospital's. */
const HospitalLogo = () => (
  <View style={styles.logo}>
    <Icon name="medicalCall" size={32} colour="#D9364F" />
    <AppText kind="title" colour="#1B2B3B">
      Medora
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  sheet: { gap: space.m },
  // The picture has a margin of its own.
  scroll: { flexShrink: 1, marginHorizontal: -space.l },
  card: { gap: space.m, padding: space.l, paddingTop: space.s, backgroundColor: colours.card },
  logos: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  apart: { justifyContent: 'space-between' },
  logo: { flexDirection: 'row', alignItems: 'center', gap: space.s, height: 40 },
  box: { gap: space.s, padding: space.m, borderRadius: radius.l, borderWidth: 1, borderColor: colours.line },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  code: { alignItems: 'center' },
  notice: { flexDirection: 'row', gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colours.warningSoft },
});
