import { difference, differenceBy } from 'es-toolkit';
import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { hasArrived } from '../transactions/filters.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { learnTerms } from './learning.ts';
import { pairTogether } from './pairing.ts';
import { followPauses } from './pauses.ts';
import { isApproved, listOthersOfMerchants, requireStream, type Stream } from './streams.ts';

/** Marks transactions and their parts as recurring or not, except where a member has said which. */
async function markTransactions(scope: Scope, ids: string[], isRecurring: boolean) {
  if (ids.length === 0) return;
  const rows = await scope.db
    .selectFrom('transaction')
    .select('id')
    .where(({ or }) => or([isAmong('id', ids), isAmong('parentId', ids)]))
    .where('isRecurring', '!=', isRecurring)
    .where('id', 'not in', scope.db.selectFrom('recurringChoice').select('transactionId'))
    .execute();
  await changeTransactions(
    scope,
    rows.map(({ id }) => id),
    { isRecurring },
    'refresh',
  );
}

/** What is about to be deleted, and so completes nothing any more. */
interface Leaving {
  transactionIds?: string[];
  accountId?: string;
}

/** Finds for each of these streams that has a merchant which payments complete its occurrences. */
async function pairStreams(scope: Scope, streams: Stream[], { transactionIds, accountId }: Leaving) {
  const { db } = scope;
  const byMerchant = Map.groupBy(
    streams.filter((stream) => stream.merchantId && isApproved(stream)),
    ({ merchantId }) => merchantId ?? '',
  );
  const ofStreams = isAmong('streamId', streams);
  const rows = await db
    .selectFrom('transaction')
    .leftJoin('recurringMatch', 'recurringMatch.transactionId', 'transaction.id')
    .leftJoin('recurringChoice', 'recurringChoice.transactionId', 'transaction.id')
    .select(['id', 'transaction.date', 'cents', 'merchantId', 'accountId'])
    .select(['isRecurring', 'recurringChoice.transactionId as chosenId'])
    .where(isAmong('merchantId', [...byMerchant.keys()]))
    .where('parentId', 'is', null)
    .where(hasArrived)
    // A payment that has just come from another merchant still pays that one's stream, until this follows or lets go.
    .where(({ or, eb }) => or([eb('streamId', 'is', null), ofStreams]))
    .execute();
  const deleted = await db.selectFrom('account').select('id').where('deletedAt', 'is not', null).execute();
  const hiddenIds = new Set([...deleted.map(({ id }) => id), accountId]);
  const leavingIds = new Set(transactionIds);
  const payments = Map.groupBy(
    rows
      .filter(({ id }) => !leavingIds.has(id))
      .map(({ isRecurring, chosenId, ...row }) => ({
        ...row,
        isHidden: hiddenIds.has(row.accountId),
        isRecurring: chosenId ? isRecurring : undefined,
      })),
    ({ merchantId }) => merchantId,
  );
  const settled = await db.selectFrom('settledMatch').selectAll().where(ofStreams).execute();
  return [...byMerchant].flatMap(([merchantId, ofMerchant]) => {
    const pairs = pairTogether(ofMerchant, payments.get(merchantId) ?? [], settled);
    return ofMerchant.map((stream, index) => ({ stream, pairs: pairs[index] ?? [] }));
  });
}

type Match = Omit<Row<'recurringMatch'>, 'householdId'>;

/** Stores what completes these streams. Gives the transactions that do so from now on, and those that no longer do. */
async function saveMatches({ db }: Scope, streams: Stream[], matches: Match[]) {
  const before = await db.selectFrom('recurringMatch').selectAll().where(isAmong('streamId', streams)).execute();
  const keyOf = ({ transactionId, streamId, date }: Match) => `${transactionId} ${streamId} ${date}`;
  const outdated = differenceBy(before, matches, keyOf).map(({ transactionId }) => transactionId);
  const added = differenceBy(matches, before, keyOf);
  if (outdated.length > 0) await db.deleteFrom('recurringMatch').where(isAmong('transactionId', outdated)).execute();
  await insertMany(db, 'recurringMatch', added);
  const matched = new Set(matches.map(({ transactionId }) => transactionId));
  return { added: added.map(({ transactionId }) => transactionId), gone: outdated.filter((id) => !matched.has(id)) };
}

/** Finds out anew which transactions complete the occurrences of these streams, and of the others of their merchants. */
export async function matchStreams(scope: Scope, given: Stream[], leaving: Leaving = {}) {
  if (given.length === 0) return;
  const streams = [...given, ...(await listOthersOfMerchants(scope, given))];
  const paid = await pairStreams(scope, streams, leaving);
  const { added, gone } = await saveMatches(
    scope,
    streams,
    paid.flatMap(({ stream, pairs }) =>
      pairs.map(({ due, payment }) => ({ transactionId: payment.id, streamId: stream.id, date: due })),
    ),
  );
  // What goes with its account keeps its mark, in case the account is restored.
  if (!leaving.accountId) await markTransactions(scope, difference(gone, leaving.transactionIds ?? []), false);
  await markTransactions(scope, added, true);

  // What goes teaches nothing, and the older payments that it leaves would teach what held before.
  if (leaving.accountId !== undefined || leaving.transactionIds) return;
  for (const { stream, pairs } of paid) {
    const learned = stream.isActive ? learnTerms(stream, pairs) : undefined;
    if (learned) await scope.db.updateTable('recurringStream').set(learned).where('id', '=', stream.id).execute();
  }
}

/** Stores changes of a stream as they are, and matches it anew. */
export async function saveStream(scope: Scope, id: string, changes: Updateable<Tables['recurringStream']>) {
  const pauses = JSON.stringify(await followPauses(scope, await requireStream(scope, id), changes));
  await scope.db
    .updateTable('recurringStream')
    .set({ ...changes, pauses })
    .where('id', '=', id)
    .execute();
  await matchStreams(scope, [await requireStream(scope, id)]);
}

/** Deletes a stream for good. Its payments are no longer recurring, unless another is matched anew and has them. */
export async function removeStream(scope: Scope, id: string) {
  const payments = await scope.db
    .selectFrom('recurringMatch')
    .select('transactionId')
    .where('streamId', '=', id)
    .execute();
  await scope.db.deleteFrom('recurringStream').where('id', '=', id).execute();
  await markTransactions(
    scope,
    payments.map(({ transactionId }) => transactionId),
    false,
  );
}
