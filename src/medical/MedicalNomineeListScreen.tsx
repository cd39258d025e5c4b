import { isLumo } from '@/core/Global';
import { listAfter, Page, RecordList, type Loaded } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { chosenUnit, factsOf } from '@/core/unit/chosen';
import { NomineeShareCard } from './NomineeShareCard';
import { getYearItems, keptYears, requestNominees, withKept, type NomineeRecord, type YearItem } from './nominees';
import { NomineeYearCard } from './NomineeYearCard';

interface Params {
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

interface State extends ScreenState {
  years?: Loaded<YearItem>;
  /** The list is the server's, as it stands since the screen came to the front. */
  isCurrent: boolean;
  strTermsAndCondition: string;
  strMaxNominees: number;
  /** The year that was opened last, or none. Before that it is the one that runs. */
  opened?: string;
  /** The nominee whose voucher shows. */
  submitModalData?: { nominee: NomineeRecord; nomineeIndex: number; yearLabel: string };
}

/** Who gets the yearly check-up for this unit, and the free places. */
export class MedicalNomineeListScreen extends Screen<Params, State> {
  static sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  protected pageName = 'MedicalNomineeListScreen';
  private unit = factsOf(this.params.unit_id, this.params.project_id);
  state: State = { years: this.kept(), isCurrent: false, strTermsAndCondition: '', strMaxNominees: 0 };

  private kept(): YearItem[] | undefined {
    const years = keptYears(this.unit.UNIT_ID);
    return years.length ? years : undefined;
  }

  protected onFocus(): void {
    this.setState(({ years }) => ({
      isCurrent: false,
      years: Array.isArray(years) ? withKept(years, this.unit.UNIT_ID) : years,
    }));
    void this.requestMedicalNomineeList();
  }

  /** What the phone keeps isn't the whole list. */
  protected onConnection(online: boolean): void {
    const { years, isCurrent } = this.state;
    if (online && !isCurrent && Array.isArray(years)) void this.requestMedicalNomineeList();
  }

  private requestMedicalNomineeList = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await requestNominees(this, this.unit);
    if (!outcome.ok) return this.setState(({ years = 'failed' }) => ({ years }));
    if (!isNews()) return;
    const { config, medical_nominee } = outcome.data ?? {};
    this.setState(({ years, strTermsAndCondition, strMaxNominees }) => ({
      years: listAfter(outcome, medical_nominee && getYearItems(medical_nominee), years),
      isCurrent: !!medical_nominee,
      strTermsAndCondition: config ? (config.tnc ?? '') : strTermsAndCondition,
      strMaxNominees: config ? Number(config.max_nominees) || 0 : strMaxNominees,
    }));
  };

  private clickAdd = (year: YearItem, slot_index: number): void => {
    if (!year.isActiveYear)
      return void this.tell(
        'Invalid Registration Period',
        'Please select an active registration period to proceed.',
        'OK',
        'warning',
      );
    this.open('MedicalNomineeAddScreen', {
      ...chosenUnit(this.unit),
      unit_name: this.params.unit_name || this.unit.UNIT_NAME,
      year_label: year.title,
      slot_index,
      tnc: this.state.strTermsAndCondition,
      startDate: year.start_date,
      endDate: year.end_date,
    });
  };

  private renderYear = (year: YearItem) => {
    const { years, opened, strMaxNominees, isCurrent } = this.state;
    const running = Array.isArray(years) && (years.find(({ isActiveYear }) => isActiveYear)?.title ?? 'Year 1');
    const expanded = year.title === (opened ?? running);
    return (
      <NomineeYearCard
        year={year}
        expanded={expanded}
        most={strMaxNominees}
        onToggle={() => this.setState({ opened: expanded ? '' : year.title })}
        onAdd={isCurrent ? (slot) => this.clickAdd(year, slot) : undefined}
        onView={(nominee, nomineeIndex) => this.setState({ submitModalData: { nominee, nomineeIndex, yearLabel: year.title } })}
      />
    );
  };

  render() {
    const { years, submitModalData } = this.state;
    return (
      <Page
        title="Medical Check-Up"
        left="back"
        onLeft={this.back}
        layers={
          submitModalData && (
            <NomineeShareCard
              {...submitModalData}
              showLumoLogo={isLumo()}
              onClose={() => this.setState({ submitModalData: undefined })}
            />
          )
        }
      >
        <RecordList
          records={years}
          renderItem={this.renderYear}
          keyOf={({ title }) => title}
          empty="There is no registration year at this moment."
          emptyIcon="medical"
          closing="never"
          onRefresh={this.requestMedicalNomineeList}
        />
      </Page>
    );
  }
}
