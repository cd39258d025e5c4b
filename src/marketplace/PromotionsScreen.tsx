import React from 'react';
import { Page } from '@/kit';
import { asList, sameId, type RetailOutlet, type RetailPromotion } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { Article } from '@/notices/Article';
import { keptOutlets, promotionDays, requestRetail } from './retailOutlets';

interface Params {
  data: RetailPromotion;
}

interface State extends ScreenState {
  /** All outlets with their promotions, as they were loaded last. */
  outlets?: RetailOutlet[];
}

/** One promotion in full. Whose it is stands in the list of the outlets. */
export class PromotionsScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data && `${data.retail_id} ${data.id}`;

  protected pageName = 'Promotion Details';
  state: State = { outlets: keptOutlets() };

  protected onFocus(): void {
    void this.requestPromo();
  }

  private requestPromo = async (): Promise<void> => {
    const outcome = await requestRetail(this);
    if (outcome.ok && outcome.data?.length) this.setState({ outlets: outcome.data });
  };

  render() {
    const { outlets } = this.state;
    const opened: Partial<RetailPromotion> = this.params.data ?? {};
    const isIt = ({ id, retail_id }: RetailPromotion) => sameId(id, opened.id) && sameId(retail_id, opened.retail_id);
    const outlet = asList(outlets)
      .filter(({ promotion_details }) => asList(promotion_details).some(isIt))
      .pop();
    // One that isn't listed any more stays as it was opened.
    const promotion = asList(outlet?.promotion_details).find(isIt) ?? (opened as RetailPromotion);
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
