import React from 'react';
import { StyleSheet } from 'react-native';
import { Global } from '@/core/Global';
import { convertDate_Format } from '@/core/helpers/dates';
import { AppText, Button, ButtonRow, Card, Heading, LabelValue, ModalCard, Page, ReasonCard, SignaturePad } from '@/kit';
import { asList, sameId, type EotRequest, type ProjectEntry } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fateOf, type ServerCall } from '@/core/server/call';
import { policies, type Policy } from '@/core/server/policies';
import { picturePart } from '@/core/server/request';
import { storeRecord } from '@/core/storage/store';
import { factsOf } from '@/core/unit/chosen';
import { ownProjects } from '@/core/unit/ownUnits';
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
  static sameFor = ({ data }: Params) => data?.id;

  protected pageName = 'EOT Request Details';
  state: State = { blnReject: false, blnAccept: false };
  private unit = factsOf();
  private pad = React.createRef<SignaturePad>();

  private get request(): Partial<EotRequest> {
    return this.params.data ?? {};
  }

  /** The units come with their requests. */
  private among(projects: ProjectEntry[]): EotRequest | undefined {
    const units = projects.flatMap(({ unit }) => asList(unit));
    const requests = units.flatMap(({ pending_EOT_forms }) => asList(pending_EOT_forms));
    return requests.find(({ id }) => sameId(id, this.request.id));
  }

  /** The home counts what waits, and begins with what the phone keeps. */
  private noteAnswer(status: string): void {
    const projects = asList(ownProjects());
    const request = this.among(projects);
    if (!request) return;
    request.status = status;
    storeRecord('PROJECT_LIST', projects);
  }

  private async giveAnswer(answer: 'Accepted' | 'Rejected', call: Pick<ServerCall, 'path' | 'fields' | 'form' | 'information'>) {
    const outcome = await this.call({ ...call, os: false, rules, overlay: 'show' });
    if (fateOf(outcome) === 'refused') void this.lookForAnswer();
    if (!outcome.ok) return;
    this.noteAnswer(answer);
    this.setState({ blnReject: false, blnAccept: false });
    if (answer === 'Accepted')
      await this.tell(getLanguage('SUCCESS'), 'You have successfully accepted this extension of time request.');
    else await this.tell(getLanguage('ALERT'), 'Extension of time request has been rejected.');
    this.open('InboxScreen', undefined, 'HomeScreen');
  }

  /** A joint owner may have been quicker: what waits for no answer any more has no page. */
  private async lookForAnswer(): Promise<void> {
    const outcome = await fetchProjectList({ screen: this, policy: policies.background });
    if (!outcome.ok || !outcome.data) return;
    const { status = 'Answered' } = this.among(asList(outcome.data)) ?? {};
    if (status !== 'Pending') this.open('HomeScreen', { refreshing: true });
  }

  // --- Refusing ---

  private viewReject = () =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message: 'Reject this extension of time request?' })) this.setState({ blnReject: true });
    });

  private requestRejectRequest = (reason: string) =>
    this.oneAtATime(async () => {
      if (!reason.trim()) return this.alertDialog('Alert', 'Please do not leave the reason empty.', 'OK');
      await this.giveAnswer('Rejected', { path: Global.EOTREJECTED, fields: { eot_form_id: this.request.id, reason } });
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
    const signature = await this.underOverlay(async () => this.pad.current?.read());
    if (!signature) return;
    const { id, reference_no } = this.request;
    const name = `${safeFileName(`EOT_requestform_${reference_no ?? ''}`)}.jpg`;
    await this.giveAnswer('Accepted', {
      path: Global.EOTACCEPTED,
      form: 'multipart',
      fields: { eot_form_id: id, owner_signature: picturePart(signature.uri, name) },
      information: false,
    }).finally(() => removePhoto(signature.uri));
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
    if (await this.mayBeLeft()) this.open('HomeScreen', { refreshing: true });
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
          <LabelValue label="Unit No." value={this.unit.UNIT_NAME} />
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

const styles = StyleSheet.create({
  period: { textDecorationLine: 'underline' },
});
