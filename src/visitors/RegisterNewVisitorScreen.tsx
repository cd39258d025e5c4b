import { AppText, Button, colours, Heading, Page, PlaceBar, SwitchRow } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { ArrivalFields, type ExpectedArrival } from './ArrivalFields';
import { registerVisit, storedVisitors, refreshProjects, type UnitParams } from './registerVisit';
import { typedVisitor, VisitorFields, visitorToSend, type TypedVisitor } from './VisitorFields';

interface State extends ScreenState, TypedVisitor, ExpectedArrival {
  /** The visitor is kept among the favourites, too. */
  bln_Favourite: boolean;
}

/** Registers the visit of somebody who is typed in. */
export class RegisterNewVisitorScreen extends Screen<UnitParams, State> {
  static sameFor = ({ unit_id }: UnitParams) => unit_id;

  protected pageName: [string, string] = ['Register New Visitor', 'New Visitor'];
  state: State = { ...typedVisitor({}), strRemarks: '', bln_Favourite: false };

  protected onFocus(): void {
    void refreshProjects(this);
  }

  private change = (change: Partial<State>): void => this.setState((state) => ({ ...state, ...change }));

  private clickRegisterVisitor = () =>
    this.oneAtATime(async () => {
      const { strName, strRemarks, bln_Favourite, day } = this.state;
      if (!strName || !day) return;
      const visitor = { ...visitorToSend(this.state), is_favourite: Number(bln_Favourite) };
      const visitors = [...storedVisitors(this.params.unit_id ?? ''), visitor];
      await registerVisit(this, { ...this.params, remarks: strRemarks, day, visitors });
    });

  override async mayLeave(): Promise<boolean> {
    const { strName, strPhone, strPlateNo, strRemarks, day } = this.state;
    const isEmpty = !strName && !strPhone && !strPlateNo && !strRemarks && !day;
    return isEmpty || this.askYesNo({ message: 'Cancel visitor registration?' });
  }

  protected override onBack(): void {
    this.open('VisitorManagementScreen', { refreshing: true });
  }

  render() {
    const { bln_Loading, bln_Favourite, ...entered } = this.state;
    const { project_name, unit_name } = this.params;
    return (
      <Page
        title="Register New Visitor"
        left="back"
        onLeft={this.back}
        headerMore={<PlaceBar texts={[project_name, unit_name]} />}
        loading={bln_Loading}
        scroll
        footerYields
        footer={<Button title="Submit" disabled={!entered.strName || !entered.day} onPress={this.clickRegisterVisitor} />}
      >
        <AppText colour={colours.inkSoft}>Please complete all the compulsory fields* and select “Submit” to add visitor.</AppText>
        <SwitchRow label="Add to favourite visitor?" on={bln_Favourite} onChange={(on) => this.change({ bln_Favourite: on })} />
        <Heading>Visitor Details</Heading>
        <VisitorFields
          visitor={entered}
          onChange={({ strPlateNo = entered.strPlateNo, ...change }) =>
            this.change({ ...change, strPlateNo: strPlateNo.toUpperCase() })
          }
        />
        <ArrivalFields remarksLabel="Remark(s)" arrival={entered} onChange={this.change} />
      </Page>
    );
  }
}
