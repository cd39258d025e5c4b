import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { factsOf } from '@/core/unit/chosen';
import { getText } from '@/core/helpers/text';
import { Card, colours, EmptyState, Heading, Icon, LabelValue, Page, Picture, radius, space, Tabs, Touchable } from '@/kit';
import { callPhone, viewImage } from '@/core/phone/phone';
import { asList, type UnitPerson } from '@/core/records';
import { DocumentSections, hasDocuments } from './DocumentSections';
import { unitDate, UnitInfoScreen, type UnitInfoParams } from './UnitInfoScreen';

/** What the server knows of the unit of the dashboard: its owners and facts, and its documents. */
export class GeneralInfoScreen extends UnitInfoScreen<UnitInfoParams> {
  protected pageName = ['GeneralInfo', this.strUnitName] as [string, string];

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'GENERALINFO';
    super.onFocus();
  }

  private renderInfo() {
    const { info } = this.state;
    const shown = info.thumb_image || info.image;
    const { handover_document } = info;
    return (
      <>
        <Card style={styles.facts}>
          <Heading>Owner Details</Heading>
          {asList(info.unit_owner).map(renderOwner)}
        </Card>
        <Card style={styles.facts}>
          <Heading>Unit Info</Heading>
          <LabelValue label="Project Name:" value={factsOf(this.strUnitID).PROJECT_NAME} />
          {this.strUnitName ? <LabelValue label="Unit No.:" value={this.strUnitName} /> : null}
          <LabelValue label="Layout Type:" value={getText(info.layout_type)} />
          {shown ? (
            <LabelValue label="Layout Image:">
              <Touchable label="Layout Image" onPress={() => viewImage(info.image || info.thumb_image)} style={styles.box}>
                <Picture decorative source={shown} fit="contain" placeholder="plan" style={styles.picture} />
              </Touchable>
            </LabelValue>
          ) : null}
          <LabelValue label="SPA Date:" value={getText(unitDate(info.spa_date))} />
          <LabelValue label="VP Date:" value={getText(unitDate(info.vp_date))} />
          <LabelValue label="DLP Expiry Date:" value={getText(unitDate(info.dlp_expiry_date))} />
          {handover_document ? (
            <LabelValue label="Handover Document:">
              <Touchable label="Handover Document" onPress={() => this.viewPDF(handover_document)} style={styles.box}>
                <Icon name="document" size={40} colour={colours.danger} />
              </Touchable>
            </LabelValue>
          ) : null}
        </Card>
      </>
    );
  }

  private renderTab() {
    const { info, selectedIndex } = this.state;
    if (!selectedIndex) return this.renderInfo();
    return hasDocuments(info) ? <DocumentSections info={info} onOpen={this.viewPDF} /> : <EmptyState icon="document" />;
  }

  render() {
    const { bln_Loading, selectedIndex } = this.state;
    return (
      <Page title={this.strUnitName} left="back" onLeft={this.back} loading={bln_Loading} scroll onRefresh={this._onRefresh}>
        <Tabs tabs={['Info', 'Document']} chosen={selectedIndex} onChoose={this.handleIndexChange} />
        {this.renderUnknown() ?? this.renderTab()}
      </Page>
    );
  }
}

const renderOwner = ({ name, email, contact }: UnitPerson, index: number) => (
  <View key={index} style={[styles.facts, index > 0 && styles.next]}>
    <LabelValue label="Name:" value={name} />
    <LabelValue label="Email:" value={getText(email)} />
    <LabelValue label="Contact:" value={getText(contact)} onPress={contact ? () => callPhone(contact) : undefined} />
  </View>
);

const styles = StyleSheet.create({
  facts: { gap: space.m },
  next: { borderTopWidth: 1, borderStyle: 'dashed', borderTopColor: colours.line, paddingTop: space.m },
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.s,
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colours.line,
  },
  picture: { width: '100%', height: 104 },
});
