import React from 'react';
import type { ScrollView } from 'react-native';
import { showToast } from '@/kit/dialogs/Toast';
import { allAnswered } from '@/core/dialogs';
import { Global, isLumo } from '@/core/Global';
import { Button, OfflineBanner, Page, PlaceBar } from '@/kit';
import { asList, sameId, type DefectMatrix, type Id, type IssueRecord, type MatrixCategory, type UnitPlan } from '@/core/records';
import type { IssuesOf, Try } from '@/outbox/lostAnswers';
import { isQueued, noteLodged } from '@/outbox/queue';
import { RunEnded } from '@/outbox/syncRun';
import { isLastLook, sendIssue, settle, type Entry } from '@/outbox/sendIssue';
import { Screen, type ScreenState } from '@/core/Screen';
import { recoverPhoto, takePhoto } from '@/core/phone/takePhoto';
import { toPath, toUri } from '@/platform/fileNames';
import type { FilePart } from '@/platform/http';
import { askForPhotography } from '@/platform/permissions';
import { isOnline } from '@/core/server/connectivity';
import { factsOf, type UnitFacts } from '@/core/unit/chosen';
import { getLanguage } from '@/core/getLanguage';
import { keptPlan } from './commonAreaPlans';
import { categoryItems, choicesAt, categoryChanges, levels } from './categoryChoices';
import { enteredAtStart } from './enteredAtStart';
import { IssueFields } from './IssueFields';
import { refreshSettings, requestLogDefectMatrix, requestSettings_ByLocation, storedSettings } from './locationCategories';
import { leaveLodging, openIssueList } from './openIssueList';
import { draftForm, formSender, issueToSend, type IssueForm } from './issueToSend';
import { lodgedText } from './lodgedText';
import { shapeOfLocation } from './planGeometry';
import { queueIssue } from './queueIssue';
import { deleteForgottenPhotos } from '@/outbox/deleteForgottenPhotos';
import {
  draftId,
  dropDraft,
  giveUp,
  keepDraft,
  readDraft,
  type Choices,
  type EnteredIssue,
  type Spot,
} from '@/outbox/draftStore';
import { deletePhotos, findPhotos, isOnPhone } from '@/outbox/issuePhotos';

/** What the plan hands to the issue form: a place in a location, and the issue when one is edited. */
export interface IssueFormParams extends Omit<Spot, 'drawn'> {
  plan_id: Id;
  unit_name: string;
  /** The unit with the issue. Missing where the form is opened without a plan: then it is the chosen one. */
  unit?: UnitFacts;
  plan_image: string;
  plan?: UnitPlan;
  title: string;
  action?: 'edit_issue';
  full_issue_data?: IssueRecord;
  /** Clears the location that is chosen on the plan, which keeps what was entered for the next one. */
  reselectMarker: (entered: EnteredIssue) => void;
  /** What was entered before another location was chosen. */
  entered?: EnteredIssue;
  backPage?: string;
}

interface State extends ScreenState {
  entered: EnteredIssue;
  /** What the location offers to choose from. */
  CategoryData: MatrixCategory[];
  /** Submit was pressed without an issue. */
  blnIssueEmpty: boolean;
}

/** Here the owner describes the defect whose place was shown on the plan, or changes one that was lodged. */
export class AddIssueScreen extends Screen<IssueFormParams, State> {
  /** The issue that is edited. */
  private issue = this.params.action === 'edit_issue' ? this.params.full_issue_data : undefined;
  private unit = this.params.unit ?? factsOf();
  /** Whether its issue has left the form, or is called off: nobody knows while that is asked or sent. */
  private isOver = Promise.resolve(false);
  /** When the last list of issues was made and shown. */
  private strDMDebug?: string;

