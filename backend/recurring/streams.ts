import { orderBy } from 'es-toolkit';
import { sql, type SqlBool } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { defineLoader, defineRowLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import type { RecurringType } from '../generated/resolvers.ts';
import { isInSight, selectExisting } from '../transactions/filters.ts';

const APPROVED = ['approved', 'automatic_approved'] as const;

/**
 * Every stream but those of cards whose bills the household doesn't follow, or that are deleted. Of a card that no report
 * has any more, there are the bills so far, but nothing to review. A deleted account pays nothing, and does again once it
 * is restored.
 */
const selectStreams = ({ db }: Scope) =>
  db
    .selectFrom('recurringStream')
    .leftJoin('merchant', 'merchant.id', 'merchantId')
    .leftJoin('liability', 'liability.id', 'liabilityId')
    .leftJoin('account as card', 'card.id', 'liability.cardId')
    .leftJoin('account as linked', (join) =>
      join.onRef('linked.id', '=', 'liability.accountId').on('linked.deletedAt', 'is', null),
    )
    .leftJoin('account as payer', (join) =>
      join.onRef('payer.id', '=', 'recurringStream.accountId').on('payer.deletedAt', 'is', null),
    )
    .leftJoin('creditReportLink as link', 'link.id', 'liability.linkId')
    .where(({ eb, or, and }) =>
      or([
        eb('liabilityId', 'is', null),
        and([
          or([
            eb('link.isBillSyncTrackingEnabled', '=', true),
            and([eb('liability.linkId', 'is', null), eb('reviewStatus', '!=', 'pending')]),
          ]),
          eb('card.id', 'is not', null),
          eb('card.deletedAt', 'is', null),
        ]),
      ]),
    )
    .selectAll('recurringStream')
    .select(({ fn }) => [
      fn.coalesce('merchant.name', 'card.name').$notNull().as('name'),
      'linked.id as liabilityAccountId',
      'linked.closedOn as cardClosedOn',
      'link.id as reportId',
      'payer.id as payerId',
      'payer.closedOn as payerClosedOn',
    ]);

/** A stream as the schema's `RecurringTransactionStream`. */
export type Stream = Awaited<ReturnType<ReturnType<typeof selectStreams>['execute']>>[number];

export const isApproved = ({ reviewStatus }: Pick<Stream, 'reviewStatus'>) =>
  APPROVED.some((status) => status === reviewStatus);

/** Cards, income or expenses, by the sign of the usual amount. */
export const typeOf = ({ liabilityId, cents }: Pick<Stream, 'liabilityId' | 'cents'>): RecurringType =>
  liabilityId ? 'credit_card' : (cents ?? 0) > 0 ? 'income' : 'expense';

/** The categories of money that only moves between the household's accounts. */
export const selectTransferCategories = ({ db }: Scope) =>
  db
    .selectFrom('category')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .where('type', '=', 'transfer')
    .select('category.id');

interface Choice {
  includePending?: boolean | null;
  includeLiabilities?: boolean | null;
}

/** Selects the streams whose payments have all gone with their accounts, though others of their merchant stay. */
const selectLeft = ({ db }: Scope) =>
  db
    .selectFrom('settledMatch')
    .innerJoin('recurringStream as settled', 'settled.id', 'streamId')
    .leftJoin('transaction', 'transaction.id', 'transactionId')
    .leftJoin('account', 'account.id', 'transaction.accountId')
    .where(({ eb, or }) => or([eb('leftAt', 'is not', null), eb('account.deletedAt', 'is not', null)]))
    .where('streamId', 'not in', db.selectFrom('recurringMatch').select('recurringMatch.streamId'))
    .select('streamId');

/**
 * What the household has approved, by name, and on demand what waits for a review. Nothing is due at a merchant that was
 * only paid from accounts that are deleted by now, until they are restored or linked anew.
 */
export const listStreams = (scope: Scope, { includePending, includeLiabilities }: Choice = {}) =>
  selectStreams(scope)
    .where('reviewStatus', 'in', includePending ? [...APPROVED, 'pending'] : [...APPROVED])
    .$if(!includeLiabilities, (query) => query.where('liabilityId', 'is', null))
    // A search may have proposed them before somebody said that they are transfers.
    .$if(!!includePending, (query) =>
      query.where(({ eb, exists, not, or }) => {
        const payments = selectExisting(scope)
          .select('transaction.id')
          .where('merchantId', '=', sql.ref<string>('recurringStream.merchantId'));
        const isNoTransfer = exists(payments.where('categoryId', 'not in', selectTransferCategories(scope)));
        return or([eb('reviewStatus', '!=', 'pending'), isNoTransfer, not(exists(payments))]);
      }),
    )
    .where('recurringStream.id', 'not in', selectLeft(scope))
    .where(({ eb, exists, not, or, and }) => {
      const totals = scope.db
        .selectFrom('transactionTotal')
        .select('count')
        .where('merchantId', '=', sql.ref<string>('recurringStream.merchantId'));
      return or([
        eb('merchantId', 'is', null),
        exists(totals.where(isInSight)),
        and([eb('leftAt', 'is', null), not(exists(totals))]),
      ]);
    })
    .orderBy('name')
    .orderBy('recurringStream.id')
    .execute();

/** How many streams wait for a review, and so count in no sum of the calendar. */
export const countUnreviewed = async (scope: Scope) =>
  (await listStreams(scope, { includePending: true, includeLiabilities: true })).filter((stream) => !isApproved(stream))
    .length;

export const readStreams = (scope: Scope, ids: string[]) =>
  selectStreams(scope).where('recurringStream.id', 'in', ids).execute();

const loadStream = defineRowLoader(readStreams);

export const requireStream = async (scope: Scope, id: string | null | undefined) =>
  found(await loadStream(scope, id), 'recurring item');

/** Ranks a stream: an active one counts most, then a canceled one, one to review, and last a dismissed one. */
export function rankOf(stream: Pick<Stream, 'reviewStatus' | 'isActive'>) {
  if (isApproved(stream)) return stream.isActive ? 3 : 2;
  return stream.reviewStatus === 'pending' ? 1 : 0;
}

/**
 * Sorts the streams of a merchant. The first stands for it where only one is shown: rather its own than one of another
 * merchant that it took over.
 */
const sortByRank = <T extends Row<'recurringStream'>>(streams: T[]) =>
  orderBy(streams, [rankOf, ({ joinedAt }) => joinedAt ?? '', 'createdAt', 'id'], ['desc', 'asc', 'asc', 'asc']);

/** All streams of a merchant, whatever a member has said of them. */
export const listStreamsOf = async ({ db }: Scope, merchantId: string) =>
  sortByRank(await db.selectFrom('recurringStream').selectAll().where('merchantId', '=', merchantId).execute());

/** What else is due at the merchants of these streams. */
export function listOthersOfMerchants(scope: Scope, streams: Stream[]) {
  const merchantIds = streams.flatMap(({ merchantId }) => merchantId ?? []);
  const ids = streams.map(({ id }) => id);
  return selectStreams(scope)
    .where(isAmong('merchantId', merchantIds))
    .where('recurringStream.id', 'not in', ids)
    .where('reviewStatus', 'in', APPROVED)
    .execute();
}

const defineMerchantLoader = (isApprovedOne: boolean) =>
  defineLoader(async (scope, merchantIds) => {
    const streams = await selectStreams(scope)
      .where('merchantId', 'in', merchantIds)
      .where('reviewStatus', isApprovedOne ? 'in' : 'not in', APPROVED)
      .execute();
    return new Map(
      sortByRank(streams)
        .toReversed()
        .map((stream) => [stream.merchantId ?? '', stream]),
    );
  });

/** Loads the approved stream that stands for a merchant, if it has any. */
export const loadMerchantStream = defineMerchantLoader(true);

/** Loads the stream of a merchant that was dismissed, or waits for a review. */
export const loadFormerMerchantStream = defineMerchantLoader(false);

export const loadLiabilityStream = defineLoader(async (scope, liabilityIds) => {
  const streams = await selectStreams(scope)
    .where('liabilityId', 'in', liabilityIds)
    .where('reviewStatus', '!=', 'dismissed')
    .execute();
  return new Map(streams.map((stream) => [stream.liabilityId ?? '', stream]));
});

/** Lists the streams that these transactions may pay, or have paid until now. */
export const listStreamsAround = (scope: Scope, transactionIds: string[]) =>
  selectStreams(scope)
    .where(({ exists, selectFrom }) => {
      const ofMerchant = selectFrom('transaction')
        .select('transaction.id')
        .where('merchantId', '=', sql.ref<string>('recurringStream.merchantId'));
      const matched = selectFrom('recurringMatch')
        .select('transactionId as id')
        .where('streamId', '=', sql.ref<string>('recurringStream.id'));
      // There are few streams, but may be 100,000 transactions, whose list is gone through only once.
      return exists(
        selectFrom(ofMerchant.unionAll(matched).as('payment'))
          .select('payment.id')
          .where(sql<SqlBool>`+${isAmong('payment.id', transactionIds)}`),
      );
    })
    .execute();
