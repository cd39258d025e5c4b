import React from 'react';
import { Global } from '@/core/Global';
import { isMissing } from '@/core/helpers/text';
import { AppText, Button, colours, Page, PlaceBar } from '@/kit';
import { asList, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { chosenUnit } from '@/core/unit/chosen';
import { getLanguage } from '@/core/getLanguage';
import { requestFavourites, sendingVisitor } from './requests';
import type { FavouriteVisitorRecord } from './records';
import { typedVisitor, VisitorFields, visitorToSend, type TypedVisitor } from './VisitorFields';

interface Params {
  item: FavouriteVisitorRecord;
  refreshing: boolean;
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

/** Changes a favourite visitor, or takes it from the list. */
export class EditFavouriteVisitorScreen extends Screen<Params, ScreenState & TypedVisitor> {
  /** As it was when the form opened. */
  private arrData = this.params.item ?? { id: '' };
  state = { bln_Loading: false, ...typedVisitor(this.arrData) };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private change = (change: Partial<TypedVisitor>): void =>
    this.setState((state) => ({
      ...state,
      ...change,
      // Of favourites the server has always got this spelling.
      strTransport: change.strTransport === 'Walk-In' ? 'Walk-in' : (change.strTransport ?? state.strTransport),
    }));

  private updateFavouriteVisitor = () =>
    this.oneAtATime(async () => {
      if (isMissing(this.state.strName)) return this.alertDialog('Alert', 'Please do not leave the name empty.');
      await this.requestUpdateNewVisitor();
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
    if (!outcome.ok) return;
    await this.tell(getLanguage('SUCCESS'), 'Favorite visitor details updated successfully.', getLanguage('OK'));
    this.onBack();
  }

  private displayRemoveVisitorAlert = () =>
    this.oneAtATime(async () => {
      if (!(await this.askYesNo({ message: 'Confirm to remove this visitor?' }))) return;
      const what = `remove favourite visitor ${this.arrData.id}`;
      if (await this.sendOnce({ what, entry: {}, send: this.requestRemoval, hasArrived: this.isRemoved })) this.onBack();
    });

  private requestRemoval = () =>
    this.call({
      path: Global.DELETE_FAVOURITE_VISITOR,
      fields: { favourite_visitor_id: this.arrData.id },
      os: false,
      rules: { versions: 'never', userNotFound: 'alert', empty: 'refusal' },
      overlay: 'show',
    });

  private isRemoved = async (): Promise<boolean | undefined> => {
    const outcome = await requestFavourites(this, 'show');
    return outcome.ok ? !asList(outcome.data?.visitors).some((each) => sameId(each?.id, this.arrData.id)) : undefined;
  };

  protected override onBack(): void {
    this.open('FavouriteVisitorListScreen', { refreshing: true, ...chosenUnit() });
  }

  render() {
    const { bln_Loading, ...visitor } = this.state;
    return (
      <Page
        title="Edit Favourite Visitor"
        left="close"
        onLeft={this.back}
        right={{ icon: 'delete', label: 'Remove visitor', onPress: this.displayRemoveVisitorAlert }}
        headerMore={<PlaceBar />}
        loading={bln_Loading}
        scroll
        footer={<Button title="Update" onPress={this.updateFavouriteVisitor} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields * and select “Update” to change visitor details.
        </AppText>
        <VisitorFields visitor={visitor} onChange={this.change} />
      </Page>
    );
  }
}
