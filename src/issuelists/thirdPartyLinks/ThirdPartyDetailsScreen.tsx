import React from 'react';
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
import { callServer, type Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { callRemoval } from '@/core/server/callRemoval';
import { sameId } from '@/core/records';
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

  protected onFocus(): void {
    Global.CURRENT_PAGE = '3rd Party Link Details';
  }

  protected onBack(): void {
    if (this.isChanged) this.open('ThirdPartyScreen', { changed: true });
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
      const status = on ? 1 : 0;
      if ((await this.requestUpdateThirdPartyLink({ status })).ok) this.change({ status });
    });

  private handleUpdateLinkName = (name: string) =>
    this.oneAtATime(async () => {
      const title = trimText(name);
      if (!(await this.requestUpdateThirdPartyLink({ title })).ok) return;
      this.change({ title });
      this.setState({ showChangeNameModal: false });
      await this.tell('Success', '3rd party link name has been successfully updated.', 'OK', 'success');
    });

  private handleDeleteLink = () =>
    this.oneAtATime(async () => {
      const message = 'Confirm to delete this 3rd party link?';
      if (!(await this.askYesNo({ title: 'Alert', message, no: 'Cancel', yes: 'Confirm', mark: 'warning' }))) return;
      const what = `delete link ${this.state.linkData?.id}`;
      const send = () => this.requestUpdateThirdPartyLink({ status: deleted });
      if (await this.sendOnce({ what, entry: {}, send, hasArrived: this.isDeleted }))
        this.open('ThirdPartyScreen', { changed: true });
    });

  /** By a list that came: a refused one tells nothing of a single link. */
  private isDeleted = async (): Promise<boolean | undefined> => {
    const outcome = await requestLinks({ screen: this, overlay: 'show', rules: { refusal: 'silent' } });
    if (!outcome.ok) return outcome.why === 'refused' ? false : undefined;
    return !!outcome.data && !outcome.data.some(({ id }) => sameId(id, this.state.linkData?.id));
  };

  private change(changes: ThirdPartyLink): void {
    this.isChanged = true;
    this.setState(({ linkData }) => ({ linkData: { ...linkData, ...changes } }));
  }

  private async requestUpdateThirdPartyLink(changes: Pick<ThirdPartyLink, 'status' | 'title'>): Promise<Outcome<unknown>> {
    const id = this.state.linkData?.id;
    if (id === undefined) {
      this.alertDialog('Alert', 'Invalid link data.');
      return { ok: false, why: 'offline', message: '' };
    }
    const send = changes.status === deleted ? callRemoval : callServer;
    return send({
      path: Global.UPDATE_THIRD_PARTY_ACCESS,
      form: 'bare',
      os: false,
      information: false,
      fields: { id, ...changes },
      policy: policies.unlogged,
      plainReply: true,
      overlay: 'show',
      screen: this,
    });
  }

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
                onClose={() => this.setState({ showChangeNameModal: false })}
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
