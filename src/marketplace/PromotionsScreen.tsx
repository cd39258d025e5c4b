import { Global } from '@/core/Global';
import { Page } from '@/kit';
import { asList, sameId, type RetailOutlet, type RetailPromotion } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { Article } from '@/notices/Article';
import { keptOutlets, promotionDays, requestRetail } from './retailOutlets';

interface Params {
  data: RetailPromotion;
}

interface State extends ScreenState {
  /** All outlets with their promotions, as the server has sent them, or without a connection as the phone keeps them. */
  outlets?: RetailOutlet[];
}

/** One promotion in full. Whose it is stands in the list of the outlets. */
export class PromotionsScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data && `${data.retail_id} ${data.id}`;

  protected pageName = 'Promotion Details';
  private kept = keptOutlets();
  state: State = {};

  protected onFocus(): void {
    if (Global.INTERNET) void this.requestPromo();
    else this.setState(({ outlets = this.kept }) => ({ outlets }));
  }

  protected onConnection(online: boolean): void {
    if (online) void this.requestPromo();
  }

  private requestPromo = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await requestRetail(this);
    if (outcome.ok && outcome.data?.length && isNews()) this.setState({ outlets: outcome.data });
  };

  private findIn(outlets?: RetailOutlet[]) {
    const { id, retail_id } = this.params.data ?? {};
    const isIt = (each: RetailPromotion) => sameId(each.id, id) && sameId(each.retail_id, retail_id);
    const outlet = asList(outlets).findLast(({ promotion_details }) => asList(promotion_details).some(isIt));
    return outlet && { outlet, promotion: asList(outlet.promotion_details).find(isIt) };
  }

  render() {
    const found = this.findIn(this.state.outlets);
    const kept = this.findIn(this.kept);
    // Until the server has answered, an older copy only fills what the opened one lacks. One that isn't listed any more stays.
    const promotion = (found?.promotion ?? { ...kept?.promotion, ...this.params.data }) as RetailPromotion;
    const { outlet } = (this.state.outlets ? found : kept) ?? {};
    const { promo_title, promo_image, promo_desc } = promotion;
    return (
      <Page title="Promotion Details" left="back" onLeft={this.back} scroll style={{ padding: 0 }} onRefresh={this.requestPromo}>
        <Article
          notice={{ title: promo_title, name: outlet?.name ?? ' ', cover: promo_image, description: promo_desc }}
          enlarges
          facts={{ calendar: promotionDays(promotion) }}
        />
      </Page>
    );
  }
}