  protected pageName: [string, string] = [
    this.params.action === 'edit_issue' ? 'EditIssue' : 'AddIssue',
    this.params.unit_name ?? '',
  ];
  state: State = {
    entered: { ...(this.params.entered ?? enteredAtStart(this.params.plan_id, this.issue)), spot: this.chosenSpot() },
    CategoryData: [],
    blnIssueEmpty: false,
  };
  private fields = React.createRef<ScrollView>();

  protected onMount(): void {
    this.coming = this.showStoredSettings();
    askForPhotography().catch((error: unknown) => console.warn('The camera could not be asked for', error));
    if (this.params.entered) keepDraft(this.state.entered);
    else void this.offerDraft();
    void deleteForgottenPhotos();
  }

  // --- Where it is ---

  /** The spot that was just chosen on the plan. */
  private chosenSpot(): Spot {
    const { plan = {}, location_id = '', location_name = '', position_x = '', position_y = '' } = this.params;
    return { location_id, location_name, position_x, position_y, drawn: shapeOfLocation(plan, location_id) };
  }

  /** Whether a draft was begun in another location, which is still as it was. */
  private isElsewhere = ({ location_id, drawn }: Spot): boolean =>
    !sameId(location_id, this.params.location_id) && drawn === shapeOfLocation(this.params.plan ?? {}, location_id);

  private get place() {
    const { plan_id = '' } = this.params;
    return { project_id: this.unit.PROJECT_ID, plan_id, location_id: this.state.entered.spot?.location_id ?? '' };
  }

  // --- What is entered ---

  private change = (changes: Partial<EnteredIssue>, then?: () => void): void => {
    this.setState(
      ({ entered }) => ({ entered: { ...entered, ...changes }, blnIssueEmpty: false }),
      () => {
        keepDraft(this.state.entered);
        then?.();
      },
    );
  };

  /** The app was closed in the middle of this form, or the session ended. */
  private async offerDraft(): Promise<void> {
    const draft = readDraft(this.state.entered.draft);
    if (!draft) return;
    // The app was closed in the middle of submitting it: it must not go out twice.
    const wasQueued = () => isQueued(draftId(draft)).catch(() => false);
    // What is entered before the question would take the place of the draft.
    if (await this.underOverlay(wasQueued)) return dropDraft(draft);
    const note = (unanswered?: Try) => keepDraft(Object.assign(draft, { unanswered }));
    const entry = { ...this.entryOf(draftForm(draft, this.issue)), note };
    const { issuesOf } = this.sender(true);
    // On a line that gives no answer the draft is offered all the same: submitting it looks again.
    const soon: IssuesOf = (unit) => this.answerSoon(issuesOf(unit));
    const [arrival, photo] = await this.underOverlay(() => Promise.all([settle(entry, soon), recoverPhoto(draftId(draft))]));
    if (arrival?.state === 'arrived') return showToast('The issue that you sent last has arrived.');
    if (this.gone) return;
    const photos = draft.arrayImage.length + (photo ? 1 : 0);
    const content = [
      draft.strIssueDisplay || draft.strTypeDisplay || draft.strCategoryDisplay,
      draft.strComment,
      photos && `Photos: ${photos}`,
    ].filter(Boolean);
    // The camera was opened and closed again.
    if (!content.length) return dropDraft(draft);
    const spot = draft.spot && this.isElsewhere(draft.spot) ? draft.spot : undefined;
    const where = spot ? `in ${spot.location_name}` : 'here';
    const [what, no] = this.issue ? ['edit', 'leaves the issue as it is'] : ['issue', 'deletes it and its photos'];
    const fate = arrival ? 'may not have arrived' : 'was not submitted';
    const message = `You have an ${what} that ${fate}:\n\n${content.join('\n')}\n\nContinue it ${where}? NO ${no}.`;
    if (!(await this.askYesNo({ message }))) return giveUp(draft);
    const arrayImage = await findPhotos(draft.arrayImage);
    await new Promise<void>((shown) => this.change({ ...draft, spot: spot ?? this.chosenSpot(), arrayImage }, shown));
    // What can be chosen hangs on the location.
    await this.showStoredSettings();
    this.onConnection(isOnline());
    await this.drawOn(photo);
  }

