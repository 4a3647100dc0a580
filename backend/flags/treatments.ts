import type { Scope, Services, Visit } from '../frame/context.ts';
import type { Feature, Flag } from '../frame/feature.ts';
import { defineLoader } from '../frame/loaders.ts';
import type { Db } from '../frame/tables.ts';

const EVERYONE = 'everyone';

export const FLAGS_CHANGED = 'flagsChanged';

type Treatments = Record<string, { treatment: string; config: string | null }>;

const toTreatment = ({ treatment, config }: Flag) => ({
  treatment,
  config: config === undefined ? null : JSON.stringify(config),
});

/**
 * Every flag as someone sees it: the features' own treatments, under the table's rows for everyone, under those for
 * the device, under those for the household, under what the settings settle. `key` is a member's external id, or anything else while signed out.
 */
export async function readTreatments(
  { features, settings }: Services,
  db: Db,
  { key, deviceId }: { key?: string | null; deviceId?: string | null },
): Promise<Treatments> {
  const user = key
    ? await db.selectFrom('user').select('householdId').where('externalId', '=', key).executeTakeFirst()
    : undefined;
  const audiences = [EVERYONE, deviceId, user ? user.householdId : key].flatMap((audience) => audience || []);
  const rows = await db.selectFrom('flag').selectAll().where('audience', 'in', audiences).execute();
  rows.sort((one, other) => audiences.indexOf(one.audience) - audiences.indexOf(other.audience));

  const list = (flagsOf: (feature: Feature) => Record<string, Flag> | undefined) =>
    features.flatMap((feature) =>
      Object.entries(flagsOf(feature) ?? {}).map(([name, flag]) => [name, toTreatment(flag)] as const),
    );
  return Object.fromEntries([
    ...list(({ flags }) => flags),
    ...rows.map(({ name, treatment, config }) => [name, { treatment, config }] as const),
    ...list(({ settledFlags }) => settledFlags?.(settings)),
  ]);
}

const loadIsOn = defineLoader(async ({ features, db, householdId }, names) => {
  const rows = await db
    .selectFrom('flag')
    .selectAll()
    .where('name', 'in', names)
    .where('audience', 'in', [EVERYONE, householdId])
    .execute();
  const treatmentOf = (name: string) => {
    const own = rows.filter((row) => row.name === name);
    const row = own.find(({ audience }) => audience === householdId) ?? own[0];
    return (row ?? features.find(({ flags }) => flags?.[name])?.flags?.[name])?.treatment;
  };
  return new Map(names.map((name) => [name, treatmentOf(name) === 'on']));
});

/** Whether a flag is on for a household, for what the server works out by it. */
export const isOn = async (scope: Scope, name: string) => (await loadIsOn(scope, name)) ?? false;

/** Sets a flag for an audience; running apps hear of it at once. */
export async function setFlag(visit: Visit, audience: string, name: string, flag: Flag) {
  const values = toTreatment(flag);
  await visit.unscopedDb
    .insertInto('flag')
    .values({ audience, name, ...values })
    .onConflict((conflict) => conflict.doUpdateSet(values))
    .execute();
  visit.afterCommit(() => visit.services.events.emit(FLAGS_CHANGED));
}
