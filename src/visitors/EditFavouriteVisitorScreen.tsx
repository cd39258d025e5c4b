import { Global } from '@/core/Global';
import { isMissing, sameWords } from '@/core/helpers/text';
import { AppText, Button, colours, Page, PlaceBar } from '@/kit';
import { findAgain, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import { checkBandwidth } from '@/core/server/connectivity';
import { getLanguage } from '@/core/getLanguage';
import { requestFavourites, unasked } from './visitorLists';
import type { FavouriteVisitorRecord } from './records';
import { typedVisitor, VisitorFields, visitorToSend, sendingVisitor, type TypedVisitor } from './VisitorFields';

interface Params {
  item: FavouriteVisitorRecord;
  refreshing: boolean;
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

interface State extends ScreenState, TypedVisitor {
  /** What is wrong with the name. */
  error?: string;
}

/** Changes a favourite visitor, or takes it from the list. */
export class EditFavouriteVisitorScreen extends Screen<Params, State> {
  static sameFor = ({ item }: Params) => item?.id;

  /** As it was when the form opened. */
  private arrData: FavouriteVisitorRecord = this.params.item ?? { id: '' };
  state: State = typedVisitor(this.arrData);

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private change = (change: Partial<TypedVisitor>): void =>
    this.setState((state) => ({
      ...state,
      ...change,
      error: undefined,
      // Of favourites the server has always got this spelling.
      strTransport: change.strTransport === 'Walk-In' ? 'Walk-in' : (change.strTransport ?? state.strTransport),
    }));

  private updateFavouriteVisitor = () =>
    this.oneAtATime(async () => {
      if (!isMissing(this.state.strName)) return this.requestUpdateNewVisitor();
      const error = 'Please do not leave the name empty.';
      await this.tell('Alert', error);
      this.setState({ error });
    });

  private async requestUpdateNewVisitor(): Promise<void> {
    const { id, display_name, nric, email, transport_remark } = this.arrData;
    const known = { display_name, nric, email, transport_remark };
    const visitor = { ...visitorToSend(this.state, known), is_favourite: 1 };
    const outcome = await this.call({
      ...sendingVisitor,
      path: Global.UPDATE_FAVOURITE_VISITOR,
      fields: { favourite_visitor_id: id, visitors: [visitor] },
    });
    if (!outcome.ok) return this.closeIfGone(outcome);
    await this.tell(getLanguage('SUCCESS'), 'Favorite visitor details updated successfully.', getLanguage('OK'));
    this.close({ changed: true });
  }

  private displayRemoveVisitorAlert = () =>
    this.oneAtATime(async () => {
      if (!(await this.askYesNo({ message: 'Confirm to remove this visitor?' }))) return;
      const outcome = await this.requestRemoval();
      if (outcome.ok) this.close({ removed: this.arrData.id });
      else this.closeIfGone(outcome);
    });

  private requestRemoval = () =>
    this.call({
      path: Global.DELETE_FAVOURITE_VISITOR,
      fields: { favourite_visitor_id: this.arrData.id },
      os: false,
      rules: { versions: 'never', userNotFound: 'alert' },
      overlay: 'show',
    });

  /** What the server refuses to change may have been removed on another phone. Nobody has to wait for that answer. */
  private closeIfGone(outcome: Outcome<unknown>): void {
    if (outcome.ok || outcome.why !== 'refused') return;
    void requestFavourites(this, unasked).then(({ records }) => {
      if (findAgain(({ id }) => sameId(id, this.arrData.id), records) === 'gone') this.close({ removed: this.arrData.id });
    });
  }

  override async mayLeave(): Promise<boolean> {
    const { bln_Loading: _, error: __, ...visitor } = this.state;
    return sameWords(visitor, typedVisitor(this.arrData)) || this.askYesNo({ message: 'Cancel edit favourite visitor?' });
  }

  protected override onBack(): void {
    this.close();
  }

  private close = (news: { changed?: true; removed?: Id | null } = {}): void =>
    this.open('FavouriteVisitorListScreen', { refreshing: true, ...news });

  render() {
    const { bln_Loading, error, ...visitor } = this.state;
    return (
      <Page
        title="Edit Favourite Visitor"
        left="close"
        onLeft={this.back}
        right={{ icon: 'delete', label: 'Remove visitor', onPress: this.displayRemoveVisitorAlert }}
        headerMore={<PlaceBar />}
        loading={bln_Loading}
        scroll
        footerYields="always"
        footer={<Button title="Update" onPress={this.updateFavouriteVisitor} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields * and select “Update” to change visitor details.
        </AppText>
        <VisitorFields visitor={visitor} error={error} onChange={this.change} />
      </Page>
    );
  }
}
