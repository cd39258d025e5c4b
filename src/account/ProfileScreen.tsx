import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { inTurn } from '@/core/helpers/turns';
import { AppText, Button, colours, filterLoaded, listAfter, Page, space, Tabs, tellsList, unlessEmpty, type Loaded } from '@/kit';
import { requestLogout } from '@/core/session/logout';
import { mayLogout } from '@/outbox/askLogout';
import { viewImage } from '@/core/phone/phone';
import { recoverPhoto, takePhoto } from '@/core/phone/takePhoto';
import { sameId, type Id, type UserProfile } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { appDialogs, type Dialogs } from '@/core/dialogs';
import { callServer, mayHaveArrived, type Outcome, type ServerCall } from '@/core/server/call';
import { noInternet } from '@/core/server/failures';
import { ownDetails } from '@/core/session/ownDetails';
import { keepProfile } from '@/core/session/session';
import { sessionMark } from '@/core/session/sessionMark';
import type { FilePart } from '@/platform/http';
import { getLanguage } from '@/core/getLanguage';
import type { ServiceListing } from '@/marketplace/records';
import { DetailsSheet, NameCard, type Details } from './ProfileFields';
import { ProfileBanner, UserPicture } from './ProfileBanner';
import { ClaimBanner, ProfileDetails } from './ProfileDetails';
import { OwnServiceList, type Filter } from './OwnServiceList';
import { requestDeleteAccount } from './requestDeleteAccount';

interface Params {
  /** 1: the second brand's page opens on the "Service List" tab. */
  page: number;
  /** The own listings are loaded again. */
  refreshing: boolean;
  /** One of them was changed: what shows is out of date. */
  changed: boolean;
  /** The one that was deleted. */
  removed: Id;
}

interface State extends ScreenState {
  /** The cached record, which the server's copy replaces. */
  profile: ReturnType<typeof ownDetails>;
  /** The file that is being sent in place of the profile's picture; empty while that is being removed. */
  sentAvatar?: string;
  /** The dialog or sheet that changes the details is open. */
  blnEdit: boolean;
  typed: Partial<Details>;
  /** 0: "Account", 1: "Service List". */
  selectedIndex: number;
  listings?: Loaded<ServiceListing>;
  selectedFilter: Filter;
  /** The server is asked to end the account. */
  isDeleting?: boolean;
}

const language = () => ({ EN: '2', BM: '1' })[Global.LANGUAGE];

/** A picture that is still being prepared outlives its page. */
const pictures = inTurn();

/** The signed-in user's own account: details and picture, and under the second brand the services that they offer. */
export class ProfileScreen extends Screen<Params, State> {
  protected pageName = 'Profile';
  state: State = {
    profile: ownDetails(),
    blnEdit: false,
    typed: {},
    selectedIndex: Number(this.params.page) === 1 ? 1 : 0,
    selectedFilter: 'All',
  };

  private previousPage = 'HOME';
  /** The user has taken the picture away during this visit. */
  private isRemoved = false;
  /** A picture was chosen and is still being prepared. */
  private isComing = false;
  /** Done when nothing that was changed waits for its answer any more. */
  private changes = Promise.resolve();

  protected onMount(): void {
    // The phone may have closed the app for its camera.
    void recoverPhoto(this.pageName).then(this.sendPicture);
    if (isLumo()) void this.requestListingServies();
  }

  protected onFocus(): void {
    if (Global.CURRENT_PAGE !== 'PROFILE') this.previousPage = Global.CURRENT_PAGE;
    Global.CURRENT_PAGE = 'PROFILE';
    if (Global.INTERNET) void this.requestProfile();
    if (Number(this.takeParam('page')) === 1) this.setState({ selectedIndex: 1 });
    if (this.takeParam('refreshing')) this.reloadServices(!!this.takeParam('changed'), this.takeParam('removed'));
  }

  mayLeave = async (): Promise<boolean> => {
    const { blnEdit, typed } = this.state;
    return !blnEdit || !Object.keys(typed).length || this.askYesNo({ message: 'Cancel edit profile?' });
  };

  /** The phone's back button; the control in the header leads home. */
  protected onBack(): void {
    Global.CURRENT_PAGE = this.previousPage;
    this.goBack();
  }

  private clickHome = async (): Promise<void> => {
    // Without a picture the way home asks whether that is meant; not where the server shows one of its own for that.
    if (!this.avatar && !this.isComing) {
      const message = 'Are you sure want to remove profile picutre?.';
      if (!(await this.askYesNo({ title: 'Alert', message, no: 'Cancel', yes: 'OK', noStyle: 'cancel' }))) return;
      // Nobody waits for it on a bad line.
      void this.requestUploadProfileImage(undefined, { screen: this });
    }
    this.open('HomeScreen', { refreshing: true });
  };

  // --- The record ---

