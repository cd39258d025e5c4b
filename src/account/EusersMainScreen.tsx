import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { groupBy } from '@/core/helpers/groups';
import {
  AppText,
  brandColours,
  Button,
  Card,
  colours,
  Icon,
  Page,
  radius,
  RecordList,
  space,
  tellsList,
  Touchable,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import { sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { policies } from '@/core/server/policies';
import { requestEusers, type EUserRecord } from './requestEusers';

/** What other screens hand over; the list always shows the chosen unit. */
interface Params {
  /** A user as they were changed, and who was removed: the list shows it before it is loaded again. */
  changed: EUserRecord;
  removed: Id;
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

interface State extends ScreenState {
  arrayEusers?: Loaded<EUserRecord>;
  /** The unit has as many users as it may. */
  bln_blockAdd: boolean;
}

/** The users under their roles, in the order of the roles' names. */
const filterCase = (users: EUserRecord[]) =>
  groupBy(users, ({ role_name }) => role_name ?? '')
    .sort((a, b) => (a.title < b.title ? -1 : 1))
    .map(({ title, data }) => ({ title: `${title}  ·  ${data.length} User(s)`, data }));

/** Who lives in the chosen unit and may use the app: its tenants and residents. */
export class EusersMainScreen extends Screen<Params, State> {
  protected pageName = 'eUsers';
  state: State = { bln_blockAdd: false };
  /** Whose users show. */
  private unit_id = Global.UNIT_ID;

  protected onFocus(): void {
    if (!sameId(this.unit_id, Global.UNIT_ID)) this.changeUnit();
    const changed = this.takeParam('changed');
    const removed = this.takeParam('removed');
    this.setState(({ arrayEusers }) => {
      if (!Array.isArray(arrayEusers)) return null;
      const users = arrayEusers.filter(({ user_id }) => !removed || !sameId(user_id, removed));
      return {
        arrayEusers: unlessEmpty(users.map((user) => (changed && sameId(user.user_id, changed.user_id) ? changed : user))),
      };
    });
    // Answers from before are about another unit, or don't know who was added since.
    this.hasChanged('users');
    this.hasChanged('limit');
    void this.load('while reading');
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  /** Another one was chosen while this screen lay behind. */
  private changeUnit(): void {
    this.unit_id = Global.UNIT_ID;
    this.setState({ arrayEusers: undefined, bln_blockAdd: false });
  }

  private load = (overlay?: 'while reading') => Promise.all([this.requestListEusers(overlay), this.requestLimitEusers()]);

  private async requestListEusers(overlay?: 'while reading'): Promise<void> {
    const isNews = this.asks('users');
    // A list that the server refuses shows as empty.
    const { outcome, users = [] } = await requestEusers(this, this.unit_id, overlay);
    if (!tellsList(outcome)) this.setState(({ arrayEusers = 'failed' }) => ({ arrayEusers }));
    else if (isNews()) this.setState({ arrayEusers: users });
  }

  private async requestLimitEusers(): Promise<void> {
    const isNews = this.asks('limit');
    const outcome = await this.call({
      path: Global.EUSERLIMIT,
      fields: { drawing_plan_id: this.unit_id },
      os: false,
      policy: policies.sessionData,
      rules: { offline: 'silent', versions: 'never', userNotFound: 'message', network: 'log' },
    });
    if ((outcome.ok || outcome.why === 'refused') && isNews()) this.setState({ bln_blockAdd: !outcome.ok });
  }

  private clickAddEusers = async (): Promise<void> => {
    const choice = await this.chooseFrom('Select user type to add.', ['Resident', 'Tenant', 'Cancel'], 2);
    if (choice < 2) this.open('CheckIdScreen', { type: choice ? 'Tenant' : 'Resident', unit_id: this.unit_id });
  };

  render() {
    const { arrayEusers, bln_blockAdd, bln_Loading } = this.state;
    return (
      <Page
        title="eUsers"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        footer={<Button icon="add" title="Add User" disabled={bln_blockAdd} onPress={this.clickAddEusers} />}
      >
        <RecordList
          records={arrayEusers}
          keyOf={({ user_id = '' }) => user_id}
          groupsOf={filterCase}
          folding
          renderItem={(item) => (
            <UserRow user={item} onPress={() => this.open('EditUserDetailsScreen', { item, unit_id: this.unit_id })} />
          )}
          empty={'There is no eUser\nat this moment.'}
          emptyIcon="users"
          closing="never"
          onRefresh={() => this.load()}
        />
      </Page>
    );
  }
}

function UserRow({ user: { name, status }, onPress }: { user: EUserRecord; onPress: () => void }) {
  const enabled = status === 'Active';
  const { accent, accentSoft } = brandColours();
  return (
    <Touchable hasText onPress={onPress}>
      <Card style={styles.row}>
        <View style={[styles.disc, { backgroundColor: enabled ? accentSoft : colours.line }]}>
          <Icon name="user" colour={enabled ? accent : colours.inkFaint} />
        </View>
        <View style={styles.texts}>
          <AppText bold>{name}</AppText>
          <AppText kind="small" colour={enabled ? colours.success : colours.dangerText}>
            {enabled ? 'Enabled' : 'Disabled'}
          </AppText>
        </View>
        <Icon name="right" size={18} colour={colours.inkFaint} />
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  disc: { width: 44, height: 44, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
});
