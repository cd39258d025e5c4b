import { untilLeft } from '@/core/dialogs';
import { setLogEvent } from '@/core/phone/usageReports';
import { noInternet } from '@/core/server/failures';
import { Global } from '@/core/Global';
import { colours, EmptyState, NotLoaded, Page, PlaceBar, type Point } from '@/kit';
import { showToast } from '@/kit/dialogs/Toast';
import { getScreenHeight, getScreenWidth, isIphoneX, isTablet } from '@/core/phone/phone';
import {
  asList,
  sameId,
  type CommonAreaPlan,
  type CommonAreaPlans,
  type Id,
  type IssueRecord,
  type PlanLocation,
  type UnitPlan,
} from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf } from '@/core/unit/chosen';
import { fetchData, keptData } from '@/core/unit/data';
import { unitOfIssue } from './unitOfIssue';
import { cachedPicture, cachePicture } from '@/platform/pictureCache';
import { getLanguage } from '@/core/getLanguage';
import { isSetUp, keptPlan, planById, startingPlan } from './commonAreaPlans';
import { giveUp, type EnteredIssue } from '@/outbox/draftStore';
import type { IssueFormParams } from './AddIssueScreen';
import { leaveLodging } from './openIssueList';
import { askAhead, requestSettings_ByLocation, type Place } from './locationCategories';
import {
  fitPlan,
  locationAt,
  locationHolds,
  shapeOf,
  getMarkerXY,
  planAreaHeight,
  roomsOf,
  type Pin,
  type PlanFit,
  type Room,
} from './planGeometry';
import { PlanPanel } from './PlanPanel';
import { PlanToCome } from './PlanToCome';
import { PlanTutorial } from './PlanTutorial';
import { PlanView } from './PlanView';

interface Params {
  type: 'internal' | 'commonarea';
  /** The unit, or the plan of the issue that is edited. */
  unit_id: Id;
  unit_name: string;
  action: 'edit_issue';
  location_id: Id;
  location_name: string;
  /** The pin of the issue that is edited. */
  issue_content: Pin & { id?: Id; join_id?: Id; issue_id?: Id };
  issue_full_data: IssueRecord;
  backPage: string;
}

interface State extends ScreenState {
  /** The plan couldn't be loaded. */
  isMissing?: boolean;
  /** The plan that is shown, and how it lies on the screen; a plan without a size has no fit. */
  objUnitPlan?: UnitPlan;
  fit?: PlanFit;
  selected?: PlanLocation;
  pin?: Pin;
  /** The location was picked by a tap. */
  bln_AddIssue: boolean;
  /** The way from the first common-area plan to the one that is shown. */
  arrayBack: Pick<CommonAreaPlan, 'id' | 'name'>[];
  blnTutorial: boolean;
  intTutorialPage: number;
}

const notConfigured = 'This location has not been configured yet.\nKindly inform the admin.';
const nothingSelected = { selected: undefined, pin: undefined, bln_AddIssue: false };

/** Keeps the plan's picture beside the plan, for the time without a connection. */
async function keepPicture(image: string): Promise<void> {
  try {
    if (!(await cachedPicture(image))) await cachePicture(image);
  } catch {
    // The next visit tries again.
  }
}

/** Here the owner shows where a defect is: a tap picks a room and places a pin, further taps move it. */
export class PlanScreen extends Screen<Params, State> {
  /** A new issue of a unit or of its common areas, or the issue that is edited. */
  static sameFor = ({ type, unit_id, action, issue_content }: Partial<Params>) =>
    type && [type, unit_id, action, issue_content?.issue_id].join(' ');

  state: State = { ...nothingSelected, arrayBack: [], blnTutorial: false, intTutorialPage: 1 };

  /** The parameters that the present plan was opened with. */
  private opening: Partial<Params> = {};
  /** The unit with the issue. */
  private unit = factsOf();
  /** How many plans were shown here. */
  private plans = 0;
  private arrayCommon: CommonAreaPlans = {};
  /** What was asked ahead of "Next" for the selected location. */
  private ahead?: { location: PlanLocation; settings: Promise<boolean> };
  /** What the form held when the owner came back for another location. */
  private entered?: EnteredIssue;

