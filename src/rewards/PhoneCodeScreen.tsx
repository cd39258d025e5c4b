import { Global } from '@/core/Global';
import { CodeStep } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { Left } from '@/core/dialogs';
import { getLanguage } from '@/core/getLanguage';
import { smsCodes, type Verification } from './smsCodes';

export interface CodeState extends ScreenState {
  strOTPCode: string;
  /** When the last code was sent, or the screen opened. */
  sentAt: number;
}

/** What the screens share that confirm a phone number by a one-time code. */
export abstract class PhoneCodeScreen<Params extends object, State extends CodeState> extends Screen<Params, State> {
  protected abstract phone: string;
  protected abstract length: number;
  private verification?: Verification;

  /** The number belongs to the user. */
  protected abstract onConfirmed(result: void | 'sold out'): void | Promise<void>;
  protected abstract close(): void;

  protected askToLeave = async (message: string): Promise<void> => {
    if (await this.askYesNo({ message })) this.close();
  };

  protected onBack(): Promise<void> {
    return this.askToLeave('Cancel register?');
  }

  protected requestCode = async (): Promise<void> => {
    const hidden = Math.max(this.phone.length - 6, 0);
    const masked = this.phone.slice(0, 3) + '*'.repeat(hidden) + this.phone.slice(3 + hidden);
    try {
      const { service } = smsCodes;
      if (!service) throw new Error('No code can be sent to your phone at the moment.');
      this.verification = await this.underOverlay(() => service.requestMobileOTP(this.phone, `${masked}.`));
      this.setState({ sentAt: Date.now() } as State);
    } catch (error) {
      this.alertDialog(getLanguage('ALERT'), (error as Error).message);
    }
  };

  private clickResendButton = () => this.oneAtATime(() => (Global.INTERNET ? this.requestCode() : undefined));

  protected clickCheckOTPCode = () =>
    this.oneAtATime(async () => {
      const { verification } = this;
      if (!verification) return this.alertDialog(getLanguage('ALERT'), 'No code has been sent to your phone yet.');
      try {
        await this.onConfirmed(await this.underOverlay(() => verification.confirm(this.state.strOTPCode)));
      } catch (error) {
        if (error instanceof Left) throw error;
        await this.tell(getLanguage('ALERT'), (error as Error).message, getLanguage('OK'));
        await this.askToLeave('Cancel register?');
      }
    });

  protected get isComplete(): boolean {
    return this.state.strOTPCode.length === this.length;
  }

  protected renderCode(keyboard?: 'number-pad') {
    const { strOTPCode, sentAt } = this.state;
    return (
      <CodeStep
        kind="signIn"
        sentTo={this.phone}
        sentAt={sentAt}
        onResend={this.clickResendButton}
        length={this.length}
        code={strOTPCode}
        onChange={(code) => this.setState({ strOTPCode: code } as State)}
        onSubmit={this.clickCheckOTPCode}
        keyboard={keyboard}
      />
    );
  }
}
