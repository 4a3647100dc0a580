/*
 * Answers GraphQL queries and fields about transactions, mostly by handing them to the functions
 * that do the work. Root queries pass on rows or mere arguments, and the type resolvers turn these
 * into what a client asked for: cents into amounts, ids into the records they point to. A
 * transaction list is only its filters until one of its fields is asked for, so rows and totals
 * are read separately and on demand. Accounts, businesses, categories, merchants and tags get
 * their transaction counts here too.
 */
import type { GraphQLResolveInfo } from 'graphql';
import { loadAccount } from '../accounts/accounts.ts';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import { loadCategory, loadCategoryGroup } from '../categories/categories.ts';
import { answerAlike } from '../frame/alikeRows.ts';
import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { related } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import type { OperationContext } from '../frame/mutations.ts';
import { found } from '../frame/refusal.ts';
import { listSelectedLeaves } from '../frame/selectedFields.ts';
import type { Row } from '../frame/tables.ts';
import type {
  QueryAggregatesArgs,
  QueryAllTransactionsArgs,
  QueryCacheKeyArgs,
  QueryDoubledAccountsArgs,
  QueryGetAccountsForTransactionsArgs,
  QueryGoneRecordsArgs,
  QueryHouseholdTransactionTagsArgs,
  QueryMerchantsArgs,
  TransactionListResultsArgs,
} from '../generated/resolvers.ts';
import { loadUser } from '../household/members.ts';
import { imageUrl } from '../images/images.ts';
import { loadMerchant } from '../merchants/merchants.ts';
import { aggregate, recordsOf } from './aggregates.ts';
import { loadAttachment, loadAttachmentsOf } from './attachments.ts';
import {
  countForAccount,
  countForBusiness,
  countForCategory,
  countForMerchant,
  countForTag,
  readTotal,
} from './counts.ts';
import { listDoubled } from './doubles.ts';
import { explainTransaction } from './explanation.ts';
import { listGone } from './goneRecords.ts';
import { countMerchants, listMerchants } from './merchantList.ts';
import { mutations } from './mutations.ts';
import { isLinkedToPaydownBudget } from './paydownLinks.ts';
import { recommendCategories, recommendMerchants } from './recommendations.ts';
import { listSelectedAccounts } from './selection.ts';
import { findTags, loadTagsOfTransaction } from './tagging.ts';
import { listTransactions, loadParts, loadTransaction, reviewStatusOf, type Transaction } from './transactions.ts';

interface ById {
  id: string;
}

/**
 * The parent that the fields of a list receive. It holds the query's arguments and no rows, so
 * each field has to read what it needs from the filters.
 */
type TransactionList = QueryAllTransactionsArgs;

/**
 * Serves both total fields, so they agree for the same filters. It ignores the page, so the count
 * covers all matches and not just the listed ones.
 */
const countList = async ({ filters }: TransactionList, _: unknown, context: Context) =>
  (await readTotal(context, filters)).count;

/**
 * Lies under each aggregate row's own groupBy, so that periods that weren't grouped by come out as
 * null. A row grouped by month keeps its month and has null for day, week, quarter and year.
 */
const NO_PERIOD = { day: null, week: null, month: null, quarter: null, year: null };

/**
 * With satisfies, the map is checked against Resolvers and still keeps its own narrower type.
 */
