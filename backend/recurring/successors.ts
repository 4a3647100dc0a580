import { partition } from 'es-toolkit';
import type { SelectQueryBuilder } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { handOnMerchant } from '../merchants/merchants.ts';
import { hasArrived } from '../transactions/filters.ts';
import { changeTransactions, type Cause } from '../transactions/writes.ts';
import { findSameBill, giveStreams, replaceStream } from './joining.ts';
import { daysAhead } from './likeness.ts';
import { matchStreams, saveStream } from './matching.ts';
import { listOccurrences } from './occurrences.ts';
import { pairPayments } from './pairing.ts';
import { selectLastPayments, selectPayments, settleMatches, type StreamRow } from './settling.ts';
import { isApproved, listStreamsOf, rankOf, requireStream } from './streams.ts';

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
    if (!merchantId || !stream.isActive || !isApproved(stream) || claimed.includes(payment.id)) continue;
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
 * A merchant that has nothing left stays. But if a stream of it goes on, the next payments belong where the others are now, so
 * whatever would lead them here leads there.
 */
export async function leaveMerchant(scope: Scope, merchantId: string, successorId: string) {
  const streams = await listStreamsOf(scope, merchantId);
  if (!streams.some(({ isActive }) => isActive)) return;
  await handOnMerchant(scope, merchantId, successorId);
}

/** After this payment another merchant is paid, which gets a stream like it. What was due until then stays where it is. */
async function continueStream(
  scope: Scope,
  stream: StreamRow,
  successorId: string,
  { due, paidOn }: { due: string; paidOn: string },
) {
  const others = await listStreamsOf(scope, successorId);
  // One that had ended anyway needs no place beside another. What has just been taken from it still tells them apart.
  const own = stream.isActive ? await findSameBill(scope, stream, others) : others[0];
  await saveStream(scope, stream.id, { isActive: false, ...(stream.isActive && { endedOn: due }) });
  if (own && rankOf(own) >= rankOf(stream)) return;
  await settleMatches(scope, others);

  const last = due > paidOn ? due : paidOn;
  // By new terms, the same payment may have been due some days later.
  const nextDay = shiftDay(last, { days: daysAhead(stream) });
  const [baseDate = last] = listOccurrences(stream, nextDay, shiftDay(last, { months: 13 }));
  const joinedAt = own ? own.joinedAt : scope.now().toISOString();
  const next = { ...stream, id: newId(), merchantId: successorId, joinedAt, baseDate, earlierTerms: [] };
  const earlierTerms = own ? await replaceStream(scope, own, next) : '[]';
  await scope.db
    .insertInto('recurringStream')
    .values({ ...next, earlierTerms, pauses: '[]' })
    .execute();
  await matchStreams(scope, [await requireStream(scope, next.id)]);
}

/**
 * What another merchant's payments would complete of a stream, as after they were given to it one by one. One that a bill of
 * that merchant has taken meanwhile for another amount counts too.
 */
async function listGivenBefore(scope: Scope, stream: StreamRow, merchantId: string) {
  const alike = await scope.db
    .selectFrom('transaction')
    .select(['id', 'date', 'cents'])
    .where('merchantId', '=', merchantId)
    .where('cents', '=', stream.cents)
    .where('parentId', 'is', null)
    .where(
      'id',
      'not in',
      scope.db
        .selectFrom('recurringMatch')
        .innerJoin('recurringStream', 'recurringStream.id', 'streamId')
        .where('cents', '=', stream.cents)
        .select('transactionId'),
    )
    .where(hasArrived)
    .execute();
  return pairPayments(stream, alike).map(({ due, payment }) => ({
    transactionId: payment.id,
    streamId: stream.id,
    date: due,
  }));
}

/**
 * Streams follow payments that have gone to another merchant, before they are matched anew: if most have, and from now on if
 * a rule takes what arrives there. Older payments that stay keep theirs, which has ended.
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
    const [leaving, staying] = partition(payments, ({ transactionId }) => moved.has(transactionId));
    const lastStaying = staying.at(-1);
    if (cause !== 'byHand') {
      if (lastStaying) await continueStream(scope, stream, merchantId, lastStaying);
      continue;
    }
    const dues = new Set(payments.map(({ due }) => due));
    const earlier = (await listGivenBefore(scope, stream, merchantId)).filter(({ date }) => !dues.has(date));
    const given = [...leaving.map(({ due }) => due), ...earlier.map(({ date }) => date)].sort();
    // One payment alone may just have been another merchant's, which then isn't awaited there.
    if (given.length <= staying.length || (given.length === 1 && stream.isActive)) continue;
    const earlierIds = earlier.map(({ transactionId }) => transactionId);
    await scope.db.deleteFrom('recurringMatch').where(isAmong('transactionId', earlierIds)).execute();
    await insertMany(scope.db, 'recurringMatch', earlier);
    const formerMerchantId = stream.merchantId;
    if (lastStaying && lastStaying.due < (given[0] ?? '')) {
      await continueStream(scope, { ...stream, formerMerchantId }, merchantId, lastStaying);
      continue;
    }
    await scope.db.updateTable('recurringStream').set({ formerMerchantId }).where('id', '=', stream.id).execute();
    await giveStreams(scope, [stream], merchantId);
  }
}

/** The same for a new rule, which will take to the merchant what is like these transactions. */
export async function followRule(
  scope: Scope,
  transactions: SelectQueryBuilder<Tables, 'transaction', unknown>,
  merchantId: string,
) {
  const latest = await selectLastPayments(scope).where('transactionId', 'in', transactions.select('id')).execute();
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
