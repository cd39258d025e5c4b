import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { AppText, brandColours, Button, Card, colours, IconButton, Page, radius, space, Tabs, Touchable } from '@/kit';
import { clickLogoutButton, clearLogin } from '@/core/session/logout';
import { viewImage } from '@/core/phone/phone';
import { takePhoto } from '@/core/phone/takePhoto';
import type { UserProfile } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { noInternet } from '@/core/server/failures';
import { ownDetails } from '@/core/session/ownDetails';
import { keepProfile } from '@/core/session/session';
import type { FilePart } from '@/platform/http';
import { getLanguage } from '@/core/getLanguage';
import { DetailsSheet, NameCard, type Details } from './DetailsSheet';
import { ProfileBanner, UserPicture } from './ProfileBanner';
import { ServiceList } from './ServiceList';

interface Params {
  /** 1: the second brand's page opens on the "Service List" tab. */
  page: number;
  /** The own listings have changed. */
  refreshing: boolean;
}

interface State extends ScreenState {
  /** The cached record, which the server's copy replaces. */
  profile: ReturnType<typeof ownDetails>;
  /** The picture that shows: an address, or the file that is being sent; empty for none. */
  strAvatar: string;
  /** The dialog or sheet that changes the details is open. */
  blnEdit: boolean;
  selectedIndex: number;
}

const language = () => ({ EN: '2', BM: '1' })[Global.LANGUAGE];

/** The signed-in user's own account: details and picture, and under the second brand the services that they offer. */
export class ProfileScreen extends Screen<Params, State> {
  protected pageName = 'Profile';
  state: State = {
    profile: ownDetails(),
    strAvatar: ownDetails().avatar,
    blnEdit: false,
    selectedIndex: Number(this.params.page) === 1 ? 1 : 0,
  };

  private previousPage = 'HOME';
  private services = React.createRef<ServiceList>();
  /** A picture is on its way: a late profile must not take it back. */
  private sending = false;

  protected onFocus(): void {
    if (Global.CURRENT_PAGE !== 'PROFILE') this.previousPage = Global.CURRENT_PAGE;
    Global.CURRENT_PAGE = 'PROFILE';
    if (Global.INTERNET) void this.requestProfile();
    if (this.takeParam('refreshing')) void this.services.current?.requestListingServies('show');
  }

  /** The phone's back button; the control in the header leads home. */
  protected onBack(): void {
    Global.CURRENT_PAGE = this.previousPage;
    this.goBack();
  }

  private clickHome = async (): Promise<void> => {
    // Without a picture the way home asks whether that is meant.
    if (!this.hasPicture) {
      const message = 'Are you sure want to remove profile picutre?.';
      if (!(await this.askYesNo({ title: 'Alert', message, no: 'Cancel', yes: 'OK', noStyle: 'cancel' }))) return;
      // Nobody waits for it on a bad line.
      void this.requestUploadProfileImage();
    }
    this.open('HomeScreen', { refreshing: true });
  };

  // --- The record ---

  /** Shows the cached record. */
  private init(): void {
    const profile = ownDetails();
    this.setState(({ strAvatar }) => ({ profile, strAvatar: this.sending ? strAvatar : profile.avatar }));
  }

  private async requestProfile(): Promise<void> {
    const outcome = await this.call<UserProfile>({
      path: Global.PROFILE,
      rules: { statusCode: 'alert', versions: 'always', refusal: 'silent', network: 'silent' },
    });
    if (!outcome.ok || !outcome.data) return;
    keepProfile(outcome.data);
    this.init();
  }

  private requestRenameDisplayName = (details: Details) =>
    this.oneAtATime(async () => {
      this.setState({ blnEdit: false });
      const fields = { ...details, language: language(), remove_avatar: 0 };
      const outcome = await this.call<UserProfile>({
        path: Global.EDIT_USER,
        fields,
        report: { name: details.name, contact: details.contact, language: fields.language, os: Global.OS },
        rules: { statusCode: 'alert', versions: 'never' },
        overlay: 'show',
      });
      if (!outcome.ok || !outcome.data) return;
      keepProfile(outcome.data);
      this.init();
      this.alertDialog('Alert', getLanguage('UPDATE_INFO_SUCCESS'));
    });