  protected onFocus(): void {
    // Whoever comes back from the form finds the plan as it was left; whoever opens it again begins anew.
    if (this.params !== this.opening) void this.openPlan();
    if (Global.FIRSTTIME) {
      Global.FIRSTTIME = false;
      this.showTutorial(1);
    }
  }

  private get isCommonArea(): boolean {
    return this.opening.type === 'commonarea';
  }

  private get isEditing(): boolean {
    return this.opening.action === 'edit_issue';
  }

  private async openPlan(): Promise<void> {
    this.opening = this.params;
    const { unit_id, issue_full_data } = this.opening;
    this.unit = issue_full_data ? unitOfIssue(issue_full_data) : factsOf(unit_id);
    this.entered = undefined;
    setLogEvent('PlanViewer', this.opening.type);
    this.setState({ ...nothingSelected, isMissing: false, objUnitPlan: undefined, fit: undefined, arrayBack: [] });
    await this.loadPlan();
  }

  private loadPlan = async (): Promise<void> => {
    const { opening } = this;
    await (this.isCommonArea ? this.openCommonAreas() : this.openUnitPlan());
    if (opening === this.opening) this.setState(({ objUnitPlan }) => ({ isMissing: !objUnitPlan }));
  };

  /** The plan that the phone keeps is there at once; a newer one takes its place. */
  private async openUnitPlan(): Promise<void> {
    const { opening } = this;
    const unit = opening.unit_id ?? '';
    const kept = keptData('plan', unit);
    if (kept) this.processData(kept);
    if (kept && !Global.INTERNET) return;
    const rules = { versions: 'always', network: kept ? 'log' : 'speed' } as const;
    const outcome = await fetchData('plan', unit, { screen: this, rules, overlay: kept ? undefined : 'while reading' });
    if (!outcome.ok || opening !== this.opening) return;
    if (!kept) this.processData(outcome.data ?? {});
    else if (outcome.data) this.renewPlan(outcome.data);
  }

  /** With the same size and rooms it only has a new picture, and the pin stays. Otherwise it is drawn anew. */
  private renewPlan(plan: UnitPlan): void {
    const { objUnitPlan, bln_AddIssue } = this.state;
    if (!objUnitPlan || shapeOf(plan) !== shapeOf(objUnitPlan)) {
      if (bln_AddIssue) showToast('The plan has changed.\nPlease place the pin again.');
      this.processData(plan);
    } else if (plan.image !== objUnitPlan.image) {
      this.setState({ objUnitPlan: { ...objUnitPlan, image: plan.image } });
      if (plan.image) void keepPicture(plan.image);
    }
  }

  private async openCommonAreas(): Promise<void> {
    const plans = keptData('commonAreas', this.unit.PROJECT_ID);
    if (plans && (isSetUp(plans) || !Global.INTERNET)) this.showCommonAreas(plans);
    else await this.requestGetCommonArea();
  }

  private async requestGetCommonArea(): Promise<void> {
    if (!Global.TOKEN) return noInternet(this);
    const outcome = await fetchData('commonAreas', this.unit.PROJECT_ID, {
      screen: this,
      rules: { versions: 'always' },
      overlay: 'while reading',
    });
    if (outcome.ok) this.showCommonAreas(outcome.data ?? {});
  }

  private showCommonAreas(plans: CommonAreaPlans): void {
    this.arrayCommon = plans;
    const plan = this.isEditing ? planById(plans, this.opening.unit_id) : startingPlan(plans);
    if (!isSetUp(plans) || (!plan && !this.isEditing)) return void this.noSetupCommonAreas();
    this.setState({ arrayBack: plan ? [plan] : [] });
    this.processData(plan ?? {});
  }

  private async noSetupCommonAreas(): Promise<void> {
    await this.tell('Alert', notConfigured);
    this.goBack();
  }

