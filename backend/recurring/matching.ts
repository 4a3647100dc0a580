import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { hasArrived } from '../transactions/filters.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { learnTerms } from './learning.ts';
import { pairTogether } from './pairing.ts';
import { isApproved, listOthersOfMerchants, requireStream, type Stream } from './streams.ts';

/** Days after which an occurrence without a payment counts as missed. */
export const MISSED_AFTER_DAYS = 5;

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

/** Finds out anew which transactions complete the occurrences of these streams, and of the others of their merchants. */
export async function matchStreams(scope: Scope, given: Stream[], leaving: Leaving = {}) {
  if (given.length === 0) return;
  const streams = [...given, ...(await listOthersOfMerchants(scope, given))];
  const streamIds = streams.map(({ id }) => id);
  const matching = streams.filter((stream) => stream.merchantId && isApproved(stream));
  const doomed = new Set(leaving.transactionIds);
  const deleted = await scope.db.selectFrom('account').select('id').where('deletedAt', 'is not', null).execute();
  const hiddenIds = new Set([...deleted.map(({ id }) => id), leaving.accountId]);
  const rows = await scope.db
    .selectFrom('transaction')
    .leftJoin('recurringMatch', 'transactionId', 'transaction.id')
    .select(['id', 'transaction.date', 'cents', 'merchantId', 'accountId'])
    .where(
      isAmong(
        'merchantId',
        matching.map(({ merchantId }) => merchantId ?? ''),
      ),
    )
    .where('parentId', 'is', null)
    .where(hasArrived)
    // What has just come from another merchant is still that one's, until its stream follows or lets go.
    .where(({ or, eb }) => or([eb('streamId', 'is', null), isAmong('streamId', streamIds)]))
    .execute();
  const payments = rows
    .filter(({ id }) => !doomed.has(id))
    .map((row) => ({ ...row, isHidden: hiddenIds.has(row.accountId) }));
  const byMerchant = Map.groupBy(payments, ({ merchantId }) => merchantId);
  const settled = await scope.db.selectFrom('settledMatch').selectAll().where(isAmong('streamId', streamIds)).execute();
  const paid = [...Map.groupBy(matching, ({ merchantId }) => merchantId ?? '')].flatMap(([merchantId, ofMerchant]) =>
    pairTogether(ofMerchant, byMerchant.get(merchantId) ?? [], settled).map((completing, index) => ({
      stream: ofMerchant[index]!,
      payments: completing,
    })),
  );
  const matches = paid.flatMap(({ stream, payments: completing }) =>
    completing.map(({ due, payment }) => ({ transactionId: payment.id, streamId: stream.id, date: due })),
  );

  const before = await scope.db
    .selectFrom('recurringMatch')
    .selectAll()
    .where(isAmong('streamId', streamIds))
    .execute();
  const keyOf = ({ transactionId, streamId, date }: (typeof matches)[number]) => `${transactionId} ${streamId} ${date}`;
  const [keys, knownKeys] = [new Set(matches.map(keyOf)), new Set(before.map(keyOf))];
  const gone = before.filter((match) => !keys.has(keyOf(match))).map(({ transactionId }) => transactionId);
  const added = matches.filter((match) => !knownKeys.has(keyOf(match)));
  if (gone.length > 0) await scope.db.deleteFrom('recurringMatch').where(isAmong('transactionId', gone)).execute();
  await insertMany(scope.db, 'recurringMatch', added);

  const matched = new Set(matches.map(({ transactionId }) => transactionId));
  // What goes with its account keeps its mark, in case the account is restored.
  const unmatched = leaving.accountId ? [] : gone.filter((id) => !matched.has(id) && !doomed.has(id));
  await markTransactions(scope, unmatched, false);
  await markTransactions(
    scope,
    added.map(({ transactionId }) => transactionId),
    true,
  );

  // What goes teaches nothing, and the older payments that it leaves would teach what held before.
  if (leaving.accountId !== undefined || leaving.transactionIds) return;
  for (const { stream, payments: completing } of paid) {
    const learned = stream.isActive ? learnTerms(stream, completing) : undefined;
    if (learned) await scope.db.updateTable('recurringStream').set(learned).where('id', '=', stream.id).execute();
  }
}

/** Stores changes of a stream as they are, and matches it anew. */
export async function saveStream(scope: Scope, id: string, changes: Updateable<Tables['recurringStream']>) {
  await scope.db.updateTable('recurringStream').set(changes).where('id', '=', id).execute();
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
