import { sumBy } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { QueryGoalReconciliationHistoryArgs, ReconcileExternalSpendingInput } from '../generated/resolvers.ts';
import { settle } from './accountLinks.ts';
import { loadWaiting } from './accountMoney.ts';

/** The covers with their amounts and the events that they cover, oldest events first. */
const loadCoveredEvents = defineListLoader(
  ({ db }, coverIds) =>
    db
      .selectFrom('savingsGoalCoveredEvent as covered')
      .innerJoin('savingsGoalEvent as event', 'event.id', 'covered.eventId')
      .select(['covered.coverId', 'covered.eventId', 'covered.cents', 'event.transactionId'])
      .where('covered.coverId', 'in', coverIds)
      .orderBy('event.date')
      .orderBy('event.id')
      .execute(),
  ({ coverId }) => coverId,
);

const selectCovers = ({ db }: Scope) =>
  db
    .selectFrom('savingsGoalCover as cover')
    .leftJoin('transaction', 'transaction.id', 'cover.transactionId')
    .leftJoin('category', 'category.id', 'transaction.categoryId')
    .leftJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
    .selectAll('cover')
    .select(['transaction.cents', 'transaction.accountId as paidFrom', 'categoryGroup.type as categoryType']);

type Cover = Awaited<ReturnType<ReturnType<typeof selectCovers>['execute']>>[number];

const withEvents = (scope: Scope, covers: Cover[]) =>
  Promise.all(
    covers.map(async (cover) => {
      const events = await loadCoveredEvents(scope, cover.id);
      return { ...cover, events, coveredCents: sumBy(events, ({ cents }) => cents) };
    }),
  );

export type CoverWithEvents = Awaited<ReturnType<typeof withEvents>>[number];

export async function listCovers(scope: Scope, { accountId, startDate, endDate }: QueryGoalReconciliationHistoryArgs) {
  const covers = await selectCovers(scope)
    .$if(Boolean(accountId), (query) => query.where('cover.accountId', '=', accountId ?? ''))
    .$if(Boolean(startDate), (query) => query.where('cover.createdAt', '>=', startDate ?? ''))
    .$if(Boolean(endDate), (query) => query.where('cover.createdAt', '<', shiftDay(endDate ?? '', { days: 1 })))
    .orderBy('cover.createdAt', 'desc')
    .orderBy('cover.id', 'desc')
    .execute();
  return withEvents(scope, covers);
}

export async function readCover(scope: Scope, id: string) {
  const [cover] = await withEvents(scope, await selectCovers(scope).where('cover.id', '=', id).execute());
  return cover ?? null;
}

/** Spreads an amount over the waiting events, the oldest first, and takes it from what is open of them. */
function share(coverId: string, cents: number, waiting: { id: string; openCents: number }[]) {
  let left = cents;
  return waiting.flatMap((event) => {
    const part = Math.min(left, event.openCents);
    if (part <= 0) return [];
    left -= part;
    event.openCents -= part;
    return { coverId, eventId: event.id, cents: part };
  });
}

/** Ties goal spending from other accounts to the transfer that paid for it. */
export async function coverSpending(
  scope: Scope,
  { spendingEventIds, reconciliationTransactionId: transactionId }: ReconcileExternalSpendingInput,
) {
  const transfer = found(
    await scope.db
      .selectFrom('transaction')
      .innerJoin('category', 'category.id', 'transaction.categoryId')
      .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
      .select(['transaction.accountId', 'transaction.cents', 'transaction.hasSplits', 'categoryGroup.type'])
      .where('transaction.id', '=', transactionId)
      .executeTakeFirst(),
    'transaction',
  );
  if (transfer.type !== 'transfer' || transfer.cents >= 0 || transfer.hasSplits) {
    throw new Refusal('Please choose a transfer out of this account.');
  }
  const used = scope.db.selectFrom('savingsGoalCover').select('id').where('transactionId', '=', transactionId);
  if (await used.executeTakeFirst()) throw new Refusal('This transfer has already covered other spending.');

  const waiting = await loadWaiting(scope, transfer.accountId);
  const chosen = waiting.filter(({ id, openCents }) => spendingEventIds.includes(id) && openCents > 0);
  if (chosen.length === 0 || chosen.length < new Set(spendingEventIds).size) {
    throw new Refusal('This spending has changed in the meantime. Please open it again.');
  }
  const cover = { id: newId(), accountId: transfer.accountId, transactionId, createdAt: scope.now().toISOString() };
  await scope.db.insertInto('savingsGoalCover').values(cover).execute();
  await insertMany(scope.db, 'savingsGoalCoveredEvent', share(cover.id, -transfer.cents, chosen));
  await settle(scope);
}

/** Lets the spending that a transfer covered wait again. */
export async function uncover(scope: Scope, transactionId: string) {
  const removal = scope.db.deleteFrom('savingsGoalCover').where('transactionId', '=', transactionId).returning('id');
  found(await removal.executeTakeFirst(), 'reconciliation');
  await settle(scope);
}

/** A transfer that covers nothing any more can be chosen again. */
export async function dropUnusedCovers({ db }: Scope) {
  await db
    .deleteFrom('savingsGoalCover')
    .where('id', 'not in', db.selectFrom('savingsGoalCoveredEvent').select('coverId'))
    .execute();
}

/** After an edit to a transfer or to what it covers: it covers the same events again, as far as it goes now. */
export async function renewCovers(scope: Scope, transactionIds: string[]) {
  const covers = await withEvents(
    scope,
    await selectCovers(scope)
      .where((eb) =>
        eb.or([
          isAmong('cover.transactionId', transactionIds),
          eb(
            'cover.id',
            'in',
            eb
              .selectFrom('savingsGoalCoveredEvent as covered')
              .innerJoin('savingsGoalEvent as event', 'event.id', 'covered.eventId')
              .select('covered.coverId')
              .where(isAmong('event.transactionId', transactionIds)),
          ),
        ]),
      )
      .orderBy('cover.createdAt')
      .execute(),
  );
  if (covers.length === 0) return false;

  const ids = covers.map(({ id }) => id);
  await scope.db.deleteFrom('savingsGoalCoveredEvent').where(isAmong('coverId', ids)).execute();
  const accountIds = [...new Set(covers.map(({ accountId }) => accountId))];
  const waiting = (await Promise.all(accountIds.map((id) => loadWaiting(scope, id)))).flat();
  const parts = covers.flatMap(({ id, accountId, paidFrom, cents, categoryType, transactionId, ...cover }) => {
    const isTransfer = paidFrom === accountId && categoryType === 'transfer';
    const eventIds = cover.events.map(({ eventId }) => eventId);
    const amount = transactionId ? (isTransfer ? -(cents ?? 0) : 0) : cover.coveredCents;
    return share(
      id,
      amount,
      waiting.filter((event) => eventIds.includes(event.id)),
    );
  });
  await insertMany(scope.db, 'savingsGoalCoveredEvent', parts);
  await dropUnusedCovers(scope);
  return true;
}
