import React from 'react';
import { StyleSheet } from 'react-native';
import { Global } from '@/core/Global';
import { convertDate_Format } from '@/core/helpers/dates';
import { AppText, Button, ButtonRow, Card, Heading, LabelValue, ModalCard, Page, ReasonCard, SignaturePad } from '@/kit';
import { openRoute } from '@/core/navigation/openRoute';
import { asList, sameId, type EotRequest } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import type { Policy } from '@/core/server/policies';
import { picturePart } from '@/core/server/request';
import { fetchProjectList } from '@/core/unit/projects';
import { safeFileName } from '@/platform/fileNames';
import { removePhoto } from '@/platform/photoFiles';
import { getLanguage } from '@/core/getLanguage';

interface Params {
  data: EotRequest;
}

interface State extends ScreenState {
  blnReject: boolean;
  blnAccept: boolean;
}

const causes: Record<string, string> = {
  1: 'Delay from contractor',
  2: 'Lack of supply of building materials',
  3: 'Buyer appointment agreement',
  4: 'Others',
};

const rules: Partial<Policy> = { statusCode: 'alert', versions: 'never', userNotFound: 'alert', network: 'speed, no log' };

/** A contractor asks for more time: the owner accepts with a signature, or refuses with a reason. */
export class EOTRequestDetailsScreen extends Screen<Params, State> {
  protected pageName = 'EOT Request Details';
  state: State = { blnReject: false, blnAccept: false };
  private pad = React.createRef<SignaturePad>();

  private get request(): Partial<EotRequest> {
    return this.params.data ?? {};
  }

  /** Whether the server has the owner's answer: the units come with their requests. */
  private async isAnswered(answer: 'Accepted' | 'Rejected'): Promise<boolean | undefined> {
    const outcome = await fetchProjectList({ screen: this, overlay: 'show' });
    if (!outcome.ok) return undefined;
    const units = asList(outcome.data).flatMap(({ unit }) => asList(unit));
    const requests = units.flatMap(({ pending_EOT_forms }) => asList(pending_EOT_forms));
    return requests.some(({ id, status }) => sameId(id, this.request.id) && status === answer);
  }

  private answerOnce = (answer: 'Accepted' | 'Rejected', send: () => Promise<Outcome<unknown>>): Promise<boolean> =>
    this.sendOnce({
      what: `answer extension ${this.request.id}: ${answer}`,
      entry: {},
      send,
      hasArrived: () => this.isAnswered(answer),
    });

  // --- Refusing ---

