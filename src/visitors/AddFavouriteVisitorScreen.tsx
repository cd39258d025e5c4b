import { Global } from '@/core/Global';
import { isMissing } from '@/core/helpers/text';
import { AppText, Button, colours, Page, PlaceBar } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { typedVisitor, VisitorFields, visitorToSend, sendingVisitor, type TypedVisitor } from './VisitorFields';

/** Keeps a new visitor among the favourites. */
export class AddFavouriteVisitorScreen extends Screen<object, ScreenState & TypedVisitor> {
  state = { bln_Loading: false, ...typedVisitor({}) };

  private addFavVisitor = () =>
    this.oneAtATime(async () => {
      if (isMissing(this.state.strName)) return this.alertDialog('Alert', 'Please do not leave the name empty.');
      await this.requestAddFavVisitor();
    });

  private async requestAddFavVisitor(): Promise<void> {
    const visitor = { ...visitorToSend(this.state, { display_name: this.state.strName }), is_favourite: 1 };
    const send = () => this.call({ ...sendingVisitor, path: Global.ADD_FAVOURITE_VISITOR, fields: { visitors: [visitor] } });
    if (await this.sendEntry({ entry: visitor, send }))
      this.open('FavouriteVisitorListScreen', { refreshing: true, changed: true });
  }

  override async mayLeave(): Promise<boolean> {
    const { strName, strPhone, strPlateNo } = this.state;
    return (!strName && !strPhone && !strPlateNo) || this.askYesNo({ message: 'Cancel add favourite visitor?' });
  }

  protected override onBack(): void {
    this.open('FavouriteVisitorListScreen');
  }

  render() {
    const { bln_Loading, ...visitor } = this.state;
    return (
      <Page
        title="Add Favourite Visitor"
        left="close"
        onLeft={this.back}
        headerMore={<PlaceBar />}
        loading={bln_Loading}
        scroll
        footerYields="always"
        footer={<Button title="Save" disabled={isMissing(visitor.strName)} onPress={this.addFavVisitor} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields and select “Save” to add favourite visitor.
        </AppText>
        <VisitorFields visitor={visitor} onChange={(change) => this.setState((state) => ({ ...state, ...change }))} />
      </Page>
    );
  }
}