  /** Shows a plan; the selection on the one before it is gone. */
  private processData({ location, ...picture }: UnitPlan): void {
    const plan = { ...picture, location: asList(location) };
    if (plan.image && Global.INTERNET) void keepPicture(plan.image);
    this.plans++;
    const area = planAreaHeight(getScreenHeight(), isTablet(), isIphoneX());
    const { location_id, issue_content } = this.opening;
    const selected = this.isEditing ? plan.location.find(({ id }) => sameId(id, location_id)) : undefined;
    if (selected) this.askAhead(selected);
    const fit = fitPlan(plan, { width: getScreenWidth(), height: this.isCommonArea ? undefined : area });
    // A unit's plan without a room to tap leads nowhere.
    const leadsOn = this.isCommonArea || selected || (fit && roomsOf(fit, plan.location).length);
    this.setState({
      ...nothingSelected,
      objUnitPlan: plan,
      fit: leadsOn ? fit : undefined,
      selected,
      pin: selected && issue_content,
    });
  }

  private nextDrillDown = (link: Id): void => {
    const plan = planById(this.arrayCommon, link) ?? { id: link, name: '' };
    this.setState(({ arrayBack }) => ({ arrayBack: [...arrayBack, plan] }));
    this.processData(plan);
  };

  private backDrillDown(): void {
    const arrayBack = this.state.arrayBack.slice(0, -1);
    this.setState({ arrayBack });
    this.processData(planById(this.arrayCommon, arrayBack.at(-1)?.id) ?? {});
  }

  /** A tap picks a location with its pin, or moves the pin within the one that is picked. */
  private onTouchEvent = (tap: Point, room?: PlanLocation): void => {
    const { objUnitPlan, fit, selected, bln_AddIssue } = this.state;
    if (!fit) return;
    if (selected && (room ? room !== selected : !locationHolds(fit, selected, tap)))
      return this.alertDialog(getLanguage('ALERT'), getLanguage('OUT_OF_RANGE'));
    const location = selected ?? room ?? locationAt(fit, objUnitPlan?.location ?? [], tap);
    if (!location) return;
    if (!selected) this.askAhead(location);
    this.setState({ selected: location, bln_AddIssue: bln_AddIssue || !selected, pin: getMarkerXY(fit, tap) });
  };

  private clickRoom = ({ middle, location }: Room): void => this.onTouchEvent(middle, location);

  private reselectMarker = (entered = this.entered): void => {
    this.entered = entered;
    const plan = keptPlan(this.placeOf({}));
    if (plan) this.renewPlan(plan);
    this.setState(nothingSelected);
  };

  private askAhead(location: PlanLocation): void {
    if (Global.INTERNET) this.ahead = { location, settings: askAhead(this.placeOf(location)) };
  }

  private placeOf(location: PlanLocation): Place {
    const plan_id = this.state.arrayBack.at(-1)?.id ?? this.opening.unit_id ?? '';
    return { project_id: this.unit.PROJECT_ID, plan_id, location_id: location.id ?? '' };
  }

  /** "Next": fetches what the form needs to know of the location and opens it. */
  private confirmMarker = () =>
    this.oneAtATime(async () => {
      const { selected } = this.state;
      if (!selected) return;
      const asked = this.ahead?.location === selected ? this.ahead.settings : undefined;
      const mayGoOn = await this.readFirst((press) => requestSettings_ByLocation(this.placeOf(selected), press, asked));
      // The plan may have been replaced while the request ran.
      if (mayGoOn && this.state.selected === selected) this.openForm(selected);
    });

  private openForm(selected: PlanLocation): void {
    const { pin, objUnitPlan, arrayBack } = this.state;
    const { unit_name = '', action, issue_full_data, backPage } = this.opening;
    const name = arrayBack.length ? (arrayBack.at(-1)?.name ?? '') : unit_name;
    const { unit } = this;
    const params: IssueFormParams = {
      unit,
      plan_id: this.placeOf(selected).plan_id,
      unit_name: Global.INTERNET || this.isEditing ? name : unit.UNIT_NAME,
      location_id: selected.id ?? '',
      location_name: selected.name ?? '',
      position_x: String(pin?.pos_x ?? 0),
      position_y: String(pin?.pos_y ?? 0),
      title: getLanguage(this.isEditing ? 'EDIT_DETAILS' : 'ADD_ISSUE_DETAILS'),
      action,
      full_issue_data: issue_full_data,
      plan_image: objUnitPlan?.image ?? '',
      plan: objUnitPlan,
      reselectMarker: this.reselectMarker,
      entered: this.entered,
      backPage,
    };
    this.open('AddIssueScreen', params);
  }

