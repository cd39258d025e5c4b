/*
 * Gives out the settings of the emergency hotline and keeps the nominees for a check-up. Nominees
 * live in world.nominees with their unit and the number of their year. Submitting adds one to year
 * 1, and the list sorts a unit's nominees into the years that checkUp defines. Both answers go
 * through nomineeRecord, which leaves out unit and year.
 */
import { randomUUID } from 'node:crypto';
import { projectOf, unitOf } from './access';
import { isoTime } from './data/dates';
import { checkUp, type Nominee } from './data/medical';
import { Refusal, type Endpoints } from './frame';

/** The emergency hotline, and who gets a check-up. */

const nomineeRecord = ({ unit_id: _unit, year: _year, ...record }: Nominee) => record;

export const medical: Endpoints = {
  session: {
    '/owner/medical/getMedicalSosConfiguration': (call) => {
      projectOf(call, call.fields.project_id);
      return { medical_configuration: call.world.emergencyCall };
    },

    '/owner/medical/submitMedical': (call) => {
      unitOf(call, call.fields.drawing_plan_id);
      return undefined;
    },

    '/owner/medicalNominee/getMedicalNomineeList': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const { max_nominees, tnc, years } = checkUp;
      const nominees = call.world.nominees.filter(({ unit_id }) => unit_id === unit.id);
      // Years count from 1: the period at index 0 becomes year_1 and takes the nominees whose year
      // is 1. A year without nominees still appears, with an empty list.
      const medical_nominee = years.map((period, index) => [
        `year_${index + 1}`,
        { ...period, nominees: nominees.filter(({ year }) => year === index + 1).map(nomineeRecord) },
      ]);
      return { config: { tnc, total_years: years.length, max_nominees }, medical_nominee: Object.fromEntries(medical_nominee) };
    },

    // It would take the same person twice.
    '/owner/medicalNominee/submitMedicalNominee': (call) => {
      const { fields, world } = call;
      const unit = unitOf(call, fields.drawing_plan_id);
      // Absent and empty fields both read as an empty string, so one test below refuses either.
      const text = (name: string) => String(fields[name] ?? '');
      if (['name', 'ic_number', 'contact', 'email'].some((name) => !text(name))) throw new Refusal('Please fill in all fields.');
      const taken = world.nominees.filter(({ unit_id, year }) => unit_id === unit.id && year === 1);
      // The count doesn't include the new nominee, hence the >=: with a limit of 2, the second is
      // accepted and the third refused. Each unit has its own count.
      if (taken.length >= checkUp.max_nominees) throw new Refusal('All nominees of this year have been submitted.');
      const nominee: Nominee = {
        id: world.newId(),
        unit_id: unit.id,
        year: 1,
        status: 'submitted',
        name: text('name'),
        ic_number: text('ic_number'),
        contact: text('contact'),
        email: text('email'),
        uuid: randomUUID(),
        qr_status: 'Available',
        submit_at: isoTime(new Date()),
      };
      world.nominees.push(nominee);
      return { medical_nominee: nomineeRecord(nominee) };
    },
  },
};