  private async requestProfile(): Promise<void> {
    const isNews = this.asks('profile');
    const outcome = await this.call<UserProfile>({
      path: Global.PROFILE,
      rules: { statusCode: 'alert', versions: 'always', refusal: 'silent', network: 'silent' },
    });
    if (outcome.ok && outcome.data && isNews()) this.show(outcome.data);
  }

  private show(profile: UserProfile): void {
    keepProfile(profile);
    this.setState({ profile: ownDetails() });
  }

  /** Without an answer a change may have arrived all the same, and a plain success comes without it: the profile tells. */
  private takeAnswer(outcome: Outcome<UserProfile>, teller: Pick<Dialogs, 'alertDialog'>): void {
    if (outcome.ok && outcome.data) {
      this.hasChanged('profile');
      this.show(outcome.data);
    } else if (Global.TOKEN && mayHaveArrived(outcome)) void this.requestProfile();
    if (outcome.ok) teller.alertDialog(getLanguage('ALERT'), getLanguage('UPDATE_INFO_SUCCESS'));
  }

  /** One change goes out after the answer to the one before, and begins with what that has left. */
  private inOrder(change: () => Promise<void>): Promise<void> {
    const session = sessionMark();
    return (this.changes = this.changes.then(() => (session === sessionMark() ? this.oneAtATime(change) : undefined)));
  }

  private clickUpdate = (): void => {
    const { profile, typed } = this.state;
    if (!isLumo() && !trimText(typed.name ?? profile.name)) return this.alertDialog('Alert', 'Please enter your name');
    this.setState({ blnEdit: false, typed: {} });
    void this.inOrder(() => this.requestRenameDisplayName(typed));
  };

  private async requestRenameDisplayName(typed: Partial<Details>): Promise<void> {
    const { name, contact, email } = { ...ownDetails(), ...typed };
    // Whoever has left while it waited for its turn hears of it all the same.
    const screen = this.gone ? undefined : this;
    const outcome = await callServer<UserProfile>({
      path: Global.EDIT_USER,
      fields: { name, contact, email, language: language(), remove_avatar: 0 },
      report: { name, contact, language: language(), os: Global.OS },
      rules: { statusCode: 'alert', versions: 'never' },
      overlay: 'show',
      screen,
    });
    this.takeAnswer(outcome, screen ?? appDialogs);
    if (outcome.ok) return;
    // For the next try; the name begins with the one that holds.
    const { name: _refused, ...rest } = typed;
    this.setState((state) => ({ typed: { ...rest, ...state.typed } }));
  }

  // --- The picture ---

  private get avatar(): string {
    return this.state.sentAvatar ?? this.state.profile.avatar;
  }

  /** The picture that shows; empty for none. */
  private get strAvatar(): string {
    return this.avatar.endsWith('/no_image.png') ? '' : this.avatar;
  }

  private showNativePicker = (): Promise<void> => (this.strAvatar ? this.changePicture() : this.addPicture());

  private async changePicture(): Promise<void> {
    const choice = await this.chooseFrom(getLanguage('SELECT_ACTION'), ['View Image', 'Remove Image', 'Cancel'], 2);
    if (choice === 0) viewImage(this.strAvatar);
    if (choice !== 1) return;
    this.isRemoved = true;
    await this.requestUploadProfileImage();
  }

  private async addPicture(): Promise<void> {
    const choice = await this.chooseFrom(getLanguage('SELECT_ACTION'), ['Take Photo', 'Choose From Library', 'Cancel'], 2);
    if (choice > 1) return;
    const session = sessionMark();
    const isNews = pictures.asks('profile');
    this.isComing = true;
    const photo = await takePhoto({ from: choice ? 'library' : 'camera', taker: this.pageName });
    this.isComing = false;
    // Whoever has left meanwhile still gets it; whoever signs in next doesn't. One that was chosen later stays.
    if (photo && session === sessionMark() && isNews()) await this.sendPicture(photo);
  }

  private sendPicture = async (photo?: FilePart): Promise<void> => {
    if (!photo) return;
    this.isRemoved = false;
    await this.requestUploadProfileImage(photo, { overlay: 'show', screen: this });
  };

  /**
   * Sends a new picture, or takes the present one away. If the server doesn't agree, the last one returns. Without a
   * screen the user goes on meanwhile, and the app itself tells what became of it.
   */
  private async requestUploadProfileImage(photo?: FilePart, call: Pick<ServerCall, 'overlay' | 'screen'> = {}): Promise<void> {
    if (!Global.INTERNET) return noInternet(this);
    const sentAvatar = photo?.uri ?? '';
    this.setState({ sentAvatar });
    const fields = {
      language: language(),
      remove_avatar: this.isRemoved ? 1 : 0,
      avatar: photo ? { ...photo, name: 'profile.jpg' } : '',
    };
    await this.inOrder(async () => {
      // Whoever has left while a photo waited for its turn hears of it all the same.
      const screen = photo && this.gone ? undefined : call.screen;
      const outcome = await callServer<UserProfile>({
        path: Global.EDIT_USER,
        form: 'multipart',
        os: false,
        information: false,
        fields: { name: ownDetails().name, ...fields },
        rules: { statusCode: 'alert', versions: 'always' },
        refusalText: (message) => message || 'ERROR !',
        expired: getLanguage('SESSION_EXPIRED'),
        ...call,
        screen,
      });
      this.takeAnswer(outcome, screen ?? appDialogs);
    });
    // Another one may be on its way by now.
    this.setState((state) => (state.sentAvatar === sentAvatar ? { sentAvatar: undefined } : null));
  }

