import type { Brand } from '../frame';
import type { Project, Unit } from '../world';
import { day } from './dates';

/** The developments of each brand. Ids are the same under both, so that one test serves both. */

interface Development {
  name: string;
  address: string;
}

const developments: Record<Brand, Development[]> = {
  tenvara: [
    { name: 'Residensi Teratai Biru', address: 'Jalan Teratai Biru 2, Bandar Tasik Jernih, 40990 Selangor' },
    { name: 'Taman Seri Meranti', address: 'Persiaran Meranti, Bandar Bukit Lestari, 43990 Selangor' },
    { name: 'The Kemuning Loft', address: 'Jalan Kemuning Perdana, Kota Indera, 52990 Kuala Lumpur' },
    { name: 'Puncak Kasturi', address: 'Jalan Puncak Kasturi 1, Bandar Rimba Hijau, 47990 Selangor' },
    { name: 'Laman Delima', address: 'Lorong Delima 5, Taman Sungai Tenang, 70990 Negeri Sembilan' },
    { name: 'Residensi Bayu Senja', address: 'Persiaran Bayu, Tanjung Cahaya, 11990 Pulau Pinang' },
    { name: 'Casa Angsana', address: 'Jalan Angsana Utama, Bandar Iskara, 81990 Johor' },
    { name: 'Nadi Square Suites', address: 'Jalan Nadi 3, Kota Indera, 52990 Kuala Lumpur' },
  ],
  lumo: [
    { name: 'Cendana Heights', address: 'Jalan Cendana Utama, Bandar Cendana, 48990 Selangor' },
    { name: 'Cendana Parkhomes', address: 'Lorong Cendana 7, Bandar Cendana, 48990 Selangor' },
    { name: 'Lakeside Verde', address: 'Persiaran Tasik Verde, Bandar Cendana, 48990 Selangor' },
    { name: 'Aurora Residences', address: 'Jalan Aurora, Kota Indera, 52990 Kuala Lumpur' },
    { name: 'Willow Terraces', address: 'Lorong Willow 2, Bandar Bukit Lestari, 43990 Selangor' },
    { name: 'Harbour Nine', address: 'Persiaran Pelabuhan, Tanjung Cahaya, 11990 Pulau Pinang' },
    { name: 'Sunbird Suites', address: 'Jalan Sunbird, Bandar Iskara, 81990 Johor' },
    { name: 'Orchard Row', address: 'Jalan Orchard 4, Taman Sungai Tenang, 70990 Negeri Sembilan' },
  ],
};

/** Module keys of a project; their ids order the tiles after the fixed ones. */
const everyModule = [
  'community-notice',
  'visitor-management',
  'facilityV2',
  'billing',
  'e-users',
  'e-form',
  'project-progress',
  'intercom',
  'security-alert',
  'medical-sos',
  'medical-checkup',
];
const modules = (names: string[]) => names.map((name) => ({ id: 7 + everyModule.indexOf(name), name }));

type SampleUnit = Partial<Unit> & Pick<Unit, 'id' | 'block' | 'level' | 'unit' | 'owners'>;

const handedOver: Partial<Unit> = { clearance_letter: '1', handover_status: 'handed over' };

/** Handed over three months ago: defects can be lodged. */
const liable: Partial<Unit> = {
  ...handedOver,
  dlp_status: 1,
  dlp_start_date: day(-92),
  dlp_expiry_date: day(638),
  dlp_extend_date: day(638),
  dlp_post_end_date: day(668),
};

