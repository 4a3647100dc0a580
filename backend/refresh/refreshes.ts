/*
 * Starts account refreshes, limits how often they can be asked for and reports their progress.
 * `schedule` writes one `refresh` row and one `accountRefresh` row per account, and both entry
 * points go through it after their checks. A null outcome marks an unfinished row, which
 * `settleRefreshes` fills in later. Nothing advances a stage in the database: `stageOf` works it
 * out from the start time whenever it is read.
 */
import type { Updateable } from 'kysely';
import { listAccounts, requireAccount, type Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { HOUR_MS, MINUTE_MS, stampAfter } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { Refusal, tooManyRequests } from '../frame/refusal.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { isAtPlaid, isSyncDisabled, loadCredential } from '../institutions/institutions.ts';

export type AccountRefresh = Row<'accountRefresh'>;

/** The accounts start one after another within this time, however many there are. */
const STARTS_WITHIN_MS = 9_000;
/**
 * Both the planned length of a refresh and the time over which `stageOf` spreads the stages.
 */
const ACCOUNT_TAKES_MS = 6_000;
/** For so long a real institution's news may take. */
const PATIENCE_MS = 10 * MINUTE_MS;
const STAGES = ['requesting_data', 'connecting', 'downloading'] as const;

/**
 * An account whose credential isn't found can't be refreshed, just like one that is closed,
 * deleted or has its sync disabled.
 */
export async function canBeRefreshed(scope: Scope, { credentialId, closedOn, deletedAt }: Account) {
  if (closedOn !== null || deletedAt !== null) return false;
  const credential = await loadCredential(scope, credentialId);
  return credential !== null && !isSyncDisabled(credential);
}

export const loadUnfinished = defineListLoader(
  ({ db }, accountIds) =>
    db
      .selectFrom('accountRefresh')
      .selectAll()
      .where('outcome', 'is', null)
      .where('accountId', 'in', accountIds)
      .execute(),
  ({ accountId }) => accountId,
);

/**
 * One row without an outcome is enough, whether it came from a refresh of one account or of all.
 */
export async function isAnySyncing({ db }: Scope) {
  return Boolean(await db.selectFrom('accountRefresh').select('id').where('outcome', 'is', null).executeTakeFirst());
}

/**
 * Refreshes of a single account are left out, so their ids find nothing here either.
 */
const selectOperations = ({ db }: Scope) => db.selectFrom('refresh').selectAll().where('isForAll', '=', true);

/**
 * The highest id is taken as the latest, so ids must sort in the order in which they were made.
 */
const findLatestOperation = (scope: Scope) => selectOperations(scope).orderBy('id', 'desc').limit(1).executeTakeFirst();

/** A refresh that failed doesn't count, so that it can be tried again at once. */
async function listRefreshedWithinHour({ db, now }: Scope) {
  // `is not` lets null through as well, so an account whose refresh is still unfinished counts as
  // refreshed.
  const recent = await db
    .selectFrom('accountRefresh')
    .innerJoin('refresh', 'refresh.id', 'accountRefresh.refreshId')
    .select('accountId')
    .where('refresh.createdAt', '>', stampAfter(now(), -HOUR_MS))
    .where('outcome', 'is not', 'skipped')
    .where('outcome', 'is not', 'errored')
    .execute();
  return new Set(recent.map(({ accountId }) => accountId));
}

/** Tells the connections whose news are fetched by a job, and gives their accounts. */
async function askConnections(scope: Scope, accounts: Account[]) {
  const credentials = await Promise.all(accounts.map(({ credentialId }) => loadCredential(scope, credentialId)));
  const real = credentials.flatMap((credential) =>
    credential && isAtPlaid(credential.institutionId) ? credential.id : [],
  );
  // Several accounts can share a connection, so the ids are made unique. The features are told one
  // after another.
  for (const feature of scope.features) await feature.onNewsWanted?.(scope, [...new Set(real)]);
  return new Set(accounts.filter(({ credentialId }) => real.includes(credentialId ?? '')).map(({ id }) => id));
}

export async function schedule(scope: Scope, accounts: Account[], isForAll: boolean, skipped = new Set<string>()) {
  const now = scope.now();
  const refresh = { id: newId(), isForAll, createdAt: now.toISOString() };
  await scope.db.insertInto('refresh').values(refresh).execute();
  // Asked before the rows are built, because the answer decides each `endsAt`. Skipped accounts
  // don't cause their connection to be asked.
  const asked = await askConnections(
    scope,
    accounts.filter(({ id }) => !skipped.has(id)),
  );
  const rows = accounts.map(({ id: accountId }, index) => {
    const row = { id: newId(), refreshId: refresh.id, accountId };
    // A skipped account has its outcome from the start, so it counts as completed at once.
    if (skipped.has(accountId)) {
      return { ...row, startsAt: refresh.createdAt, endsAt: refresh.createdAt, outcome: 'skipped' as const };
    }
    // With three accounts the waits are 0, 3,000 and 6,000 ms, and those not asked end at 6,000,
    // 9,000 and 12,000. Skipped accounts keep their place in the index.
    const waitMs = (index / accounts.length) * STARTS_WITHIN_MS;
    return {
      ...row,
      startsAt: stampAfter(now, waitMs),
      endsAt: stampAfter(now, asked.has(accountId) ? PATIENCE_MS : waitMs + ACCOUNT_TAKES_MS),
      outcome: null,
    };
  });
  await insertMany(scope.db, 'accountRefresh', rows);
  return refresh.id;
}

export async function refreshAccount(scope: Scope, accountId: string) {
  const account = await requireAccount(scope, accountId);
  if (!(await canBeRefreshed(scope, account))) throw new Refusal("This account can't be refreshed.");
  // The account's screen reads the code from the payload.
  if ((await listRefreshedWithinHour(scope)).has(accountId)) throw tooManyRequests({ asGraphQlError: false });
  await schedule(scope, [account], false);
}

/** Gives the operation's id. An account that was refreshed on its own within the hour is skipped. */
export async function refreshAllAccounts(scope: Scope) {
  const latest = await findLatestOperation(scope);
  // Only the latest refresh of all accounts counts here. One that is exactly an hour old no longer
  // blocks.
  if (latest && latest.createdAt > stampAfter(scope.now(), -HOUR_MS)) throw tooManyRequests();
  const accounts = await listAccounts(scope);
  const isIncluded = await Promise.all(accounts.map((account) => canBeRefreshed(scope, account)));
  const included = accounts.filter((_, index) => isIncluded[index]);
  return schedule(scope, included, true, await listRefreshedWithinHour(scope));
}

export function stageOf({ outcome, startsAt }: AccountRefresh, now: Date) {
  if (outcome) return outcome;
  // 2,500 ms after the start, progress is about 0.42, which times three stages gives index 1,
  // 'connecting'. After 6,000 ms the index runs past the list, and 'downloading' stays until there
  // is an outcome.
  const progress = (now.getTime() - Date.parse(startsAt)) / ACCOUNT_TAKES_MS;
  return progress < 0 ? 'waiting' : (STAGES[Math.floor(progress * STAGES.length)] ?? 'downloading');
}

/** Ends what members have asked for an account, once its news are there or can't be had. */
export const settleRefreshes = (scope: Scope, accountId: string, result: Updateable<Tables['accountRefresh']>) =>
  scope.db
    .updateTable('accountRefresh')
    .set(result)
    .where('accountId', '=', accountId)
    .where('outcome', 'is', null)
    .execute();

/** A refresh of all accounts with its progress; without an id, the latest one. */
export async function readOperation(scope: Scope, id?: string) {
  const operation = await (id === undefined
    ? findLatestOperation(scope)
    : selectOperations(scope).where('id', '=', id).executeTakeFirst());
  if (!operation) return null;
  const accounts = await scope.db
    .selectFrom('accountRefresh')
    .selectAll()
    .where('refreshId', '=', operation.id)
    .orderBy('id')
    .execute();
  // Any outcome completes an account, 'errored' and 'skipped' too. An operation without accounts
  // is 'completed' straight away, as 0 equals 0.
  const completedAccountCount = accounts.filter(({ outcome }) => outcome).length;
  const state = completedAccountCount === accounts.length ? 'completed' : 'in_progress';
  return { ...operation, accounts, state, completedAccountCount, totalAccountCount: accounts.length };
}
