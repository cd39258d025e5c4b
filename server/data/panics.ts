import { day } from './dates';

/** Somebody called the security staff. */
export interface Panic {
  id: number;
  unit_id: number;
  type: string;
  /** "2025-03-09 14:05:00" */
  created_at: string;
  updated_at: string;
  owner_name: string;
  guard_name?: string;
}

const alert = (id: number, when: string, from: string, to: string, guard_name?: string): Panic => ({
  id,
  unit_id: 1001,
  type: 'Panic Alert',
  created_at: `${when} ${from}`,
  updated_at: `${when} ${to}`,
  owner_name: 'Nur Aisyah binti Rahman',
  guard_name,
});

export const samplePanics = (): Panic[] => [
  alert(501, day(-64), '00:01:00', '00:07:40', 'Ravi Chandran'),
  alert(502, day(-9), '09:10:00', '09:14:25', 'Azlan Shah bin Yusof'),
  alert(503, day(-9), '21:40:12', '21:52:03', 'Suresh Kumar'),
];