  // --- Category, type and issue ---

  private async showStoredSettings(): Promise<void> {
    const tree = await storedSettings(this.place);
    await new Promise<void>((shown) => this.showSettings(tree, shown));
  }

  private coming?: Promise<void>;

  /** Nothing can be chosen in a location that the phone doesn't know yet: what it offers comes with the connection. */
  protected override onConnection(online: boolean): void {
    if (online && !this.state.CategoryData.length) this.coming = this.fetchMissingSettings();
  }

  private async fetchMissingSettings(): Promise<void> {
    await requestSettings_ByLocation(this.place, this);
    if (!this.gone) await this.showStoredSettings();
  }

  private showSettings(tree?: DefectMatrix, then?: () => void): void {
    const CategoryData = asList(tree?.category);
    this.setState(({ entered }) => ({ CategoryData, entered: { ...entered, ...this.fitting(CategoryData, entered) } }), then);
  }

  /** The choices as the location offers them. An issue that stays at its place may keep what is no longer offered. */
  private fitting(tree: MatrixCategory[], choices: Choices): Choices {
    const offered = choicesAt(tree, choices);
    const stays = !!this.issue && sameId(this.issue.location_id, this.place.location_id);
    if (!tree.length || (stays && !offered.strIssue)) return choices;
    const [only, ...more] = categoryItems(tree);
    return only && !more.length && !this.issue ? categoryChanges(tree, offered, only.value) : offered;
  }

  /** Offers the list of a field, and then that of the next one which is still open. */
  private pick = async (at: number): Promise<void> => {
    // A list that opens empty stays so.
    if (this.coming && !this.state.CategoryData.length) await this.answerSoon(this.coming);
    const { CategoryData, entered } = this.state;
    const { id, label, placeholder, hint, items, choose } = levels[at]!;
    if (hint && !entered[levels[at - 1]!.id]) return this.alertDialog('Alert', getLanguage(hint));
    const value = await this.pickFrom(label(), placeholder, items(CategoryData, entered), entered[id]);
    if (value === undefined) return;
    const choices = choose(this.state.CategoryData, this.state.entered, value);
    const start = Date.now();
    this.change(choices, () => {
      if (choices.strType !== entered.strType)
        this.strDMDebug = `Start timestamp: ${start} | Assign timestamp: ${start} | End timestamp: ${Date.now()}`;
      const open = levels.findIndex((level) => !choices[level.id]);
      if (value && open > at) void this.pick(open);
      if (value && open < 0) this.showPhotos();
    });
  };

  /** Fetches what the location offers once more. Held, under the second brand, it also reports what came. */
  private reloadDefectMatrix = async (mode?: 'longpress'): Promise<void> => {
    if (!isOnline()) return this.showStoredSettings();
    const fresh = await refreshSettings(this.place, this);
    if (!fresh || this.gone) return;
    this.showSettings(fresh.tree);
    if (!fresh.ofLocation) return;
    if (mode === 'longpress') await requestLogDefectMatrix(this.place.location_id, fresh.tree, this.strDMDebug, this);
    else this.alertDialog('Alert', 'Issue Matrix Completed');
  };

  // --- Photos ---

  private removePhoto = (slot: number): void => {
    const { arrayImage, arrayImage_RemoveID } = this.state.entered;
    const photo = arrayImage[slot];
    if (!photo) return;
    void deletePhotos([photo]);
    this.change({
      arrayImage: arrayImage.filter((each) => each !== photo),
      arrayImage_RemoveID: isOnPhone(photo) || photo.id == null ? arrayImage_RemoveID : [...arrayImage_RemoveID, photo.id],
    });
  };

  /** They are what comes next, and lie below the edge of a small phone. */
  private showPhotos = (): void => this.fields.current?.scrollToEnd();

