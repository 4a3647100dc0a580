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
 * Hands new payments to the merchant of their bill, where a member has given it a merchant of its own: their bank still
 * names the former one. Gives the ids of these payments.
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
 * Leads a merchant's next payments to the one that has got all others, with all else that refers to it, if any of its
 * streams goes on. The merchant itself stays.
 */
export async function leaveMerchant(scope: Scope, merchantId: string, successorId: string) {
  const streams = await listStreamsOf(scope, merchantId);
  if (!streams.some(({ isActive }) => isActive)) return;
  await handOnMerchant(scope, merchantId, successorId);
}

/** Ends a stream after this payment, and begins one like it at the merchant that is paid from now on. */
async function continueStream(
  scope: Scope,
  stream: StreamRow,
  successorId: string,
  { due, paidOn }: { due: string; paidOn: string },
) {
  const others = await listStreamsOf(scope, successorId);
  // A canceled one needs no place beside another. An active one is compared by the payments that it has just lost, too.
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
 * Lists the due dates of a stream that another merchant's payments would pay: a member may have given them to that one
 * by one. A payment counts too if a bill of that merchant has taken it meanwhile for another amount.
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
 * Has streams follow payments that were given to another merchant, before all are matched anew. If a member gave it
 * most of them, the stream goes along. If a rule gives it new ones, the stream goes on there. The payments that stay
 * keep a stream that has ended.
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

/** Has streams go on at a merchant to which a new rule will give whatever is like these transactions. */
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