  /** A tapped location can be given up even while its settings are fetched. */
  override back = (): void => {
    const { bln_Loading } = this.state;
    if (typeof bln_Loading === 'function') bln_Loading();
    else untilLeft(this.stepBack);
  };

  private stepBack = async (): Promise<void> => {
    const { bln_AddIssue, bln_Loading, fit, arrayBack } = this.state;
    if (bln_AddIssue) {
      if (!(await this.askYesNo({ message: 'Cancel add issue?' }))) return;
      this.forget();
      leaveLodging(this, this.unit, this.opening.backPage);
    } else if (bln_Loading) return;
    else if (this.isEditing && fit) {
      if (!(await this.askYesNo({ message: 'Cancel edit issue?' }))) return;
      this.forget();
      this.goBack();
    } else if (arrayBack.length > 1) this.backDrillDown();
    else this.goBack();
  };

  /** Nothing stays, neither here nor of a form that the owner came back from. */
  private forget(): void {
    if (this.entered) giveUp(this.entered);
    this.entered = undefined;
    this.setState(nothingSelected);
  }

  /** The project and the unit, or the common-area plan and the way to it. */
  private get titles(): string[] {
    const { arrayBack } = this.state;
    if (!this.isCommonArea) return [this.unit.PROJECT_NAME, this.opening.unit_name ?? ''];
    return [arrayBack.at(-1)?.name ?? '', arrayBack.map(({ name }) => name).join(' > ')];
  }

  private showTutorial = (intTutorialPage: number, blnTutorial = true): void => this.setState({ intTutorialPage, blnTutorial });

  render() {
    const { isMissing, objUnitPlan, fit, selected, pin, bln_Loading, blnTutorial, intTutorialPage } = this.state;
    const { drill } = (objUnitPlan ?? {}) as Partial<CommonAreaPlan>;
    const marks = asList(drill).map((link) => ({ ...link, name: planById(this.arrayCommon, link.link_plan_id)?.name }));
    return (
      <Page
        title={selected && this.isEditing ? 'Edit Issue' : 'Add Issue'}
        left="close"
        onLeft={this.back}
        right={{ icon: 'help', label: 'Help', onPress: () => this.showTutorial(intTutorialPage) }}
        loading={bln_Loading}
        layers={blnTutorial ? <PlanTutorial page={intTutorialPage} onTurn={this.showTutorial} /> : null}
        // Plans are drawn on white: on the same ground they have no edges.
        style={{ backgroundColor: colours.card }}
      >
        <PlaceBar texts={this.titles} />
        {objUnitPlan && !fit ? (
          <EmptyState icon="layers" text={notConfigured} />
        ) : isMissing && !objUnitPlan ? (
          <NotLoaded text="The plan couldn't be loaded." onRetry={this.loadPlan} />
        ) : (
          <>
            {objUnitPlan && fit ? (
              <PlanView
                // A new plan is shown as a whole again.
                key={this.plans}
                plan={objUnitPlan}
                fit={fit}
                selected={selected}
                pin={pin}
                drill={this.isEditing ? undefined : marks}
                maxZoom={this.isCommonArea ? 10 : 7}
                whole={!this.isCommonArea}
                onTap={this.onTouchEvent}
                onDrillDown={this.nextDrillDown}
                onRoom={this.clickRoom}
              />
            ) : (
              <PlanToCome />
            )}
            <PlanPanel
              selected={selected}
              waits={!objUnitPlan}
              busy={!!bln_Loading}
              onReselect={this.reselectMarker}
              onNext={() => void this.confirmMarker()}
            />
          </>
        )}
      </Page>
    );
  }
}