  // --- The picture ---

  private get hasPicture(): boolean {
    const { strAvatar } = this.state;
    return !!strAvatar && !strAvatar.endsWith('/no_image.png');
  }

  private showNativePicker = (): Promise<void> => (this.hasPicture ? this.changePicture() : this.addPicture());

  private async changePicture(): Promise<void> {
    const choice = await this.chooseFrom(getLanguage('SELECT_ACTION'), ['View Image', 'Remove Image', 'Cancel'], 2);
    if (choice === 0) viewImage(this.state.strAvatar);
    if (choice === 1) await this.oneAtATime(() => this.requestUploadProfileImage());
  }

  private async addPicture(): Promise<void> {
    const choice = await this.chooseFrom(getLanguage('SELECT_ACTION'), ['Take Photo', 'Choose From Library', 'Cancel'], 2);
    if (choice > 1) return;
    const photo = await takePhoto(choice ? 'library' : 'camera');
    if (photo) await this.oneAtATime(() => this.requestUploadProfileImage(photo));
  }

  /** Sends a new picture, or takes the present one away. If the server doesn't agree, the last one returns. */
  private async requestUploadProfileImage(photo?: FilePart): Promise<void> {
    if (!Global.INTERNET) return noInternet(this);
    this.sending = true;
    this.setState({ strAvatar: photo?.uri ?? '' });
    const outcome = await this.call<UserProfile>({
      path: Global.EDIT_USER,
      form: 'multipart',
      os: false,
      information: false,
      fields: {
        name: this.state.profile.name,
        language: language(),
        remove_avatar: photo ? 0 : 1,
        avatar: photo ? { ...photo, name: 'profile.jpg' } : '',
      },
      rules: { statusCode: 'alert', versions: 'always' },
      overlay: photo && 'show',
    });
    this.sending = false;
    if (outcome.ok && outcome.data) keepProfile(outcome.data);
    this.init();
    if (outcome.ok) await this.tell(getLanguage('ALERT'), getLanguage('UPDATE_INFO_SUCCESS'));
    else if (outcome.why === 'refused' && !outcome.message) this.alertDialog(getLanguage('ALERT'), 'ERROR !');
  }

  // --- The end of the account, or of the session ---

  private confirmDeleteAccount = () =>
    this.oneAtATime(async () => {
      const message =
        'By submitting this account deletion request you are acknowledging that your account wll be permanently delete. Upon submitting this request, the account will be suspended and queued for deletion. You will no longer have access.';
      const texts = { title: 'Delete Account Confirmation', message, no: getLanguage('CANCEL'), yes: 'Confirm' };
      // Red would be the way out, beside the answer that deletes.
      if (await this.askYesNo({ ...texts, noStyle: 'cancel' })) await this.requestDeleteAccount();
    });

  private async requestDeleteAccount(): Promise<void> {
    const outcome = await this.call<unknown>({
      path: Global.DELETION_ACCOUNT_REQUEST,
      rules: { statusCode: 'alert', versions: 'always', network: 'speed, no log' },
    });
    if (!outcome.ok || !outcome.data) return;
    const { data } = outcome;
    await this.tell(
      'Delete Account Request Submitted',
      typeof data === 'string' ? data : JSON.stringify(data),
      getLanguage('OK'),
    );
    Global.CURRENT_PAGE = 'LOGIN';
    clearLogin();
    this.open('LoginScreen');
    Global.DRAWER = false;
  }

  // --- Drawing ---

