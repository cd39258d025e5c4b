import { View } from 'react-native';
import { AppText, Card, Heading, LabelValue, Page, StatusPill } from '@/kit';
import type { Id } from '@/core/records';
import { Screen } from '@/core/Screen';
import type { KeptNominee } from './nominees';

interface Params {
  item: Partial<KeptNominee> & { id?: Id };
}

/** One nominee, as the phone keeps it. */
export class MedicalNomineeDetailsScreen extends Screen<Params> {
  static sameFor = ({ item }: Partial<Params>) => item?.id;

  protected pageName = 'Medical Nominee Details';

  render() {
    const { id = '', status = '', register_date, unit_no, name, nric, contact_no, email } = this.params.item ?? {};
    return (
      <Page title="Nominee Details" left="back" onLeft={this.back} scroll>
        <Card>
          <View style={{ flexDirection: 'row', justifyContent: 'space-between' }}>
            <AppText kind="heading">{`Nominee ${id}`}</AppText>
            <StatusPill status={status} colour={status === 'Active' ? '#58BA63' : '#F07C22'} />
          </View>
          <LabelValue label="Registered On" value={register_date} />
          <LabelValue label="Unit No." value={unit_no} />
        </Card>
        <Heading>Personal Information</Heading>
        <Card>
          <LabelValue label="Name" value={name} />
          <LabelValue label="NRIC No." value={nric} />
          <LabelValue label="Contact No." value={contact_no} />
          <LabelValue label="Email" value={email} />
        </Card>
      </Page>
    );
  }
}