const units: Record<number, SampleUnit[]> = {
  101: [
    {
      id: 1001,
      block: 'A',
      level: '12',
      unit: '05',
      owners: ['owner'],
      jointOwners: ['joint'],
      representatives: ['agent'],
      household: ['resident', 'tenant'],
      ...liable,
    },
    // The clearance letter is out: the handover can be booked.
    { id: 1002, block: 'A', level: '15', unit: '08', owners: ['owner'], representatives: ['agent'], clearance_letter: '1' },
    // The same, and it is booked.
    { id: 1007, block: 'A', level: '16', unit: '02', owners: ['owner'], clearance_letter: '1' },
    // Still being finished.
    { id: 1003, block: 'B', level: '3', unit: '02', owners: ['owner'] },
    { id: 1004, block: 'B', level: '8', unit: '11', owners: ['single'], ...liable },
    { id: 1005, block: 'B', level: '21', unit: '03', owners: ['first'], clearance_letter: '1' },
    { id: 1006, block: 'A', level: '30', unit: '01', owners: ['many'], ...liable },
    // Bought by people who have no account yet.
    { id: 1008, block: 'A', level: '18', unit: '09', owners: [], ...liable },
    { id: 1009, block: 'B', level: '6', unit: '10', owners: [], ...liable },
  ],
  102: [
    // The defect-liability period is over.
    {
      id: 1011,
      block: '',
      level: '',
      unit: '27',
      name: 'No. 27',
      owners: ['owner'],
      ...handedOver,
      dlp_status: 1,
      dlp_start_date: day(-940),
      dlp_expiry_date: day(-210),
      dlp_extend_date: day(-180),
      dlp_post_end_date: day(-150),
    },
    // Over too, but extended for this owner.
    {
      id: 1012,
      block: '',
      level: '',
      unit: '29',
      name: 'No. 29',
      owners: ['owner'],
      ...handedOver,
      dlp_status: 1,
      dlp_start_date: day(-760),
      dlp_expiry_date: day(-30),
      dlp_extend_date: day(60),
      dlp_post_end_date: day(90),
      owner_add_issue_dlp: 1,
    },
    { id: 1013, block: '', level: '', unit: '3A', name: 'No. 3A', owners: ['many'], ...liable },
  ],
  103: [{ id: 1021, block: 'C', level: '5', unit: '12', owners: ['many'], ...liable }],
  104: [
    { id: 1031, block: 'A', level: '9', unit: '01', owners: ['many'], ...liable },
    { id: 1032, block: 'A', level: '9', unit: '02', owners: ['many'], clearance_letter: '1' },
  ],
  105: [{ id: 1041, block: '', level: '', unit: '14', name: 'No. 14', owners: ['many'], ...liable }],
  106: [{ id: 1051, block: 'T1', level: '33', unit: '07', owners: ['many'] }],
  107: [{ id: 1061, block: 'D', level: '2', unit: '06', owners: ['many'], ...liable }],
  108: [{ id: 1071, block: 'A', level: '18', unit: '20', owners: ['many'], clearance_letter: '1' }],
};

export function sampleProjects(brand: Brand): Project[] {
  return developments[brand].map(({ name, address }, index) => {
    const id = 101 + index;
    return {
      id,
      project_name: name,
      address,
      logo: `/media/projects/${brand}-${(index % 4) + 1}.png`,
      modules: modules(index === 0 ? everyModule : ['community-notice', 'billing', 'project-progress']),
      units: (units[id] ?? []).map((unit) => ({
        project_id: id,
        name: [unit.block, unit.level, unit.unit].join('-'),
        lot_id: unit.id + 4000,
        dlp_status: 0,
        dlp_start_date: '',
        dlp_expiry_date: '',
        dlp_extend_date: '',
        dlp_post_end_date: '',
        owner_add_issue_dlp: 0,
        owner_add_issue_post_dlp: 0,
        clearance_letter: '0',
        clearance_letter_issuance_message:
          'Your unit is being prepared. We will notify you once the clearance letter is issued and the handover can be booked.',
        handover_status: 'not handed over',
        layout: unit.block ? (['B', 'D'].includes(unit.block) ? 'Type B' : 'Type A') : 'Type T',
        water_text: name,
        jointOwners: [],
        representatives: [],
        household: [],
        ...unit,
      })),
    };
  });
}