  private displayDetails() {
    const { profile } = this.state;
    const rows = isLumo()
      ? [profile.name, profile.email, profile.contact]
      : [Global.ROLE_USER, profile.contact, profile.ic_passport, profile.email];
    const labels = isLumo() ? ['Name', 'Email', 'Contact No.'] : ['Role', 'Contact No.', 'NRIC/PP/Reg', 'Email'];
    return (
      <Card>
        <View style={styles.heading}>
          <AppText kind="heading" accessibilityRole="header" style={styles.grow}>
            {isLumo() ? 'Profile Details' : profile.name}
          </AppText>
          <IconButton
            icon="edit"
            label={isLumo() ? 'Edit details' : 'Edit Display Name'}
            colour={brandColours().accent}
            onPress={() => this.setState({ blnEdit: true })}
          />
        </View>
        {rows.map((value, index) => (
          <View key={labels[index]} style={styles.row}>
            <AppText kind="small" colour={colours.inkSoft}>
              {labels[index]}
            </AppText>
            <AppText>{value || '-'}</AppText>
          </View>
        ))}
      </Card>
    );
  }

  private displayAccount() {
    return (
      <>
        {isLumo() && Global.ROLE_USER !== 'Owner' ? <ClaimBanner onPress={() => this.open('ClaimAccount')} /> : null}
        {this.displayDetails()}
        <View style={styles.ends}>
          <Button kind="plain" title="Request Delete Account" onPress={this.confirmDeleteAccount} />
          <Button kind="secondary" icon="logout" title="Log Out" onPress={clickLogoutButton} />
          <AppText kind="small" centred colour={colours.inkSoft}>
            {`${isLumo() ? 'version' : 'Version'} ${Global.APP_VERSION}`}
          </AppText>
        </View>
      </>
    );
  }

  private renderDialog() {
    if (!this.state.blnEdit) return null;
    const Dialog = isLumo() ? DetailsSheet : NameCard;
    return (
      <Dialog
        details={this.state.profile}
        onUpdate={(details) => {
          if (!isLumo() && !trimText(details.name)) return this.alertDialog('Alert', 'Please enter your name');
          return this.requestRenameDisplayName(details);
        }}
        onClose={() => this.setState({ blnEdit: false })}
      />
    );
  }

  render() {
    const { strAvatar, profile, selectedIndex, bln_Loading } = this.state;
    const usual = { title: 'My Profile', left: 'back', onLeft: this.clickHome, loading: bln_Loading } as const;
    const picture = <UserPicture address={this.hasPicture ? strAvatar : ''} onPress={this.showNativePicker} />;
    const layers = this.renderDialog();
    if (!isLumo())
      return (
        <Page {...usual} scroll layers={layers}>
          <ProfileBanner>{picture}</ProfileBanner>
          {this.displayAccount()}
        </Page>
      );
    const head = (
      <View style={styles.head}>
        {picture}
        <AppText kind="title" centred>
          {profile.name}
        </AppText>
        <Tabs
          tabs={['Account', 'Service List']}
          chosen={selectedIndex}
          onChoose={(index) => this.setState({ selectedIndex: index })}
        />
      </View>
    );
    return selectedIndex ? (
      <Page {...usual} layers={layers}>
        {head}
        <ServiceList ref={this.services} screen={this} />
      </Page>
    ) : (
      <Page {...usual} scroll layers={layers} style={styles.page}>
        {head}
        <View style={styles.account}>{this.displayAccount()}</View>
      </Page>
    );
  }
}

/** The way for somebody who has bought a home to the account of its owner. */
function ClaimBanner({ onPress }: { onPress: () => void }) {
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
  page: { padding: 0 },
  head: { alignItems: 'stretch', gap: space.m, padding: space.l, backgroundColor: colours.card },
  account: { paddingHorizontal: space.l, gap: space.l },
  heading: { flexDirection: 'row', alignItems: 'center' },
  grow: { flex: 1, minWidth: 0 },
  row: { paddingVertical: space.s, borderTopWidth: 1, borderTopColor: colours.line, gap: 2 },
  ends: { gap: space.m },
  claim: { padding: space.l, borderRadius: radius.l, gap: space.xs },
  link: { justifyContent: 'center' },
});
