import { sql, type SelectQueryBuilder } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { moveReferences } from '../frame/references.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { handOnNames } from '../merchants/merchants.ts';
import type { Cause } from '../transactions/writes.ts';
import { matchStreams } from './matching.ts';
import { isApproved, requireStream } from './streams.ts';

type StreamRow = Row<'recurringStream'>;

const findStream = ({ db }: Scope, merchantId: string) =>
  db.selectFrom('recurringStream').selectAll().where('merchantId', '=', merchantId).executeTakeFirst();

/** Which of two a household would rather keep: an active one, a canceled one, one to review, and last a dismissed one. */
function rankOf(stream: StreamRow) {
  if (isApproved(stream)) return stream.isActive ? 3 : 2;
  return stream.reviewStatus === 'pending' ? 1 : 0;
}

async function changeStream(scope: Scope, id: string, changes: Partial<Omit<StreamRow, 'earlierTerms'>>) {
  await scope.db.updateTable('recurringStream').set(changes).where('id', '=', id).execute();
  await matchStreams(scope, [await requireStream(scope, id)]);
}

async function removeStream(scope: Scope, id: string) {
  await changeStream(scope, id, { reviewStatus: 'dismissed' });
  await scope.db.deleteFrom('recurringStream').where('id', '=', id).execute();
}

/** Whether a merchant takes over a stream: it has one at most, and keeps its own unless that counts for less. */
async function makeRoom(scope: Scope, merchantId: string, stream: StreamRow) {
  const own = await findStream(scope, merchantId);
  if (own && rankOf(own) >= rankOf(stream)) return false;
  if (own) await removeStream(scope, own.id);
  return true;
}

/** Hands the stream of a merchant that goes to its successor. */
export async function moveStream(scope: Scope, merchantId: string, successorId?: string) {
  const stream = await findStream(scope, merchantId);
  if (!stream) return;
  if (successorId && (await makeRoom(scope, successorId, stream))) {
    await changeStream(scope, stream.id, { merchantId: successorId });
  } else await removeStream(scope, stream.id);
}

/**
 * A merchant that has nothing left stays. But if somebody waits for its next payments, they belong where the others are now,
 * so whatever would lead them here leads there.
 */
export async function leaveMerchant(scope: Scope, merchantId: string, successorId: string) {
  const stream = await findStream(scope, merchantId);
  if (!stream?.isActive || !isApproved(stream)) return moveStream(scope, merchantId, successorId);
  await handOnNames(scope, merchantId, successorId);
  await moveReferences(scope, 'merchant', merchantId, successorId);
}

/** From now on another merchant is paid, which gets a stream like it. The payments until then stay where they are. */
async function continueStream(scope: Scope, stream: StreamRow, successorId: string, lastPaidOn: string) {
  // First of all it lets go of what has just been taken from it.
  await changeStream(scope, stream.id, { isActive: false });
  if (!(await makeRoom(scope, successorId, stream))) return;
  const id = newId();
  const earlierTerms = JSON.stringify(stream.earlierTerms);
  await scope.db
    .insertInto('recurringStream')
    .values({ ...stream, id, merchantId: successorId, earlierTerms, lastLostPaymentOn: lastPaidOn })
    .execute();
  await matchStreams(scope, [await requireStream(scope, id)]);
}

/** The payments that complete the occurrences of streams, as they were matched last. */
const selectPayments = ({ db }: Scope) =>
  db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'transactionId', 'transaction.date as paidOn']);

/**
 * Streams follow payments that have gone to another merchant, before they are matched anew: as a whole if all have, and from
 * now on if a rule takes what arrives there.
 */
export async function followPayments(scope: Scope, ids: string[], merchantId: string, cause: Cause) {
  const moved = new Set(ids);
  const streams = await scope.db
    .selectFrom('recurringStream')
    .selectAll()
    .where('id', 'in', scope.db.selectFrom('recurringMatch').select('streamId').where(isAmong('transactionId', ids)))
    .where('merchantId', '!=', merchantId)
    .execute();
  for (const stream of streams) {
    const payments = await selectPayments(scope).where('streamId', '=', stream.id).orderBy('paidOn').execute();
    const lastStaying = payments.findLast(({ transactionId }) => !moved.has(transactionId));
    // One payment alone may just have been another merchant's.
    if (!lastStaying && payments.length > 1) await moveStream(scope, stream.merchantId ?? '', merchantId);
    else if (lastStaying && cause !== 'byHand') await continueStream(scope, stream, merchantId, lastStaying.paidOn);
  }
}

/** The same for a new rule, which will take to the merchant what is like these transactions. */
export async function followRule(
  scope: Scope,
  transactions: SelectQueryBuilder<Tables, 'transaction', unknown>,
  merchantId: string,
) {
  const latest = await selectPayments(scope)
    .where('recurringMatch.date', '=', (eb) =>
      eb
        .selectFrom('recurringMatch as other')
        .whereRef('other.streamId', '=', sql.ref('recurringMatch.streamId'))
        .select(({ fn }) => fn.max('other.date').as('date')),
    )
    .where('transactionId', 'in', transactions.select('id'))
    .execute();
  for (const { streamId, paidOn } of latest) {
    const stream = await scope.db
      .selectFrom('recurringStream')
      .selectAll()
      .where('id', '=', streamId)
      .where('isActive', '=', true)
      .where('merchantId', '!=', merchantId)
      .executeTakeFirst();
    if (stream) await continueStream(scope, stream, merchantId, paidOn);
  }
}
