import { Refusal, type Call } from './frame';
import type { Issue, Project, Unit } from './world';
import type { Plan } from './data/plans';

/** Finds what a request names, and refuses what the user has no part in. */

const same = (id: unknown) => (each: { id: number }) => String(each.id) === String(id);

export const holds = ({ user }: Call, { owners, jointOwners, representatives, household }: Unit) =>
  [owners, jointOwners, representatives, household].some((people) => people.includes(user.username));

export function projectOf(call: Call, id: unknown): Project {
  const project = call.world.projects.find(same(id));
  if (!project?.units.some((unit) => holds(call, unit))) throw new Refusal('Project not found.');
  return project;
}

export function unitOf(call: Call, id: unknown): Unit {
  const unit = call.world.projects.flatMap((project) => project.units).find(same(id));
  if (!unit || !holds(call, unit)) throw new Refusal('Unit not found.');
  return unit;
}

/** A plan of one of the user's units, or of the common areas around them. */
export function planOf(call: Call, id: unknown): Plan {
  const plan = call.world.plans.find(same(id));
  if (!plan) throw new Refusal('Plan not found.');
  if (plan.plan_type === 'unit') unitOf(call, plan.id);
  else projectOf(call, plan.project_id);
  return plan;
}

export function issueOf(call: Call, id: unknown): Issue {
  const issue = call.world.issues.find(same(id));
  if (!issue) throw new Refusal('Issue not found.');
  unitOf(call, issue.unit_id);
  return issue;
}
