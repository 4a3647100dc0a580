import { sql, type SelectQueryBuilder } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { handOnMerchant } from '../merchants/merchants.ts';
import { hasArrived } from '../transactions/filters.ts';
import { changeTransactions, type Cause } from '../transactions/writes.ts';
import { matchStreams, saveStream } from './matching.ts';
import { listOccurrences } from './occurrences.ts';
import { daysAhead, pairPayments } from './pairing.ts';
import { findStream, isApproved, requireStream } from './streams.ts';
import { joinTerms } from './terms.ts';

type StreamRow = Row<'recurringStream'>;

/** Which of two a household would rather keep: an active one, a canceled one, one to review, and last a dismissed one. */
function rankOf(stream: StreamRow) {
  if (isApproved(stream)) return stream.isActive ? 3 : 2;
  return stream.reviewStatus === 'pending' ? 1 : 0;
}

async function removeStream(scope: Scope, id: string) {
  await saveStream(scope, id, { reviewStatus: 'dismissed' });
  await scope.db.deleteFrom('recurringStream').where('id', '=', id).execute();
}

/** The payments that complete the occurrences of streams, as they were matched last. */
const selectPayments = ({ db }: Scope) =>
  db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'transactionId', 'recurringMatch.date as due', 'transaction.date as paidOn']);

/** Removes a stream whose place another takes. Gives the past of that one, now with what was paid before it began. */
async function replaceStream(scope: Scope, replaced: StreamRow, stream: StreamRow) {
  const payments = selectPayments(scope).where('streamId', '=', replaced.id);
  const last = await payments.orderBy('due', 'desc').limit(1).executeTakeFirst();
  await removeStream(scope, replaced.id);
  return JSON.stringify(last ? joinTerms(stream, replaced, last.due) : stream.earlierTerms);
}

/**
 * Hands the stream of a merchant that goes to its successor. That has one at most, and keeps its own unless it counts for
 * less.
 */
export async function moveStream(scope: Scope, merchantId: string, successorId?: string) {
  const stream = await findStream(scope, merchantId);
  if (!stream) return;
  if (!successorId) return removeStream(scope, stream.id);
  const own = await findStream(scope, successorId);
  const [kept, other] = own && rankOf(own) >= rankOf(stream) ? [own, stream] : [stream, own];
  const earlierTerms = other && (await replaceStream(scope, other, kept));
  await saveStream(scope, kept.id, { merchantId: successorId, earlierTerms });
}

/**
 * A bank knows nothing of a bill whose payments were set apart by hand from what else its merchant is paid for. So they go
 * over to it as they arrive. Gives those that did.
 */
export async function claimPayments(scope: Scope, ids: string[]) {
  const { db } = scope;
  const arrived = await db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'transaction.merchantId')
    .innerJoin('recurringStream', 'recurringStream.formerMerchantId', 'merchant.id')
    .select([
      'transaction.id',
      'date',
      'transaction.cents',
      'givenNameKey',
      'nameKey',
      'recurringStream.id as streamId',
    ])
    .where(isAmong('transaction.id', ids))
    .whereRef('recurringStream.merchantId', '!=', 'merchant.id')
    .execute();
  const claimed: string[] = [];
  for (const { streamId, givenNameKey, nameKey, ...payment } of arrived) {
    const stream = await requireStream(scope, streamId);
    const { merchantId } = stream;
    if (!merchantId || !stream.isActive || !isApproved(stream)) continue;
    const known = await db
      .selectFrom('transaction')
      .select(['id', 'date', 'cents'])
      .where('merchantId', '=', merchantId)
      .where('parentId', 'is', null)
      .where(hasArrived)
      .orderBy('date')
      .execute();
    // A new price counts from its first payment on.
    if (payment.cents !== stream.cents && payment.cents !== known.at(-1)?.cents) continue;
    if (!pairPayments(stream, [...known, payment]).some((pair) => pair.payment.id === payment.id)) continue;
    await changeTransactions(scope, [payment.id], { merchantId, givenNameKey: givenNameKey ?? nameKey }, 'refresh');
    claimed.push(payment.id);
  }
  return claimed;
}

/**
 * A merchant that has nothing left stays. But if its stream goes on, the next payments belong where the others are now, so
 * whatever would lead them here leads there.
 */
export async function leaveMerchant(scope: Scope, merchantId: string, successorId: string) {
  if (!(await findStream(scope, merchantId))?.isActive) return;
  await handOnMerchant(scope, merchantId, successorId);
}

/** After this payment another merchant is paid, which gets a stream like it. What was due until then stays where it is. */
async function continueStream(
  scope: Scope,
  stream: StreamRow,
  successorId: string,
  { due, paidOn }: { due: string; paidOn: string },
) {
  // First of all it lets go of what has just been taken from it.
  await saveStream(scope, stream.id, { isActive: false });
  const own = await findStream(scope, successorId);
  if (own && rankOf(own) >= rankOf(stream)) return;

  const last = due > paidOn ? due : paidOn;
  // By new terms, the same payment may have been due some days later.
  const nextDay = shiftDay(last, { days: daysAhead(stream) });
  const [baseDate = last] = listOccurrences(stream, nextDay, shiftDay(last, { months: 13 }));
  const next = { ...stream, id: newId(), merchantId: successorId, baseDate, earlierTerms: [] };
  const earlierTerms = own ? await replaceStream(scope, own, next) : '[]';
  await scope.db
    .insertInto('recurringStream')
    .values({ ...next, earlierTerms })
    .execute();
  await matchStreams(scope, [await requireStream(scope, next.id)]);
}

/**
 * Streams follow payments that have gone to another merchant, before they are matched anew: as a whole if most have, and
 * from now on if a rule takes what arrives there.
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
    const payments = await selectPayments(scope).where('streamId', '=', stream.id).orderBy('due').execute();
    const staying = payments.filter(({ transactionId }) => !moved.has(transactionId));
    const lastStaying = staying.at(-1);
    if (cause !== 'byHand') {
      if (lastStaying) await continueStream(scope, stream, merchantId, lastStaying);
      continue;
    }
    // One payment alone may just have been another merchant's, which then isn't awaited there.
    const movedCount = payments.length - staying.length;
    if (movedCount <= staying.length || (movedCount === 1 && stream.isActive)) continue;
    const formerMerchantId = stream.merchantId;
    await scope.db.updateTable('recurringStream').set({ formerMerchantId }).where('id', '=', stream.id).execute();
    await moveStream(scope, stream.merchantId ?? '', merchantId);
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
  for (const { streamId, ...last } of latest) {
    const stream = await scope.db
      .selectFrom('recurringStream')
      .selectAll()
      .where('id', '=', streamId)
      .where('isActive', '=', true)
      .where('merchantId', '!=', merchantId)
      .executeTakeFirst();
    if (stream) await continueStream(scope, stream, merchantId, last);
  }
}
