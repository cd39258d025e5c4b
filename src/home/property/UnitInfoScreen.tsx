import { Global } from '@/core/Global';
import { isWebAddress } from '@/core/helpers/webAddress';
import { convertDate_Format } from '@/core/helpers/dates';
import { CardsToCome, NotLoaded } from '@/kit';
import type { Id, UnitInfo } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { noInternet } from '@/core/server/failures';
import { fetchData, keptData } from '@/core/unit/data';

export interface UnitInfoParams {
  unit_id: Id;
  unit_name: string;
}

export interface UnitInfoState extends ScreenState {
  info: UnitInfo;
  /** Nothing is known of the unit: neither the phone nor the server could tell. */
  isUnknown: boolean;
  /** The tab in front. */
  selectedIndex: number;
}

const notLoaded: UnitInfo = {};

/** The road of the screens that show what the server knows of a unit: the kept copy at once, then the server's. */
export abstract class UnitInfoScreen<Params extends UnitInfoParams> extends Screen<Params, UnitInfoState> {
  static override sameFor = ({ unit_id }: Partial<UnitInfoParams>) => unit_id;
  state: UnitInfoState = { info: notLoaded, isUnknown: false, selectedIndex: 0 };

  protected get strUnitID(): Id {
    return this.params.unit_id ?? '';
  }

  protected get strUnitName(): string {
    return this.params.unit_name ?? '';
  }

  protected onFocus(): void {
    const info = keptData('info', this.strUnitID);
    if (info) this.setState({ info });
    // With a copy in view nobody waits: the page comes to rest first.
    if (Global.INTERNET) this.after(info ? 1000 : 0, () => (!info || Global.INTERNET) && this.requestGeneralInfo(!info));
    else if (!info) {
      this.setState({ isUnknown: true });
      noInternet(this);
    }
  }

  private loadAgain = () => this.requestGeneralInfo(true);

  protected async requestGeneralInfo(waits = false): Promise<void> {
    const outcome = await fetchData('info', this.strUnitID, { screen: this, overlay: waits ? 'while reading' : undefined });
    if (this.gone) return;
    // Of a new unit the server may know nothing yet.
    if (outcome.ok) this.setState(({ info }) => ({ info: outcome.data ?? (info === notLoaded ? {} : info), isUnknown: false }));
    else this.setState({ isUnknown: !keptData('info', this.strUnitID) });
  }

  protected _onRefresh = () => this.requestGeneralInfo();

  protected handleIndexChange = (selectedIndex: number): void => this.setState({ selectedIndex });

  /** In place of facts and documents that aren't known, or not yet: they don't look as if there were none. */
  protected renderUnknown() {
    const { info, isUnknown } = this.state;
    if (isUnknown) return <NotLoaded text="The details of this unit couldn't be loaded." onRetry={this.loadAgain} />;
    return info === notLoaded ? <CardsToCome inset /> : undefined;
  }

  /** Documents open under the name of the unit. */
  protected viewPDF = (url?: string): void => {
    if (isWebAddress(url)) this.open('PDF_Reader', { name: this.strUnitName, url });
  };
}

/** The day of a unit's date; some come as a record. */
export const unitDate = (date: UnitInfo['vp_date']): string => convertDate_Format(typeof date === 'object' ? date?.date : date);
