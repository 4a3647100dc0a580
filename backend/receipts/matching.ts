import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { isAmong } from '../frame/search.ts';
import type { CreateTransactionMutationInput } from '../generated/resolvers.ts';
import { selectExisting } from '../transactions/filters.ts';
import { toMerchantWords } from '../transactions/statements.ts';
import { judgeNames } from './merchantNames.ts';
import { matchReceipt, tieReceipt } from './matches.ts';
import { requireReceipt, type Receipt } from './receipts.ts';

/** A purchase may be booked on the evening before by the bank's clock, and a few days late. */
const DAYS_BEFORE = 1;
const DAYS_AFTER = 5;

/** What the receipt may have been paid with, by its amount and day alone. A bank tells in dollars what was paid in euros. */
export async function listCandidates(scope: Scope, { date, totalCents, currency, unlinkedId }: Receipt) {
  if (date === null || totalCents === null || currency !== null) return [];
  const matched = scope.db.selectFrom('receipt').select('transactionId').where('transactionId', 'is not', null);
  const rows = await selectExisting(scope)
    .innerJoin('merchant', 'merchant.id', 'transaction.merchantId')
    .select(['transaction.id', 'transaction.statement', 'merchant.name'])
    .where('date', '>=', shiftDay(date, { days: -DAYS_BEFORE }))
    .where('date', '<=', shiftDay(date, { days: DAYS_AFTER }))
    .where('cents', '=', -totalCents)
    .where('pending', '=', false)
    .where('parentId', 'is', null)
    .where('transaction.id', 'not in', matched.$castTo<{ transactionId: string }>())
    .where('transaction.id', '!=', unlinkedId ?? '')
    .execute();
  return rows.map(({ id, name, statement }) => ({ id, names: [name, toMerchantWords(statement ?? '')] }));
}

/** Nobody may notice a wrong match, so a receipt waits unless it is plain which transaction it belongs to. */
async function findMatch(scope: Scope, receipt: Receipt) {
  const candidates = (await listCandidates(scope, receipt)).map(({ id, names }) => ({
    id,
    verdict: receipt.merchantName ? judgeNames(receipt.merchantName, names) : 'unclear',
  }));
  const fitting = candidates.filter(({ verdict }) =>
    candidates.length > 1 || receipt.isTotalGuessed ? verdict === 'same' : verdict !== 'different',
  );
  return fitting.length === 1 ? fitting[0]?.id : undefined;
}

export async function tryToMatch(scope: Scope, receipt: Receipt) {
  if (receipt.status !== 'pending_matches') return receipt;
  const transactionId = await findMatch(scope, receipt);
  return transactionId ? matchReceipt(scope, receipt, transactionId) : receipt;
}

/** Tries the waiting receipts anew that one of these transactions may belong to. */
export async function matchArrivals(scope: Scope, transactionIds: string[]) {
  const receipts = await scope.db
    .selectFrom('receipt')
    .selectAll()
    .where('status', '=', 'pending_matches')
    .where('totalCents', 'in', ({ selectFrom }) =>
      selectFrom('transaction')
        .select(sql<number>`-cents`.as('cents'))
        .where(isAmong('transaction.id', transactionIds)),
    )
    .orderBy('date')
    .orderBy('id')
    .execute();
  for (const receipt of receipts) await tryToMatch(scope, receipt);
}

/** A transaction that was made from a receipt belongs to it, whatever its amount and day. */
export async function followCreation(scope: Scope, id: string, input: CreateTransactionMutationInput) {
  const receiptId = input.retailTransactionId ?? input.retailUserAttachmentId;
  if (receiptId) await tieReceipt(scope, await requireReceipt(scope, receiptId), { id });
  else await matchArrivals(scope, [id]);
}
