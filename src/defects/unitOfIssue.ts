import { Global } from '@/core/Global';
import { asList, idsOf, sameId, serverId, type Id, type IssueRecord } from '@/core/records';
import { factsOf, type UnitFacts } from '@/core/unit/chosen';
import { keptData } from '@/core/unit/data';
import { ownProjects } from '@/core/unit/ownUnits';

/**
 * The unit with an issue: a message may have led to one of another unit than the chosen one. An issue of a common area
 * stands in the lists of the units there. A home in which the user is a resident is none of their units: there the message
 * tells whose list has the issue.
 */
export function unitOfIssue(issue: Partial<IssueRecord>, listedIn?: Id): UnitFacts {
  const units = asList(ownProjects()).flatMap(({ unit }) => idsOf(unit));
  const lists = (unit: Id) => !!keptData('issues', unit)?.some((each) => sameId(serverId(each), serverId(issue)));
  return factsOf(units.find((id) => sameId(id, issue.plan_id)) ?? (listedIn || [Global.UNIT_ID, ...units].find(lists)));
}
