import { setImmediate } from 'node:timers/promises';
import type { Scope } from '../frame/context.ts';
import { HOUR_MS, shiftDay, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineJob } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import { selectExisting, selectTotals } from '../transactions/filters.ts';
import { matchStreams } from './matching.ts';
import { findRhythms } from './contracts.ts';
import type { Rhythm } from './rhythm.ts';
import { listStreams, selectTransferCategories } from './streams.ts';

/** Long enough to see a yearly bill three times. */
const HISTORY = { months: -26 };
const MIN_PAYMENTS = 3;
/** Nothing that comes once a week has come so often. */
const MAX_PAYMENTS = 2000;
/** Few enough that nobody notices the wait. */
const MERCHANTS_PER_TRANSACTION = 10;

const KEY = 'latest';

type Found = Rhythm & { merchantId: string };

/** Merchants of which nobody has said yet whether they are recurring, and that are seen seldom enough to be. */
export async function listCandidates(scope: Scope) {
  const { db } = scope;
  const taken = db.selectFrom('recurringStream').select('merchantId').where('merchantId', 'is not', null);
  const rows = await selectTotals(scope)
    .select('merchantId')
    .where('merchantId', 'not in', taken.$castTo<{ merchantId: string }>())
    .groupBy('merchantId')
    .having((eb) => eb.between(eb.fn.sum('count'), MIN_PAYMENTS, MAX_PAYMENTS))
    .execute();
  return rows.map(({ merchantId }) => merchantId);
}

/** The rhythms of those merchants that have one. Money that moves between the household's accounts is left aside. */
export async function searchRhythms(scope: Scope, merchantIds: string[]): Promise<Found[]> {
  const today = scope.today();
  const payments = await selectExisting(scope)
    .select(['merchantId', 'date', 'cents'])
    .where(isAmong('merchantId', merchantIds))
    .where('date', '>=', shiftDay(today, HISTORY))
    .where('date', '<=', today)
    .where('parentId', 'is', null)
    .where('categoryId', 'not in', selectTransferCategories(scope))
    .orderBy('date')
    .execute();
  return [...Map.groupBy(payments, ({ merchantId }) => merchantId)].flatMap(([merchantId, ofMerchant]) => {
    const income = ofMerchant.filter(({ cents }) => cents > 0);
    const expenses = ofMerchant.filter(({ cents }) => cents < 0);
    const rhythms = findRhythms(expenses.length >= income.length ? expenses : income, today);
    return rhythms.map((rhythm) => ({ ...rhythm, merchantId }));
  });
}

export const addStreams = ({ db, now }: Scope, found: Found[], reviewStatus: 'pending' | 'approved') =>
  insertMany(
    db,
    'recurringStream',
    found.map((rhythm) => ({ ...rhythm, id: newId(), reviewStatus, createdAt: now().toISOString() })),
  );

/** Looks through the household's history for regular payments and income, which then wait for a review. */
export const searchMerchants = defineJob<{ isAutomatic?: boolean }>({
  name: 'recurring.searchMerchants',
  async run({ data, transact, signal }) {
    if (data.isAutomatic) await transact((scope) => noteStart(scope, null));
    const candidates = await transact(listCandidates);
    const found: Found[] = [];
    for (let start = 0; start < candidates.length; start += MERCHANTS_PER_TRANSACTION) {
      signal.throwIfAborted();
      const merchantIds = candidates.slice(start, start + MERCHANTS_PER_TRANSACTION);
      found.push(...(await transact((scope) => searchRhythms(scope, merchantIds))));
      // Lets the requests in that have come meanwhile.
      await setImmediate();
    }
    await transact(async (scope) => {
      // A member may have been quicker with one of them.
      const free = new Set(await listCandidates(scope));
      const added = found.filter(({ merchantId }) => free.has(merchantId));
      await addStreams(scope, added, 'pending');
      const finishedAt = scope.now().toISOString();
      await scope.db.updateTable('recurringSearch').set({ finishedAt, createdCount: added.length }).execute();
    });
  },
  async giveUp({ db, now }) {
    await db.updateTable('recurringSearch').set({ finishedAt: now().toISOString(), createdCount: 0 }).execute();
  },
});

export const readSearch = ({ db }: Scope) => db.selectFrom('recurringSearch').selectAll().executeTakeFirst();

/** Without a time for the next search, an earlier one's holds. */
async function noteStart(scope: Scope, nextAt: string | null) {
  const startedAt = scope.now().toISOString();
  const known = await readSearch(scope);
  const values = { startedAt, nextAt: nextAt ?? known?.nextAt ?? null, finishedAt: null, createdCount: null };
  await scope.db
    .insertInto('recurringSearch')
    .values(values)
    .onConflict((conflict) => conflict.column('householdId').doUpdateSet(values))
    .execute();
}

export async function startSearch(scope: Scope) {
  const known = await readSearch(scope);
  if (known?.nextAt && known.nextAt > scope.now().toISOString()) {
    throw new Refusal('The last search was less than an hour ago. Please try again later.');
  }
  await noteStart(scope, stampAfter(scope.now(), HOUR_MS));
  await scope.schedule(searchMerchants, {}, { key: KEY });
}

/** After a first import, without making anybody wait for the next search. */
export const scheduleSearch = (scope: Scope) => scope.schedule(searchMerchants, { isAutomatic: true }, { key: KEY });

/** For a household whose history comes with its streams. */
export const cancelSearch = ({ db }: Scope) =>
  db.deleteFrom('job').where('name', '=', searchMerchants.name).where('key', '=', KEY).execute();

/** Forgets the last search, and on demand all that was found or entered for merchants. */
export async function resetSearch(scope: Scope, deleteStreams: boolean) {
  const { db } = scope;
  await db.deleteFrom('recurringSearch').execute();
  if (!deleteStreams) return;
  const ofMerchants = await listStreams(scope, { includePending: true });
  await matchStreams(
    scope,
    ofMerchants.map((stream) => ({ ...stream, reviewStatus: 'dismissed' })),
  );
  await db.deleteFrom('recurringStream').where('merchantId', 'is not', null).execute();
}
