import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import {
  AppText,
  brandColours,
  Card,
  colours,
  EmptyState,
  Heading,
  Icon,
  LabelValue,
  Page,
  Picture,
  radius,
  space,
  Tabs,
  Touchable,
} from '@/kit';
import { viewImage } from '@/core/phone/phone';
import { asList, type UnitPerson } from '@/core/records';
import { DocumentSections, hasDocuments } from './DocumentSections';
import { unitDate, UnitInfoScreen, type UnitInfoParams } from './UnitInfoScreen';

interface Params extends UnitInfoParams {
  project_name: string;
}

/** One unit: its place, its layout and dates, its owners and, under the default brand, its documents. */
export class MyPropertyDetailsScreen extends UnitInfoScreen<Params> {
  protected pageName = 'My Property Details';

  private showUnitDetails() {
    const { info } = this.state;
    const { project_name = '' } = this.params;
    return (
      <Card style={styles.facts}>
        {isLumo() ? null : <Heading>Unit Info</Heading>}
        <LabelValue label="Project Name" value={project_name} />
        <LabelValue label="Unit Address" value={[this.strUnitName, project_name].filter(Boolean).join(', ')} />
        <LabelValue label="Layout Type" value={info.layout} />
        <AppText kind="small" colour={colours.inkSoft}>
          Layout Image
        </AppText>
        <Touchable label="Layout Image" onPress={() => viewImage(info.image)} style={styles.picture}>
          <Picture decorative source={info.image ?? ''} fit="contain" placeholder="plan" style={styles.layout} />
          <View style={styles.whole}>
            <Icon name="enlarge" size={18} colour={colours.inkSoft} />
          </View>
        </Touchable>
        <LabelValue label="VP Date" value={unitDate(info.vp_date)} />
        <LabelValue label="DLP Start Date" value={unitDate(info.dlp_start_date)} />
        <LabelValue label="DLP Expiry Date" value={unitDate(info.dlp_expiry_date)} />
        {this.renderHandoverDocument()}
      </Card>
    );
  }

  private renderHandoverDocument() {
    const { handover_document } = this.state.info;
    if (!handover_document) return null;
    const { accent, accentSoft } = brandColours();
    return (
      <Touchable
        hasText
        onPress={() => this.viewPDF(handover_document)}
        style={[styles.document, { backgroundColor: accentSoft }]}
      >
        <Icon name="document" colour={accent} />
        <AppText style={styles.grow}>Handed Document</AppText>
        <AppText bold colour={accent}>
          View
        </AppText>
      </Touchable>
    );
  }

  private showOwnerDetails() {
    const { unit_owner, joint_unit_owner } = this.state.info;
    const joint = asList(joint_unit_owner);
    return (
      <Card style={styles.facts}>
        {isLumo() ? null : <Heading>Unit Owner Info</Heading>}
        <OwnersHeading>Primary Owner</OwnersHeading>
        {asList(unit_owner).map(renderOwner)}
        {isLumo() || joint.length ? (
          <View style={styles.next}>
            <OwnersHeading>Joint Owner</OwnersHeading>
          </View>
        ) : null}
        {joint.map(renderOwner)}
      </Card>
    );
  }

  private renderDocumentData() {
    const { info } = this.state;
    if (!hasDocuments(info)) return <EmptyState text="No Data" icon="document" />;
    return <DocumentSections info={info} onOpen={this.viewPDF} />;
  }

  render() {
    const { bln_Loading, selectedIndex } = this.state;
    const [first, second] = isLumo()
      ? [this.showUnitDetails(), this.showOwnerDetails()]
      : [
          <>
            {this.showUnitDetails()}
            {this.showOwnerDetails()}
          </>,
          this.renderDocumentData(),
        ];
    return (
      <Page
        title={this.strUnitName}
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        onRefresh={selectedIndex && !isLumo() ? undefined : this._onRefresh}
      >
        <Tabs
          tabs={isLumo() ? ['Unit Details', 'Owner Details'] : ['Info', 'Document']}
          chosen={selectedIndex}
          onChoose={this.handleIndexChange}
        />
        {this.renderUnknown() ?? (selectedIndex ? second : first)}
      </Page>
    );
  }
}

/** The second brand's card has no heading over them. */
const OwnersHeading = ({ children }: { children: string }) =>
  isLumo() ? (
    <Heading>{children}</Heading>
  ) : (
    <AppText kind="label" colour={colours.inkSoft}>
      {children}
    </AppText>
  );

const renderOwner = ({ name, ic_passport, contact, email }: UnitPerson, index: number) => (
  <View key={index} style={[styles.owner, index > 0 && styles.next]}>
    <LabelValue label="Name" value={name} />
    <LabelValue label="NRIC/PP/Reg" value={ic_passport} />
    <LabelValue label="Contact No." value={contact} />
    <LabelValue label="Email" value={email} />
  </View>
);

const styles = StyleSheet.create({
  facts: { gap: space.m },
  picture: { borderRadius: radius.m, borderWidth: 1, borderColor: colours.line, padding: space.s },
  layout: { width: '100%', height: 190 },
  whole: { position: 'absolute', right: space.s, bottom: space.s },
  document: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m, borderRadius: radius.m },
  grow: { flex: 1 },
  owner: { gap: space.s },
  next: { paddingTop: space.m, borderTopWidth: 1, borderTopColor: colours.line },
});
