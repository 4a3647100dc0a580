/*
 * Writes the rows a household starts from. `createHousehold` first derives a scope from the visit
 * and the ids, then stores the household, its owner, the features' defaults and the regular jobs
 * through that scope, in this order. Later members go through the same insert as the owner and
 * differ from it only in their role.
 */
import { randomUUID } from 'node:crypto';
import type { Insertable } from 'kysely';
import { createScope, type Scope, type Visit } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { addRegularJobs } from '../frame/jobs.ts';
import type { Tables } from '../frame/tables.ts';

type NewMember = Omit<Insertable<Tables['user']>, 'id' | 'externalId' | 'householdRole' | 'createdAt'>;
type NewHousehold = Omit<Insertable<Tables['household']>, 'id' | 'externalId' | 'createdAt'>;

export interface HouseholdIds {
  householdId: string;
  userId: string;
}

async function insertMember(scope: Scope, id: string, householdRole: 'owner' | 'member', member: NewMember) {
  // The fixed fields come after the spread, so they win over fields of the same name in `member`.
  await scope.db
    .insertInto('user')
    .values({ ...member, id, householdRole, externalId: randomUUID(), createdAt: scope.now().toISOString() })
    .execute();
  return id;
}

export const addMember = (scope: Scope, member: NewMember, id = newId()) => insertMember(scope, id, 'member', member);

/** Makes a household with its owner and every feature's defaults, and gives the owner's view of it. */
export async function createHousehold(
  visit: Visit,
  owner: NewMember,
  household: NewHousehold = {},
  ids: HouseholdIds = { householdId: newId(), userId: newId() },
): Promise<Scope> {
  const scope = createScope(visit, { ...ids, timezone: owner.timezone ?? null });
  await scope.db
    .insertInto('household')
    .values({ ...household, id: scope.householdId, externalId: randomUUID(), createdAt: scope.now().toISOString() })
    .execute();
  await insertMember(scope, scope.userId, 'owner', owner);
  // One after another, and only once both rows exist, so a feature's setup can refer to the
  // household and its owner.
  for (const feature of visit.services.features) await feature.setUpHousehold?.(scope);
  await addRegularJobs(scope.db, visit.services.features, scope.now());
  return scope;
}