  /** The system may close the app while its camera is open: the draft then waits for the photo. */
  private takePhoto = (): Promise<FilePart | undefined> => {
    const { entered } = this.state;
    keepDraft(entered);
    return takePhoto({ taker: draftId(entered) });
  };

  /** A new photo can be drawn on before it joins the others, unless the form ends just as it comes. */
  private drawOn = async (photo?: FilePart): Promise<void> => {
    if (photo && !(await this.isOver))
      this.open('ImageCanvas', { localimage: toPath(photo.uri), updateImage: this.updateImage, strAction: 'new' });
  };

  private updateImage = (action: string, _index: number, path: string): void => {
    const arrayImage = [...this.state.entered.arrayImage, { image: toUri(path) }];
    if (action === 'new') this.change({ arrayImage }, this.showPhotos);
  };

  // --- Submitting ---

  /** The developer has replaced the plan since the pin was placed: there it would show another spot. */
  private isPlanReplaced(): boolean {
    const plan = keptPlan(this.place);
    const { location_id, drawn } = this.state.entered.spot ?? {};
    return !!plan && !!this.params.reselectMarker && shapeOfLocation(plan, location_id) !== drawn;
  }

  private submitIssue = () =>
    this.oneAtATime(async () => {
      if (await this.isOver) return;
      const { entered } = this.state;
      if (this.isPlanReplaced()) {
        await this.tell('Alert', 'The plan has changed. Please place the pin again.\n\nWhat you have entered stays.');
        return this.reselect();
      }
      const missing = levels.find(({ id }) => !entered[id])?.empty ?? (entered.arrayImage.length ? undefined : 'IMAGE_EMPTY');
      if (missing) {
        this.setState({ blnIssueEmpty: missing === 'ISSUE_EMPTY' });
        // The photos, which were added last, lie below it.
        if (missing === 'ISSUE_EMPTY') this.fields.current?.scrollTo({ y: 0 });
        return this.alertDialog('Alert', getLanguage(missing));
      }
      const question = this.issue ? 'Are you sure to edit this issue?' : 'Are you sure to add this issue?';
      const message = Global.OFFLINE_MODE ? `[Offline Mode]\n${question}` : question;
      await this.endsWith(this.askYesNo({ message }).then((yes) => yes && this.underOverlay(() => this.submit())));
      // A message that was tapped meanwhile leads away once the owner has read what became of it.
      await allAnswered(this);
    });

  /** True when the issue has left the form. */
  private async submit(): Promise<boolean> {
    const { entered } = this.state;
    const arrayImage = await findPhotos(entered.arrayImage);
    if (arrayImage.length < entered.arrayImage.length) {
      this.change({ arrayImage });
      this.alertDialog('Alert', 'A photo is no longer on this phone.\nPlease add it again.');
      return false;
    }
    const { project_id } = this.place;
    const form = {
      project_id,
      place: { ...this.params, ...entered.spot },
      entered: { ...entered, arrayImage },
      issue: this.issue,
    };
    if (!isOnline()) return this.queueForm(form);
    return this.sendForm(form).catch((error: unknown) => {
      // What the queue still has for this issue could not go first.
      if (!(error instanceof RunEnded)) throw error;
      this.alertDialog('Alert', error.message);
      return false;
    });
  }

  private async sendForm(form: IssueForm): Promise<boolean> {
    const sender = this.sender(isLastLook(form.entered.unanswered));
    const { fate, outcome } = await sendIssue(this.entryOf(form), sender);
    // The server may have taken it even though the session ended meanwhile.
    if (fate !== 'taken' || outcome?.ok === false) return false;
    void this.promptSuccess(this.issue ? getLanguage('EDIT_ISSUE_SUCCESS_LABEL') : lodgedText(outcome?.appData.message));
    return true;
  }

