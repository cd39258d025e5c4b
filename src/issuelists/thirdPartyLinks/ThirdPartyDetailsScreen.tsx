import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { rewriteDate } from '@/core/helpers/dates';
import { trimText } from '@/core/helpers/text';
import {
  AppText,
  BottomSheet,
  Button,
  ButtonRow,
  colours,
  EmptyState,
  ListRow,
  Page,
  QrCard,
  space,
  StatusPill,
  SwitchRow,
  Tiles,
} from '@/kit';
import { isIOS } from '@/core/phone/phone';
import { Screen, type ScreenState } from '@/core/Screen';
import { policies } from '@/core/server/policies';
import { sameId, type Id } from '@/core/records';
import { showToast } from '@/kit/dialogs/Toast';
import { copyText } from '@/platform/clipboard';
import { openAddress } from '@/platform/links';
import { LinkNameSheet } from './LinkNameSheet';
import { isOpenLink, requestLinks, type ThirdPartyLink } from './requestLinks';

interface Params {
  item: ThirdPartyLink;
}

interface State extends ScreenState {
  linkData?: ThirdPartyLink;
  showShareModal: boolean;
  showChangeNameModal: boolean;
}

/** The status that takes a link away. */
const deleted = 2;

/** The ways to hand a text to somebody, as addresses that open the phone's apps. */
const roads = {
  Message: (text: string) => `sms:${isIOS() ? '&' : '?'}body=${encodeURIComponent(text)}`,
  Email: (text: string) => `mailto:?subject=${encodeURIComponent('3rd Party Link Access')}&body=${encodeURIComponent(text)}`,
  WhatsApp: (text: string) => `whatsapp://send?text=${encodeURIComponent(text)}`,
};

/** One link: its code to scan, the ways to hand it on, and whether it works. */
export class ThirdPartyDetailsScreen extends Screen<Params, State> {
  protected pageName = 'ThirdPartyDetails';
  static sameFor = ({ item }: Partial<Params>) => item?.id;
  state: State = { linkData: this.params.item, showShareModal: false, showChangeNameModal: false };

  private isChanged = false;
  /** It was deleted elsewhere. */
  private isGone = false;

  protected onFocus(): void {
    Global.CURRENT_PAGE = '3rd Party Link Details';
  }

  protected onBack(): void {
    if (this.isChanged) this.openList();
    else this.goBack();
  }

  private getShareUrl(): string {
    const { linkData } = this.state;
    return linkData?.path && linkData.url_code ? `${linkData.path}/${linkData.url_code}` : '';
  }

  private handleCopyLink = async (): Promise<void> => {
    const url = this.getShareUrl();
    if (!url) return this.alertDialog('Alert', 'No link to copy.');
    await copyText(url);
    showToast('Copied!\nLink copied to clipboard!');
  };

  private handleShare = async (road: keyof typeof roads): Promise<void> => {
    const url = this.getShareUrl();
    if (!url) return this.alertDialog('Alert', 'No link to share.');
    this.setState({ showShareModal: false });
    await openAddress(roads[road](`Here is the 3rd party link:\n${url}`)).catch(() =>
      this.alertDialog('Alert', 'Unable to share the link. Please try again.'),
    );
  };

  private handleToggleAccess = (on: boolean) =>
    this.oneAtATime(async () => {
      await this.requestUpdateThirdPartyLink({ status: on ? 1 : 0 });
    });

  private handleUpdateLinkName = (name: string) =>
    this.oneAtATime(async () => {
      if (!(await this.requestUpdateThirdPartyLink({ title: trimText(name) }))) return;
      this.setState({ showChangeNameModal: false });
      await this.tell('Success', '3rd party link name has been successfully updated.', 'OK', 'success');
    });

  private handleDeleteLink = () =>
    this.oneAtATime(async () => {
      const message = 'Confirm to delete this 3rd party link?';
      // After a failure the question is still there.
      while (!this.isGone && (await this.askYesNo({ title: 'Alert', message, no: 'Cancel', yes: 'Confirm', mark: 'warning' })))
        if (await this.requestUpdateThirdPartyLink({ status: deleted })) return this.openList();
    });

  private openList = (): void => this.open('ThirdPartyScreen', { changed: true });

