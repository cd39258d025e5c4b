import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  HtmlText,
  Icon,
  LiveRegion,
  ModalCard,
  Page,
  radius,
  space,
  Touchable,
  type,
} from '@/kit';
import { callPhone } from '@/core/phone/phone';
import { makeWay } from '@/core/server/request';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf, type UnitFacts } from '@/core/unit/chosen';
import { getLanguage } from '@/core/getLanguage';

interface Params {
  /** The unit that needs help; the chosen one when not given. */
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

/** Any text may be missing. */
interface MedicalSosConfiguration {
  pop_title?: string;
  /** HTML */
  pop_description?: string;
  /** HTML */
  disclamer?: string;
  hotline?: string;
}

/** How long whoever needs help waits for the number, in milliseconds. The line may never answer. */
const patience = 5000;

interface State extends ScreenState {
  configuration: MedicalSosConfiguration;
  /** The terms lie over the page. */
  blnShowMedicalSosModal: boolean;
  /** The button was pressed before the number was there. */
  waiting: boolean;
}

/** One press dials the emergency hotline of the project. */
export class MedicalCallScreen extends Screen<Params, State> {
  protected pageName = 'MEDICAL SOS';
  state: State = { configuration: {}, blnShowMedicalSosModal: false, waiting: false };
  private strMedicalSosHotline = '';
  /** The request for the number that is under way. */
  private asking?: Promise<void>;

  private get unit(): UnitFacts {
    return factsOf(this.params.unit_id, this.params.project_id);
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'MEDICALSOS';
    void this.load();
  }

  protected onConnection(online: boolean): void {
    if (online && !Object.keys(this.state.configuration).length) void this.load();
  }

  private async load(): Promise<void> {
    await this.askForHotline();
    this.setState(({ configuration }) => ({ blnShowMedicalSosModal: !!configuration.pop_description }));
  }

  private askForHotline(): Promise<void> {
    this.asking ??= this.requestMedicalSosConfiguration().finally(() => (this.asking = undefined));
    return this.asking;
  }

  private async requestMedicalSosConfiguration(): Promise<void> {
    const outcome = await this.call<{ medical_configuration?: MedicalSosConfiguration }>({
      path: Global.GET_CONFIG_MEDICAL_SOS,
      fields: { project_id: this.unit.PROJECT_ID },
      rules: { userNotFound: 'alert' },
      report: { os: Global.OS, drawing_plan_id: this.unit.UNIT_ID },
    });
    const configuration = outcome.ok ? outcome.data?.medical_configuration : undefined;
    if (!configuration) return;
    this.strMedicalSosHotline = configuration.hotline ?? '';
    this.setState({ configuration });
  }

  /** The server is told of each press. Nothing waits for that. */
  private requestMedicalSosLog(): void {
    const drawing_plan_id = this.unit.UNIT_ID;
    void this.call({
      path: Global.LOG_MEDICAL_SOS,
      fields: { drawing_plan_id },
      os: false,
      information: false,
      rules: { userNotFound: 'alert' },
      report: { os: Global.OS, drawing_plan_id },
    });
  }

  private handleMedicalCallPress = () =>
    this.oneAtATime(async () => {
      this.requestMedicalSosLog();
      if (!this.strMedicalSosHotline) {
        makeWay(Global.GET_CONFIG_MEDICAL_SOS);
        this.setState({ waiting: true });
        await Promise.race([this.askForHotline(), new Promise<void>((resolve) => this.after(patience, resolve))]);
        this.setState({ waiting: false });
      }
      // Whoever has left the page calls nobody any more.
      if (this.gone) return;
      if (this.strMedicalSosHotline) callPhone(this.strMedicalSosHotline);
      else this.alertDialog('Alert', 'Hotline number is not available.', 'OK');
    });

  private closeTerms = (): void => this.setState({ blnShowMedicalSosModal: false });

  private renderMedicalSosModal() {
    const { configuration, blnShowMedicalSosModal } = this.state;
    if (!blnShowMedicalSosModal) return null;
    const title = configuration.pop_title || 'Terms & Conditions';
    return (
      <ModalCard label={title} scroll={false} onBack={this.closeTerms}>
        <View style={styles.warning}>
          <Icon name="warning" size={36} colour={colours.warning} />
        </View>
        <AppText kind="heading" centred>
          {title}
        </AppText>
        <ScrollView style={styles.terms}>
          <HtmlText html={configuration.pop_description} selectable />
        </ScrollView>
        <ButtonRow>
          <Button kind="secondary" title="Cancel" onPress={this.back} />
          <Button title="OK" onPress={this.closeTerms} />
        </ButtonRow>
      </ModalCard>
    );
  }

  private renderMedicalSosDisclaimer() {
    const { disclamer } = this.state.configuration;
    return (
      <View style={styles.disclaimer}>
        <Icon name="warning" size={20} colour={colours.warning} />
        <View style={styles.fill}>
          {disclamer ? (
            <HtmlText html={disclamer} selectable />
          ) : (
            <>
              <AppText>
                - Please use the call button for <AppText bold>emergency use</AppText> only
              </AppText>
              <AppText>- Use of this service will incur charges.</AppText>
              <AppText colour={colours.dangerText}>- Terms & conditions apply.</AppText>
            </>
          )}
        </View>
      </View>
    );
  }

  render() {
    const { waiting } = this.state;
    const text = isLumo() ? 'Press Button To Call\nEmergency Medical Team' : 'Press Button To Call Our Emergency Medical Team';
    return (
      <Page title="Medical SOS" left="close" onLeft={this.back} scroll style={styles.page} layers={this.renderMedicalSosModal()}>
        <View style={styles.call}>
          <Touchable
            label="Call the emergency medical team"
            onPress={() => void this.handleMedicalCallPress()}
            style={[styles.button, { backgroundColor: isLumo() ? '#E5262B' : '#F04E23' }]}
          >
            {waiting ? (
              <ActivityIndicator size="large" color={colours.white} />
            ) : isLumo() ? (
              <AppText snug style={styles.sos}>
                SOS
              </AppText>
            ) : (
              <Icon name="phone" size={88} colour={colours.white} />
            )}
          </Touchable>
          <LiveRegion style={styles.text}>
            <AppText kind="heading" centred>
              {waiting ? getLanguage('PLEASE_WAIT') : text}
            </AppText>
          </LiveRegion>
        </View>
        {this.renderMedicalSosDisclaimer()}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.card },
  call: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl, paddingVertical: space.l },
  button: {
    width: 208,
    height: 208,
    borderRadius: radius.round,
    borderWidth: 12,
    borderColor: '#FBD5CF',
    alignItems: 'center',
    justifyContent: 'center',
  },
  // Room for two lines: the button stays under the thumb when the text changes.
  text: { minHeight: 2 * type.heading.lineHeight },
  sos: { fontSize: 56, lineHeight: 68, fontWeight: '700', color: colours.white },
  disclaimer: {
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colours.warningSoft,
  },
  fill: { flex: 1 },
  warning: { alignSelf: 'center', padding: space.m, borderRadius: radius.round, backgroundColor: colours.warningSoft },
  terms: { flexGrow: 0, maxHeight: 240 },
});
