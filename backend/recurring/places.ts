/*
 * Finds the category and account that an occurrence of a stream would most likely have on a given
 * day. The database is read up front, for all the streams passed in, into maps by stream and by
 * merchant. The two functions handed back then answer from these maps without further queries, so
 * they reflect the state at the time of loading.
 */
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';
import { hasArrived } from '../transactions/filters.ts';
import type { Item } from './items.ts';
import { selectLastPayments } from './settling.ts';
import type { Stream } from './streams.ts';

/** Reads the category and the account of the latest payment of each stream. */
async function readLastPlaces(scope: Scope, streams: Stream[]) {
  const rows = await selectLastPayments(scope)
    .innerJoin('account', 'account.id', 'accountId')
    .select(['categoryId', 'accountId', 'closedOn'])
    .where(isAmong('streamId', streams))
    .execute();
  return new Map(rows.map((row) => [row.streamId, row]));
}

export type Place = Pick<Item, 'category' | 'accountId'>;

/**
 * Gives the look-up of a stream's usual category and account on a day: those of its latest payment, or else of its merchant's
 * latest transaction. An account that is closed by then pays nothing.
 */
export async function readUsualPlaces(scope: Scope, streams: Stream[]) {
  const { db } = scope;
  const all = await listCategories(scope);
  const categories = new Map(all.map((category) => [category.id, category]));
  const cardPayment = all.find(({ systemCategory }) => systemCategory === 'credit_card_payment');
  // A stream without a merchant adds nothing here, since flatMap drops the empty array.
  const merchantIds = streams.flatMap(({ merchantId }) => merchantId ?? []);
  // The inner query picks one transaction per merchant, the newest that has arrived from an
  // account not deleted. Of several on that day the lowest id wins, which keeps the choice stable.
  const latest = await db
    .selectFrom('transaction')
    .innerJoin('account', 'account.id', 'accountId')
    .select(['merchantId', 'categoryId', 'accountId', 'closedOn'])
    .where('transaction.id', 'in', (eb) =>
      eb
        .selectFrom('merchant')
        .where(isAmong('merchant.id', merchantIds))
        .select((merchant) =>
          merchant
            .selectFrom('transaction as latest')
            .whereRef('latest.merchantId', '=', 'merchant.id')
            .where(hasArrived)
            .where('accountId', 'not in', db.selectFrom('account').select('id').where('deletedAt', 'is not', null))
            .select('latest.id')
            .orderBy('latest.date', 'desc')
            .orderBy('latest.id')
            .limit(1)
            .as('id'),
        ),
    )
    .execute();
  const byMerchant = new Map(latest.map((row) => [row.merchantId, row]));
  const byStream = await readLastPlaces(scope, streams);

  const categoryOf = (id: string | null | undefined) => categories.get(id ?? '') ?? null;
  const placeOf = ({ id, merchantId, categoryId, payerId, payerClosedOn }: Stream, day: string): Place => {
    // The fallback is by whole row: once a stream has a payment, the merchant's latest transaction
    // is ignored, even if that payment has no category.
    const usual = byStream.get(id) ?? byMerchant.get(merchantId ?? '');
    // The closing day must belong to the same account that accountId falls back to below, so a
    // payer's own is used whenever there is a payer.
    const closedOn = payerId ? payerClosedOn : usual?.closedOn;
    // Days compare as text. An account closed on 2026-03-10 is still given for the 10th, and null
    // from the 11th on. The card payment category is the last resort of streams without a
    // merchant.
    return {
      category: categoryOf(categoryId ?? usual?.categoryId) ?? (merchantId ? null : (cardPayment ?? null)),
      accountId: closedOn && closedOn < day ? null : (payerId ?? usual?.accountId ?? null),
    };
  };
  return { placeOf, categoryOf };
}
