import { asList, sameId, type CommonAreaPlan, type CommonAreaPlans, type Id, type UnitPlan } from '@/core/records';
import { keptData } from '@/core/unit/data';

/** A project's common-area plans: those with marks that lead to other plans are looked through first. */
const listsOf = (plans: CommonAreaPlans) => [asList(plans.common_area_with_drill), asList(plans.common_area_without_drill)];

/** The set is of use only when both of its lists hold plans. */
export const isSetUp = (plans: CommonAreaPlans): boolean => listsOf(plans).every((list) => list.length > 0);

export const startingPlan = (plans: CommonAreaPlans): CommonAreaPlan | undefined =>
  listsOf(plans)
    .flat()
    .find((plan) => sameId(plan.default, '1'));

export const planById = (plans: CommonAreaPlans, id: Id | undefined): CommonAreaPlan | undefined =>
  listsOf(plans)
    .flat()
    .find((plan) => sameId(plan.id, id));

/** A plan as the phone has it now: that of a unit, or of a common area of the project. */
export const keptPlan = ({ plan_id, project_id }: { plan_id: Id; project_id: Id }): UnitPlan | undefined =>
  keptData('plan', plan_id) ?? planById(keptData('commonAreas', project_id) ?? {}, plan_id);