  /** True when the server has the change, which then shows. */
  private async requestUpdateThirdPartyLink(changes: Pick<ThirdPartyLink, 'status' | 'title'>): Promise<boolean> {
    const id = this.state.linkData?.id;
    if (id === undefined) {
      this.alertDialog('Alert', 'Invalid link data.');
      return false;
    }
    const outcome = await this.call({
      path: Global.UPDATE_THIRD_PARTY_ACCESS,
      form: 'bare',
      os: false,
      information: false,
      fields: { id, ...changes },
      policy: policies.unlogged,
      plainReply: true,
      overlay: 'show',
    });
    if (outcome.ok) {
      this.isChanged = true;
      this.setState(({ linkData }) => ({ linkData: { ...linkData, ...changes } }));
    } else if (outcome.why === 'refused') await this.showPresent(id);
    return outcome.ok;
  }

  /** What was refused may have been changed or deleted elsewhere. */
  private async showPresent(id: Id): Promise<void> {
    const outcome = await this.answerSoon(requestLinks({ screen: this, policy: policies.background }));
    if (!outcome?.ok || !outcome.data) return;
    const linkData = outcome.data.find((link) => sameId(link.id, id));
    if (linkData) return this.setState({ linkData });
    this.isGone = true;
    this.openList();
  }

  private closeName = (): void => this.setState({ showChangeNameModal: false });

  private renderShareModal() {
    const close = () => this.setState({ showShareModal: false });
    const name = this.state.linkData?.title;
    return (
      <BottomSheet
        title="Share 3rd Party Link URL"
        subtitle={`Select an option to share ${name ? `${name}'s link` : 'this link'}.`}
        onClose={close}
      >
        <View style={styles.sheet}>
          <Tiles
            tiles={[
              { icon: 'sms', label: 'Message', onPress: () => void this.handleShare('Message') },
              { icon: 'mail', label: 'Email', onPress: () => void this.handleShare('Email') },
              { icon: 'message', label: 'WhatsApp', onPress: () => void this.handleShare('WhatsApp') },
            ]}
          />
          <Button kind="secondary" title="Cancel" onPress={close} />
        </View>
      </BottomSheet>
    );
  }

  render() {
    const { linkData, showShareModal, showChangeNameModal, bln_Loading } = this.state;
    const usual = { title: 'Manage 3rd Party Link', left: 'back', onLeft: this.back } as const;
    if (isLumo())
      return (
        <Page {...usual}>
          <EmptyState icon="link" text="Not implemented for LUMO yet." />
        </Page>
      );
    const open = !!linkData && isOpenLink(linkData);
    return (
      <Page
        {...usual}
        loading={bln_Loading}
        scroll
        footer={<Button kind="danger" icon="delete" title="Delete Link" onPress={this.handleDeleteLink} />}
        layers={
          <>
            {showShareModal ? this.renderShareModal() : null}
            {showChangeNameModal ? (
              <LinkNameSheet
                title="Change 3rd Party Link Name"
                name={linkData?.title}
                submit="Update"
                onSubmit={this.handleUpdateLinkName}
                onCancel={this.closeName}
                onBack={this.closeName}
              />
            ) : null}
          </>
        }
      >
        <View style={styles.head}>
          {this.getShareUrl() ? <QrCard code={this.getShareUrl()} size={154} /> : null}
          <StatusPill status={open ? 'Active' : 'Blocked'} colour={open ? '#3CC56E' : '#E84C4F'} />
          <AppText kind="title" centred>
            {linkData?.title ?? '-'}
          </AppText>
          {linkData?.created_at ? (
            <AppText kind="small" colour={colours.inkSoft}>
              {`Created on ${rewriteDate(linkData.created_at, 'DD-MM-YYYY', 'DD MMM YYYY')}`}
            </AppText>
          ) : null}
        </View>
        <ButtonRow>
          <Button kind="secondary" icon="copy" title="Copy Link" onPress={this.handleCopyLink} />
          <Button icon="share" title="Share" onPress={() => this.setState({ showShareModal: true })} />
        </ButtonRow>
        <SwitchRow label="Link Access" on={open} onChange={this.handleToggleAccess} />
        <ListRow title="Change Link Name" onPress={() => this.setState({ showChangeNameModal: true })} />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.m },
  sheet: { gap: space.l },
});
