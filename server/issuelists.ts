import { planOf, unitOf } from './access';
import { issueRecord } from './defects';
import type { Endpoints } from './frame';

/** A unit's issues, and what a phone keeps of them for work without a connection. */
export const issueLists: Endpoints = {
  session: {
    '/owner/issue/getIssue': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      return call.world.issues.filter(({ unit_id }) => unit_id === unit.id).map((issue) => issueRecord(call.world, issue));
    },

    // Its `data` is a list of projects with their units.
    '/owner/offline/syncImageArray': (call) => {
      const units = (call.fields as { plan_id: unknown[] }[]).flatMap(({ plan_id }) => plan_id).map((id) => planOf(call, id));
      const issues = call.world.issues.filter(({ unit_id }) => units.some(({ id }) => id === unit_id));
      return {
        file_image: {
          plan_image: units.map(({ image }) => ({ link: image })),
          issue_image: issues.flatMap(({ before, after }) => [...before, ...after]).map(({ image }) => ({ link: image })),
        },
      };
    },
  },
};
