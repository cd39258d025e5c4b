import { StyleSheet, View } from 'react-native';
import {
  AppText,
  Button,
  Card,
  colours,
  Field,
  FieldFrame,
  LabelValue,
  Page,
  PhotoSlots,
  Picture,
  radius,
  Select,
  space,
} from '@/kit';
import { keepInForm } from '@/core/keptForms';
import { expectFile } from '@/core/phone/comingFiles';
import { takePhoto } from '@/core/phone/takePhoto';
import type { ScreenState } from '@/core/Screen';
import type { FilePart } from '@/platform/http';
import { BankAccountRows } from './BankAccountRows';
import { PaymentScreen } from './PaymentScreen';
import { factsOf } from '@/core/unit/chosen';

interface State extends ScreenState {
  paymentMethod: string;
  strRemarks: string;
  /** The picture that proves the payment. */
  proof?: FilePart;
}

const methods = [
  { label: 'Cheque', value: 'cheque' },
  { label: 'Bank Transfer', value: 'bank_transfer' },
  { label: 'eWallet', value: 'ewallet' },
];

/** Reports a payment that was made outside the app, with a picture as its proof. */
export class ManualPaymentScreen extends PaymentScreen<State> {
  state: State = { paymentMethod: '', strRemarks: '' };
  /** The unit need not be the chosen one. */
  private readonly place = factsOf(this.params.drawing_plan_id, this.params.project_id);

  /** Phones close the app while its camera is open. */
  protected override keptAs = `proof for ${PaymentScreen.sameFor(this.params)}`;
  protected override toKeep() {
    const { paymentMethod, strRemarks, proof } = this.state;
    return paymentMethod || strRemarks || proof ? { paymentMethod, strRemarks, proof } : undefined;
  }

  protected override onMount(): void {
    void this.enteredBefore<State>().then((entered) => entered && this.change(entered));
  }

  /** A tapped message asks; the way back leaves at once. */
  override async mayLeave(): Promise<boolean> {
    return !this.toKeep() || this.askYesNo({ message: 'Cancel manual payment?' });
  }

  private pickMethod = async (): Promise<void> => {
    const chosen = await this.pickFrom('Payment Type', '- Select Method -', methods, this.state.paymentMethod);
    if (chosen !== undefined) this.change({ paymentMethod: chosen });
  };

  private updateImage = (proof?: FilePart): void => {
    this.hasChanged('proof');
    this.change({ proof });
  };

  private change(entry: Partial<State>): void {
    this.setState(entry as State, () => this.isComplete && this.lookEarly());
  }

  private get isComplete(): boolean {
    return !!(this.state.proof && this.state.paymentMethod);
  }

  private replace = async (): Promise<void> => {
    const isNews = this.asks('proof');
    const photo = await takePhoto({ taker: this.keptAs });
    if (photo && isNews()) this.updateImage(await keepInForm(photo));
  };

  private requestPayment = () =>
    this.oneAtATime(async () => {
      const { paymentMethod, proof, strRemarks } = this.state;
      const more = { attachment: [proof], remarks: strRemarks.trim() ? strRemarks : undefined };
      if (!(await this.makePayment(paymentMethod, more, 'multipart'))) return;
      this.forgetEntered();
      await this.tell(
        'Success',
        'Your proof of payment has been successfully submitted. Kindly wait while we verify your submission.',
        'OK',
      );
      this.openBills();
    });

  private renderProof() {
    const { proof } = this.state;
    if (!proof)
      return <PhotoSlots taker={this.keptAs} photos={[]} most={1} onAdd={this.updateImage} onRemove={() => this.updateImage()} />;
    return (
      <View style={styles.proof}>
        <Picture label="Proof of payment" source={proof.uri} placeholder="picture" style={styles.picture} />
        <View style={styles.file}>
          <AppText kind="small" numberOfLines={2}>
            {proof.name}
          </AppText>
          <View style={styles.actions}>
            <Button kind="plain" title="Replace" onPress={() => expectFile(this.replace())} />
            <Button kind="plain" title="Remove" onPress={() => this.updateImage()} />
          </View>
        </View>
      </View>
    );
  }

  render() {
    const { total_amount, count, project } = this.payment;
    const { paymentMethod, strRemarks, bln_Loading } = this.state;
    const { PROJECT_NAME, UNIT_NAME } = this.place;
    return (
      <Page
        title="Manual Payment"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={<Button title="Submit" disabled={!this.isComplete} onPress={this.requestPayment} />}
      >
        <AppText colour={colours.inkSoft}>Please complete all the compulsory fields and select “Submit”.</AppText>
        <Card>
          <LabelValue label="From" value={[PROJECT_NAME, UNIT_NAME].filter(Boolean).join(',\n')} />
          <LabelValue label="To" value={project.join(', ') || PROJECT_NAME} />
          <BankAccountRows config={this.params.config} />
          <LabelValue label="Total Amount" value={`RM ${total_amount}`} />
          <LabelValue label="Paying For" value={`${count} invoice(s)`} />
        </Card>
        <Select
          label="Payment Type"
          required
          placeholder="- Select Method -"
          text={methods.find(({ value }) => value === paymentMethod)?.label}
          onPress={this.pickMethod}
        />
        <Field
          label="Remark(s)"
          multiline
          placeholder="Fill in your remark(s) in English or Bahasa Malaysia"
          value={strRemarks}
          onChangeText={(text) => this.change({ strRemarks: text })}
        />
        <FieldFrame label="Attachment" required>
          {this.renderProof()}
        </FieldFrame>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  proof: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colours.card,
  },
  picture: { width: 88, height: 88, borderRadius: radius.s },
  file: { flex: 1, gap: space.s },
  actions: { flexDirection: 'row', gap: space.s },
});