  private sender = (inPassing: boolean) => formSender(this, !!this.issue, inPassing);

  /** Until the server has answered, the form is a draft on the phone: the app may be closed while it is on its way. */
  private entryOf = (form: IssueForm): Entry => {
    let { unanswered: last } = form.entered;
    return {
      issue: issueToSend(form),
      unanswered: last,
      note: (unanswered) => {
        // The session has ended. By now the draft may have been settled in the next one.
        if (this.gone && readDraft(form.entered.draft)?.unanswered?.at !== last?.at) return;
        last = unanswered;
        keepDraft({ ...form.entered, unanswered });
        this.change({ unanswered });
      },
      taken: (id) => {
        giveUp(form.entered);
        if (id && !this.issue) void noteLodged(id);
      },
    };
  };

  private async queueForm(form: IssueForm): Promise<boolean> {
    const result = await queueIssue(form);
    if (result !== 'OK') {
      this.alertDialog('Alert', result.split(':-:')[1]);
      return false;
    }
    dropDraft(form.entered);
    void this.promptSuccess(getLanguage(this.issue ? 'EDIT_ISSUE_SUCCESS_LABEL' : 'ISSUE_SUCCESS_LABEL'));
    return true;
  }

  private async promptSuccess(message: string): Promise<void> {
    await this.tell(getLanguage('ALERT'), message, getLanguage('OK'));
    openIssueList(this, this.unit, { refreshing: true });
  }

  // --- Leaving ---

  /** The draft keeps what is entered, so nobody is asked; but a tapped message waits for what is being sent, as in every form. */
  override mayLeave = async () => true;

  private endsWith(answer: Promise<boolean>): Promise<boolean> {
    this.isOver = answer.catch(() => false);
    return answer;
  }

  protected override async onBack(): Promise<void> {
    const { entered } = this.state;
    const question = this.issue ? 'Cancel edit issue?' : 'Cancel add issue?';
    const doubt =
      "We don't know if your last submission arrived. To make sure, press NO and submit again. YES deletes what you entered here.";
    const answer = this.askYesNo({ message: entered.unanswered ? `${question}\n\n${doubt}` : question });
    if (!(await this.endsWith(answer))) return;
    giveUp(entered);
    if (entered.unanswered) openIssueList(this, this.unit, { refreshing: true });
    else leaveLodging(this, this.unit, this.params.backPage);
  }

  /** Back to the plan for another location. What is entered comes along. */
  private reselect = (): void => {
    this.params.reselectMarker?.(this.state.entered);
    this.goBack();
  };

  render() {
    const { entered, CategoryData, blnIssueEmpty, bln_Loading } = this.state;
    const { title, unit_name } = this.params;
    const ready = !!entered.arrayImage.length && !!entered.strCategory && !!entered.strType;
    return (
      <Page
        title={title}
        left="close"
        onLeft={this.back}
        right={{
          icon: 'refresh',
          label: 'Refresh',
          onPress: () => void this.reloadDefectMatrix(),
          onLongPress: isLumo() ? () => void this.reloadDefectMatrix('longpress') : undefined,
        }}
        headerMore={
          <>
            <PlaceBar texts={[this.unit.PROJECT_NAME, unit_name]} />
            <OfflineBanner />
          </>
        }
        scroll
        scrollRef={this.fields}
        loading={bln_Loading}
        footerYields
        footer={<Button title="Submit" kind={ready ? 'primary' : 'muted'} disabled={!ready} onPress={this.submitIssue} />}
      >
        <IssueFields
          {...{ entered, CategoryData, blnIssueEmpty }}
          onReselect={() => void this.oneAtATime(this.reselect)}
          onPick={(level) => void this.pick(level)}
          onComment={(strComment) => this.change({ strComment })}
          takePhoto={this.takePhoto}
          onPhoto={this.drawOn}
          onRemovePhoto={this.removePhoto}
        />
      </Page>
    );
  }
}
