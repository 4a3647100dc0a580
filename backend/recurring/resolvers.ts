import { accountFields } from '../accounts/accountFields.ts';
import { loadAccount } from '../accounts/accounts.ts';
import { loadCategory } from '../categories/categories.ts';
import { loadLiability } from '../creditReport/liabilities.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { related } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import type {
  MutationCreateSpinwheelAccountMappingArgs,
  MutationMarkStreamAsNotRecurringArgs,
  MutationResetRecurringMerchantSearchArgs,
  MutationReviewRecurringStreamArgs,
  MutationUpdateMerchantArgs,
  QueryAggregatedRecurringItemsArgs,
  QueryRecurringRemainingDueArgs,
  QueryRecurringTransactionItemsArgs,
  QueryRecurringTransactionStreamsArgs,
} from '../generated/resolvers.ts';
import { imageUrl } from '../images/images.ts';
import { renameMerchant, requireMerchant } from '../merchants/editing.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { forecast, listFiltered, listItems, type Item } from './items.ts';
import { dismissStream } from './editing.ts';
import { setMerchantRecurrence } from './merchantRecurrence.ts';
import { linkLiabilities, reviewStream } from './review.ts';
import { readSearch, resetSearch, startSearch } from './search.ts';
import {
  countUnreviewed,
  loadFormerMerchantStream,
  loadLiabilityStream,
  loadMerchantStream,
  requireStream,
  typeOf,
  type Stream,
} from './streams.ts';
import { groupItems, sumRemainingDue } from './summaries.ts';

interface ById {
  id: string;
}

interface OfStream {
  stream: Stream;
}

const amountOf = ({ cents }: { cents: number | null }) => fromCents(cents);

export const resolvers = {
  Query: {
    aggregatedRecurringItems: async (_: unknown, args: QueryAggregatedRecurringItemsArgs, context: Context) =>
      groupItems(await listItems(context, args, args.filters), args.groupBy),
    recurringTransactionItems: (_: unknown, args: QueryRecurringTransactionItemsArgs, context: Context) =>
      listItems(context, args, args.filters, { includeLiabilities: args.includeLiabilities ?? false }),
    recurringRemainingDue: async (_: unknown, args: QueryRecurringRemainingDueArgs, context: Context) =>
      sumRemainingDue(
        await listItems(context, args, undefined, { includeLiabilities: args.includeLiabilities ?? false }),
      ),
    recurringTransactionStreams: async (
      _: unknown,
      { filters, ...choice }: QueryRecurringTransactionStreamsArgs,
      context: Context,
    ) => (await listFiltered(context, filters, choice)).map((stream) => ({ stream })),
    recurringMerchantSearch: async (_: unknown, __: unknown, context: Context) => (await readSearch(context)) ?? null,
  },

  Mutation: {
    // A merchant's name and its bills are saved together.
    async updateMerchant(_: unknown, { input }: MutationUpdateMerchantArgs, context: Context) {
      const { id } = await requireMerchant(context, input.merchantId);
      if (typeof input.name === 'string') await renameMerchant(context, id, input.name);
      await setMerchantRecurrence(context, id, input.recurrence);
      return { merchant: await loadMerchant(context, id) };
    },
    reviewRecurringStream: async (_: unknown, { input }: MutationReviewRecurringStreamArgs, context: Context) => ({
      stream: await reviewStream(context, input),
    }),
    async markStreamAsNotRecurring(_: unknown, { streamId }: MutationMarkStreamAsNotRecurringArgs, context: Context) {
      await dismissStream(context, (await requireStream(context, streamId)).id);
      return { success: true };
    },
    async createSpinwheelAccountMapping(
      _: unknown,
      { input }: MutationCreateSpinwheelAccountMappingArgs,
      context: Context,
    ) {
      await linkLiabilities(context, input.accountMapping ?? []);
      return { success: true };
    },
    async triggerRecurringMerchantSearch(_: unknown, __: unknown, context: Context) {
      await startSearch(context);
      return { success: true };
    },
    async resetRecurringMerchantSearch(
      _: unknown,
      { deleteStreams }: MutationResetRecurringMerchantSearchArgs,
      context: Context,
    ) {
      await resetSearch(context, deleteStreams ?? false);
      return { success: true };
    },
  },

  RecurringRemainingDueResult: {
    unreviewedCount: (_: unknown, __: unknown, context: Context) => countUnreviewed(context),
  },

  RecurringTransactionStream: {
    amount: amountOf,
    recurringType: typeOf,
    // No query answers with a dismissed one.
    reviewStatus: ({ reviewStatus }: Stream) => (reviewStatus === 'dismissed' ? 'pending' : reviewStatus),
    merchant: related('merchantId', loadMerchant),
    creditReportLiabilityAccount: related('liabilityId', loadLiability),
    defaultPaymentAccount: related('payerId', loadAccount),
    defaultPaymentCategory: related('categoryId', loadCategory),
    async logoUrl({ merchantId, liabilityId }: Stream, args: unknown, context: Context) {
      if (merchantId) return imageUrl(context, (await loadMerchant(context, merchantId))?.logoId ?? null);
      const card = await loadAccount(context, (await loadLiability(context, liabilityId))?.cardId);
      return card && accountFields.logoUrl(card, args, context);
    },
  },

  RecurringTransactionItem: {
    account: async ({ stream }: OfStream, _: unknown, context: Context) =>
      loadAccount(context, (await forecast(context, stream)).accountId),
    category: async ({ stream }: OfStream, _: unknown, context: Context) => (await forecast(context, stream)).category,
    nextForecastedTransaction: async ({ stream }: OfStream, _: unknown, context: Context) =>
      (await forecast(context, stream)).next,
  },

  RecurringTransactionNextForecastedTransaction: { amount: amountOf },

  RecurringTransactionCalendarItem: {
    account: related('accountId', loadAccount),
    amount: amountOf,
    amountDiff: ({ differenceCents }: Item) => fromCents(differenceCents),
    isAmountDifferentThanOriginal: ({ differenceCents, statement }: Item) =>
      Boolean(differenceCents) || typeof statement?.changedCents === 'number',
    liabilityStatement: ({ statement }: Item) => statement,
    creditReportLiabilityStatementId: ({ statement }: Item) => statement?.id ?? null,
    markedPaidAt: ({ statement }: Item) => (statement?.mark === 'paid' ? statement.markedAt : null),
  },

  Merchant: {
    recurringTransactionStream: ({ id }: ById, _: unknown, context: Context) => loadMerchantStream(context, id),
    formerRecurringTransactionStream: ({ id }: ById, _: unknown, context: Context) =>
      loadFormerMerchantStream(context, id),
    hasActiveRecurringStreams: async ({ id }: ById, _: unknown, context: Context) =>
      (await loadMerchantStream(context, id))?.isActive ?? false,
  },

  CreditReportLiabilityAccount: {
    recurringTransactionStream: ({ id }: ById, _: unknown, context: Context) => loadLiabilityStream(context, id),
  },
} satisfies Resolvers;