  // --- The services ---

  private reloadServices(isOld: boolean, removed?: Id): void {
    if (isOld || removed) this.hasChanged('services');
    const stays = ({ id }: ServiceListing) => !sameId(id, removed);
    this.setState(({ listings }) => ({ listings: isOld ? undefined : unlessEmpty(filterLoaded(listings, stays)) }));
    void this.requestListingServies('while reading');
  }

  requestListingServies = async (overlay?: 'while reading'): Promise<void> => {
    const isNews = this.asks('services');
    const outcome = await this.call<ServiceListing[]>({
      path: Global.SERVIES_LISTING,
      fields: { client_id: Global.CLIENT_ID },
      lists: 'Data',
      rules: { offline: 'silent', statusCode: 'alert', versions: 'never', refusal: 'silent', network: 'silent' },
      overlay,
    });
    if (tellsList(outcome) && !isNews()) return;
    const found = outcome.ok ? outcome.data : undefined;
    this.setState(({ listings }) => ({ listings: listAfter(outcome, found, listings) }));
  };

  // --- The end of the account, or of the session ---

  private clickLogoutButton = () =>
    this.oneAtATime(async () => {
      if (await mayLogout(this)) requestLogout('sign in');
    }, 'the logout');

  private confirmDeleteAccount = () =>
    this.oneAtATime(async () => {
      const message =
        'By submitting this account deletion request you are acknowledging that your account wll be permanently delete. Upon submitting this request, the account will be suspended and queued for deletion. You will no longer have access.';
      const texts = { title: 'Delete Account Confirmation', message, no: getLanguage('CANCEL'), yes: 'Confirm' };
      // Red would be the way out, beside the answer that deletes.
      if (!(await this.askYesNo({ ...texts, noStyle: 'cancel' }))) return;
      this.setState({ isDeleting: true });
      await requestDeleteAccount();
      this.setState({ isDeleting: false });
    }, 'the deletion');

  // --- Drawing ---

  private displayAccount() {
    return (
      <>
        {isLumo() && Global.ROLE_USER !== 'Owner' ? <ClaimBanner onPress={() => this.open('ClaimAccount')} /> : null}
        <ProfileDetails profile={this.state.profile} onEdit={() => this.setState({ blnEdit: true })} />
        <View style={styles.ends}>
          <Button kind="plain" title="Request Delete Account" busy={this.state.isDeleting} onPress={this.confirmDeleteAccount} />
          <Button kind="secondary" icon="logout" title="Log Out" onPress={this.clickLogoutButton} />
          <AppText kind="small" centred colour={colours.inkSoft}>
            {`${isLumo() ? 'version' : 'Version'} ${Global.APP_VERSION}`}
          </AppText>
        </View>
      </>
    );
  }

  private renderDialog() {
    const { blnEdit, profile, typed } = this.state;
    if (!blnEdit) return null;
    const Dialog = isLumo() ? DetailsSheet : NameCard;
    return (
      <Dialog
        details={profile}
        typed={typed}
        onType={(change) => this.setState((state) => ({ typed: { ...state.typed, ...change } }))}
        onUpdate={this.clickUpdate}
        onClose={() => this.setState({ blnEdit: false, typed: {} })}
      />
    );
  }

  render() {
    const { profile, selectedIndex, listings, selectedFilter, bln_Loading } = this.state;
    const usual = { title: 'My Profile', left: 'back', onLeft: this.clickHome, loading: bln_Loading } as const;
    const picture = <UserPicture address={this.strAvatar} onPress={this.showNativePicker} />;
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
        <OwnServiceList
          head={head}
          listings={listings}
          selectedFilter={selectedFilter}
          onFilter={(filter) => this.setState({ selectedFilter: filter })}
          onRefresh={() => this.requestListingServies()}
          onOpen={({ id }) => this.open('EditServiesScreen', { id })}
          onAdd={() => this.open('ThirdServicesAddScreen')}
        />
      </Page>
    ) : (
      <Page {...usual} scroll layers={layers} style={styles.page}>
        {head}
        <View style={styles.account}>{this.displayAccount()}</View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { padding: 0 },
  head: { alignItems: 'stretch', gap: space.m, padding: space.l, backgroundColor: colours.card },
  account: { paddingHorizontal: space.l, gap: space.l },
  ends: { gap: space.m },
});
