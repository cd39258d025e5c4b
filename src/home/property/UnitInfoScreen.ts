import { Global } from '@/core/Global';
import { isWebAddress } from '@/core/helpers/webAddress';
import { convertDate_Format } from '@/core/helpers/dates';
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
  refreshing: boolean;
  /** The tab in front. */
  selectedIndex: number;
}

/** The road of the screens that show what the server knows of a unit: the kept copy at once, then the server's. */
export abstract class UnitInfoScreen<Params extends UnitInfoParams> extends Screen<Params, UnitInfoState> {
  state: UnitInfoState = { info: {}, refreshing: false, selectedIndex: 0 };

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
    if (Global.INTERNET) this.after(info ? 1000 : 0, () => void this.requestGeneralInfo(!info));
    else if (!info) noInternet();
  }

  protected async requestGeneralInfo(waits = false): Promise<void> {
    const outcome = await fetchData('info', this.strUnitID, { screen: this, overlay: waits ? 'show' : undefined });
    if (!this.gone && outcome.ok && outcome.data) this.setState({ info: outcome.data });
  }

  protected _onRefresh = async (): Promise<void> => {
    if (!Global.INTERNET) return;
    this.setState({ refreshing: true });
    await this.requestGeneralInfo();
    if (!this.gone) this.setState({ refreshing: false });
  };

  protected handleIndexChange = (selectedIndex: number): void => this.setState({ selectedIndex });

  /** Documents open under the name of the unit. */
  protected viewPDF = (url?: string | null): void => {
    if (isWebAddress(url)) this.open('PDF_Reader', { name: this.strUnitName, url });
  };
}

/** The day of a unit's date; some come as a record. */
export const unitDate = (date: UnitInfo['vp_date']): string => convertDate_Format(typeof date === 'object' ? date?.date : date);