  private viewReject = () =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message: 'Reject this extension of time request?' })) this.setState({ blnReject: true });
    });

  private requestRejectRequest = (reason: string) =>
    this.oneAtATime(async () => {
      if (!reason.trim()) return this.alertDialog('Alert', 'Please do not leave the reason empty.', 'OK');
      const fields = { eot_form_id: this.request.id, reason };
      const send = () => this.call({ path: Global.EOTREJECTED, fields, os: false, rules, overlay: 'show' });
      if (!(await this.answerOnce('Rejected', send))) return;
      this.setState({ blnReject: false });
      await this.tell(getLanguage('ALERT'), 'Extension of time request has been rejected.', getLanguage('OK'));
      openInbox();
    });

  // --- Accepting ---

  private viewConfirmAccept = () =>
    this.oneAtATime(async () => {
      if (this.pad.current?.isEmpty) return this.alertDialog('Alert', 'Please do not leave the signature empty.', 'OK');
      if (await this.askYesNo({ message: 'Confirm to accept this extension of time request?' }))
        await this.requestAcceptRequest();
    });

  /** The field with the signature stays open under the overlay: after a failure it is still there. */
  private async requestAcceptRequest(): Promise<void> {
    const endOverlay = this.showOverlay();
    const signature = await this.pad.current?.read();
    endOverlay();
    if (!signature) return;
    const { id, reference_no } = this.request;
    const name = `${safeFileName(`EOT_requestform_${reference_no ?? ''}`)}.jpg`;
    const send = () =>
      this.call({
        path: Global.EOTACCEPTED,
        form: 'multipart',
        fields: { eot_form_id: id, owner_signature: picturePart(signature.uri, name) },
        os: false,
        information: false,
        rules,
        overlay: 'show',
      });
    const accepted = await this.answerOnce('Accepted', send);
    void removePhoto(signature.uri);
    if (!accepted) return;
    this.setState({ blnAccept: false });
    await this.tell(getLanguage('SUCCESS'), 'You have successfully accepted this extension of time request.', getLanguage('OK'));
    openInbox();
  }

  /** A tap beside the field doesn't take a signature away. */
  private closeEmpty = (): void => {
    if (this.pad.current?.isEmpty) this.closeAccept();
  };

  private closeAccept = (): void => {
    if (!this.state.bln_Loading) this.setState({ blnAccept: false });
  };

  override mayLeave = () => this.askYesNo({ message: 'Cancel this extension of time request session?' });

  protected override async onBack(): Promise<void> {
    if (await this.mayLeave()) this.open('HomeScreen', { refreshing: true });
  }

  private renderDialog() {
    if (this.state.blnReject)
      return (
        <ReasonCard
          title="Reject Request"
          text="Please give a reason for the extension of time rejection."
          onSubmit={(reason) => void this.requestRejectRequest(reason)}
          onClose={() => this.setState({ blnReject: false })}
        />
      );
    if (!this.state.blnAccept) return null;
    return (
      <ModalCard label="Confirm extension of time" scroll={false} onClose={this.closeEmpty} onBack={this.closeAccept}>
        <AppText centred>Please enter your signature to confirm extension of time.</AppText>
        <SignaturePad ref={this.pad} />
        <ButtonRow>
          <Button kind="secondary" title="Cancel" onPress={this.closeAccept} />
          <Button title="Submit" onPress={this.viewConfirmAccept} />
        </ButtonRow>
      </ModalCard>
    );
  }

  render() {
    const { reference_no, extend_start_date, extend_end_date, remark_type = '', remark_note, ...request } = this.request;
    const byPurchaser = String(request.is_purchaser_representative) === '0';
    return (
      <Page
        title="EOT Request Details"
        left="close"
        onLeft={this.back}
        scroll
        loading={this.state.bln_Loading}
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Reject" onPress={this.viewReject} />
            <Button title="Accept" onPress={() => this.setState({ blnAccept: true })} />
          </ButtonRow>
        }
        layers={this.renderDialog()}
      >
        <Card>
          <AppText kind="heading">{reference_no}</AppText>
          <AppText>
            To extend from{' '}
            <AppText style={styles.period}>
              {`${convertDate_Format(extend_start_date)} - ${convertDate_Format(extend_end_date)}.`}
            </AppText>
          </AppText>
        </Card>
        <Card>
          <Heading>Purchaser Details</Heading>
          <LabelValue
            label="Purchaser Name"
            value={byPurchaser ? request.purchaser_name : request.purchaser_representative_name}
          />
          <LabelValue
            label="Contact No."
            value={byPurchaser ? request.purchaser_contact : request.purchaser_representative_contact}
          />
          <LabelValue label="Unit No." value={Global.UNIT_NAME} />
        </Card>
        <Card>
          <Heading>Additional Details</Heading>
          <LabelValue label="Developer Representative" value={request.developer_representative_name} />
          <LabelValue label="Contractor Name" value={request.group_name} />
          <LabelValue label="Remarks" value={[causes[remark_type] ?? remark_type, remark_note].filter(Boolean).join('\n')} />
        </Card>
      </Page>
    );
  }
}

/** The home under it no longer counts the request that was answered. */
function openInbox(): void {
  openRoute('HomeScreen', { refreshing: true });
  openRoute('InboxScreen');
}

const styles = StyleSheet.create({
  period: { textDecorationLine: 'underline' },
});