export const resolvers = {
  Query: {
    // Reads nothing yet. The filters become the parent of TransactionList, whose fields do the
    // reading.
    allTransactions: (_: unknown, { filters }: QueryAllTransactionsArgs): TransactionList => ({ filters }),
    // Hands the caller's own key back, with null for a missing one.
    cacheKey: (_: unknown, { key }: QueryCacheKeyArgs) => key ?? null,
    // Takes one of two ways. Without grouping, and with nothing but count and sum selected, a
    // single total is enough; otherwise the matches are aggregated. An empty groupBy list counts
    // as no grouping. Selecting one more summary field is enough to leave the short way.
    async aggregates(_: unknown, args: QueryAggregatesArgs, context: OperationContext, info: GraphQLResolveInfo) {
      // A list's summary line needs no tally by category, which has to read every match.
      const isTotal =
        !args.groupBy?.length && listSelectedLeaves(info).every((name) => name === 'count' || name === 'sum');
      // The field answers with a list, so the lone total is wrapped in one. It carries no groupBy,
      // since this way is taken only where nothing is grouped.
      if (isTotal) return [{ summary: await readTotal(context, args.filters) }];
      // The row's own groupBy is spread last, or the nulls would overwrite the period it was
      // grouped by.
      const rows = (await aggregate(context, args)).map((row) => ({
        ...row,
        groupBy: { ...NO_PERIOD, ...row.groupBy },
      }));
      return answerAlike(rows, context, info, ({ groupBy }) => recordsOf(groupBy));
    },
    getTransaction: (_: unknown, { id }: ById, context: Context) => loadTransaction(context, id),
    goneRecords: (_: unknown, { ids }: QueryGoneRecordsArgs, context: Context) => listGone(context, ids),
    // Missing params select with an empty object, so the function needn't deal with null.
    getAccountsForTransactions: (_: unknown, { params }: QueryGetAccountsForTransactionsArgs, context: Context) =>
      listSelectedAccounts(context, params ?? {}),
    householdTransactionTags: (_: unknown, args: QueryHouseholdTransactionTagsArgs, context: Context) =>
      findTags(context, args),
    merchants: (_: unknown, args: QueryMerchantsArgs, context: Context) => listMerchants(context, args),
    merchantCount: (_: unknown, _args: unknown, context: Context) => countMerchants(context),
    doubledAccounts: (_: unknown, { accountIds }: QueryDoubledAccountsArgs, context: Context) =>
      listDoubled(context, accountIds),
    transactionAttachment: (_: unknown, { id }: ById, context: Context) => loadAttachment(context, id),
    // At most three, and an empty list where the transaction can't be loaded.
    recommendedCategories: (_: unknown, { id }: ById, context: Context) => recommendCategories(context, id),
    // At most six: up to five merchants from earlier transactions with a like statement, then the
    // name that the statement suggests, unless it is already among them.
    recommendedMerchants: (_: unknown, { id }: ById, context: Context) => recommendMerchants(context, id),
    explainTransaction: async (_: unknown, { id }: ById, context: Context) => ({
      explanation: await explainTransaction(context, id),
    }),
  },

  Mutation: mutations,

  TransactionList: {
    // The filters come from the query above and the page from this field's own arguments, so one
    // list can be paged without changing what it matches.
    results: ({ filters }: TransactionList, page: TransactionListResultsArgs, context: Context) =>
      listTransactions(context, filters, page),
    totalCount: countList,
    totalSelectableCount: countList,
  },

  Transaction: {
    // Money stays in whole cents up to this point and is converted only for the answer.
    amount: ({ cents }: Transaction) => fromCents(cents),
    account: related('accountId', loadAccount),
    category: related('categoryId', loadCategory),
    merchant: related('merchantId', loadMerchant),
    ownedByUser: related('ownerUserId', loadUser),
    businessEntity: related('businessEntityId', loadBusinessEntity),
    // This and the next field give the same stored text under two names, so a change to one of
    // them makes them differ. Both are null for a transaction without a statement.
    dataProviderDescription: ({ statement }: Transaction) => statement,
    plaidName: ({ statement }: Transaction) => statement,
    attachments: ({ id }: Transaction, _: unknown, context: Context) => loadAttachmentsOf(context, id),
    tags: ({ id }: Transaction, _: unknown, context: Context) => loadTagsOfTransaction(context, id),
    // This is the account's setting, apart from the transaction's own hideFromReports. Reports may
    // leave a transaction out for either reason.
    hiddenByAccount: async ({ accountId }: Transaction, _: unknown, context: Context) =>
      found(await loadAccount(context, accountId), 'account').hideTransactionsFromReports,

    // A reviewer is shown only while the review is open. A reviewerId that stays on the row
    // afterwards doesn't come through here.
    needsReviewByUser: ({ needsReview, reviewerId }: Transaction, _: unknown, context: Context) =>
      needsReview ? loadUser(context, reviewerId) : null,
    reviewStatus: reviewStatusOf,
    reviewedByUser: related('reviewedByUserId', loadUser),

    // True for a part, not for the transaction that was split. A purchase split in two makes three
    // rows: the original with hasSplits, and two parts whose parentId is the original's id.
    isSplitTransaction: ({ parentId }: Transaction) => parentId !== null,
    originalTransaction: related('parentId', loadTransaction),
    hasSplitTransactions: ({ hasSplits }: Transaction) => hasSplits,
    // The flag on the row spares a query for each transaction that was never split.
    splitTransactions: ({ id, hasSplits }: Transaction, _: unknown, context: Context) =>
      hasSplits ? loadParts(context, id) : [],

    isLinkedToPaydownBudget: (transaction: Transaction, _: unknown, context: Context) =>
      isLinkedToPaydownBudget(context, transaction),

    // A deleted transaction is gone for good.
    deletedAt: () => null,
    deletedByType: () => null,
  },

  TransactionAttachment: {
    originalAssetUrl: ({ publicId }: Row<'attachment'>, _: unknown, context: Context) => imageUrl(context, publicId),
  },

  AggregateGroupBy: {
    account: related('account', loadAccount),
    businessEntity: related('businessEntity', loadBusinessEntity),
    category: related('category', loadCategory),
    categoryGroup: related('categoryGroup', loadCategoryGroup),
    merchant: related('merchant', loadMerchant),
    needsReviewByUser: related('needsReviewByUser', loadUser),
  },

  Account: { transactionsCount: countForAccount },
  BusinessEntity: { transactionsCount: countForBusiness },
  Category: { transactionsCount: countForCategory },
  Merchant: { transactionCount: countForMerchant, transactionsCount: countForMerchant },
  TransactionTag: { transactionCount: countForTag },
} satisfies Resolvers;
