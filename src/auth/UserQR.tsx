import { StyleSheet } from 'react-native';
import { isLumo } from '@/core/Global';
import { AppText, Page, Picture, QrCard, space } from '@/kit';
import type { UserProfile } from '@/core/records';
import { Screen } from '@/core/Screen';
import { adoptProfile } from '@/core/session/session';
import { readRecord } from '@/core/storage/store';

/** The place of a page with a code of one's own: name and code are samples. The member's code is in the side menu. */
export class UserQR extends Screen {
  protected pageName = 'Webview ';

  private profile = readRecord<UserProfile>('PROFILE');

  protected onMount() {
    if (this.profile) adoptProfile(this.profile);
  }

  render() {
    if (!isLumo())
      return (
        <Page left="close" onLeft={this.back} style={styles.page}>
          <AppText>Hello</AppText>
        </Page>
      );
    return (
      <Page title="My QR Code" left="back" onLeft={this.back} style={styles.page}>
        <Picture decorative source={this.profile?.avatar} placeholder="avatar" style={styles.avatar} />
        <AppText bold>Ravi Calder</AppText>
        <QrCard code="https://example.com/member" size={180} />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center', gap: space.l, backgroundColor: '#FFFFFF' },
  avatar: { width: 100, height: 100, borderRadius: 50 },
});
