import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { AppText, Button, colours, Field, Heading, Icon, Page, space } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { callServer } from '@/core/server/call';
import { tellRefusal } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import type { EUserCheckRecord, UserType } from './requestEusers';

interface Params {
  type: UserType;
  unit_id: Id;
}

interface State extends ScreenState {
  strIC: string;
}

/** Asks who is to be added, and whether the server knows them already. */
export class CheckIdScreen extends Screen<Params, State> {
  protected pageName = 'EUSERCHECKID';
  state: State = { strIC: '' };

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'CHECKID';
  }

  private get strType(): UserType {
    return this.params.type ?? 'Resident';
  }

  readonly partOf = 'new user';
  mayLeave = () => this.askYesNo({ message: `Cancel add ${this.strType}` });

  private get mayGoOn(): boolean {
    const { strIC } = this.state;
    return !strIC.includes(' ') && trimText(strIC).length >= 8;
  }

  private requestCheckId = () =>
    this.oneAtATime(async () => {
      if (!this.mayGoOn) return;
      const ic = this.state.strIC;
      const outcome = await this.readFirst((press) =>
        callServer<EUserCheckRecord>({
          path: Global.EUSERCHECK,
          fields: { id_no: ic },
          os: false,
          policy: policies.sessionData,
          rules: { versions: 'never', userNotFound: 'message', refusal: 'silent' },
          screen: press,
        }),
      );
      const isRefused = !outcome.ok && outcome.why === 'refused';
      const isNew = isRefused && outcome.reply?.AppData?.status === 'failed';
      if (!outcome.ok && !isNew) return isRefused ? tellRefusal(this, outcome.message) : undefined;
      const params = { type: this.strType, ic, unit_id: this.params.unit_id, item: (outcome.ok && outcome.data) || undefined };
      this.open(this.strType === 'Tenant' ? 'AddTenantDetailsScreen' : 'AddResidentDetailsScreen', params);
      this.setState({ strIC: '' });
    });

  render() {
    const { strIC, bln_Loading } = this.state;
    const spaced = strIC.includes(' ');
    return (
      <Page
        title={`Add New ${this.strType}`}
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={<Button title="Next" disabled={!this.mayGoOn} onPress={this.requestCheckId} />}
      >
        <Heading>Enter NRIC or Passport Number</Heading>
        <AppText colour={colours.inkSoft}>Please enter required details to continue.</AppText>
        <Field
          accessibilityLabel="NRIC or Passport Number"
          placeholder="e.g. 900101145678 / A00000000"
          value={strIC}
          onChangeText={(text) => this.setState({ strIC: text })}
          autoCapitalize="characters"
          autoCorrect={false}
          onEnter={this.requestCheckId}
        />
        <View style={styles.hint}>
          <Icon name="success" size={18} colour={spaced ? '#707070' : '#16863F'} />
          <AppText kind="small" colour={spaced ? '#707070' : '#16863F'}>
            No spacing in-between
          </AppText>
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({ hint: { flexDirection: 'row', alignItems: 'center', gap: space.s } });
