import { View } from 'react-native';
import { Global } from '@/core/Global';
import { Button, CardsToCome, ListHead, NotLoaded, Page, space, Tabs } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { openOptions } from '@/kit/viewers/downloadDocument';
import { PdfView } from '@/kit/PdfView';
import { billing } from './fetchBills';

interface Params {
  unit_id: Id;
}

/** The months that a statement covers. */
const periods = [3, 6] as const;
type Period = (typeof periods)[number];

interface State extends ScreenState {
  /** The tab in front. */
  selectedIndex: number;
  /** The documents as they come: empty when there is none, null when that couldn't be found out. */
  links: Partial<Record<Period, string | null>>;
}

/** The statements of a unit's account, to read and to take along. */
export class ViewStatementScreen extends Screen<Params, State> {
  static override sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  state: State = { selectedIndex: 0, links: {} };

  protected onFocus(): void {
    void this.init();
  }

  private init = async (): Promise<void> => {
    if (this.params.unit_id === undefined) return;
    await this.underOverlay(() => Promise.race(periods.map(this.requestStatement)), 'page');
  };

  private requestStatement = async (period: Period): Promise<void> => {
    const outcome = await this.call<Record<string, string>>({
      path: Global.BILLINGS_GETACCOUNTSTATEMENT,
      ...billing,
      fields: { drawing_plan_id: this.params.unit_id, durations: String(period) },
    });
    const link = outcome.ok ? (outcome.data?.[`acc_statement_${period}_month`] ?? '') : null;
    // What shows stays until there is something newer.
    this.setState(({ links }) => ({ links: { ...links, [period]: link || links[period] || link } }));
  };

  private download = (period: Period, url: string) =>
    this.oneAtATime(() => openOptions(this, { url, name: `Account_Statement_${period}_Month` }), `download ${period}`);

  private renderStatement(period: Period) {
    const link = this.state.links[period];
    if (link === undefined)
      return (
        <View style={{ paddingTop: space.m }}>
          <CardsToCome />
        </View>
      );
    if (link === null) return <NotLoaded text="This statement couldn't be loaded." onRetry={this.init} />;
    return link ? <PdfView key={link} uri={link} changes /> : null;
  }

  render() {
    const { selectedIndex, bln_Loading, links } = this.state;
    const period = periods[selectedIndex] ?? 3;
    const link = links[period];
    return (
      <Page
        title="Statement of Account"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        footer={link ? <Button icon="download" title="Download" onPress={() => this.download(period, link)} /> : undefined}
      >
        <ListHead>
          <Tabs
            tabs={periods.map((period) => `For ${period} Months`)}
            chosen={selectedIndex}
            onChoose={(index) => this.setState({ selectedIndex: index })}
          />
        </ListHead>
        {this.renderStatement(period)}
      </Page>
    );
  }
}
