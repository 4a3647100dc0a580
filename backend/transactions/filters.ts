import { expressionBuilder, sql, type Expression, type SelectQueryBuilder, type SqlBool } from 'kysely';
import { VARIABILITY } from '../categories/variability.ts';
import type { Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { containsName, containsText, containsWords, isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import type { BudgetVariability, TransactionFilterInput } from '../generated/resolvers.ts';
import { isInStatement, isOfAmount } from './searching.ts';
import { dayRangeOf } from './timeframes.ts';

type Condition = Expression<SqlBool>;
type Column = keyof Tables['transaction'];
/** Filters of the app, with some that only the server uses. */
export interface MatchFilters extends TransactionFilterInput {
  /** Days of the week, where 0 is Sunday. */
  weekdays?: number[];
  /** Whether the same amount was paid at the same place within a few days, maybe by mistake. */
  isRepeated?: boolean;
  /** Whether it is the first one at its merchant, and so maybe somebody else's. */
  isNew?: boolean;
  /** Whether it is money back from a shop, or is called a refund, as that of a tax. */
  isRefund?: boolean;
  /** Whatever matches any of these is left out. */
  except?: MatchFilters;
  /**
   * Whether it is a business's. Those of a deleted one count too, in the months that were over by then, unless somebody
   * has chosen otherwise since.
   */
  isBusiness?: boolean;
}

type Filters = { [Key in keyof MatchFilters]-?: NonNullable<MatchFilters[Key]> };

const eb = expressionBuilder<Tables, 'transaction'>();

/**
 * How many ids are looked up by index. More match so many rows that reading all is faster, for which the plus rules the
 * index out.
 */
const MAX_FOUND_BY_INDEX = 2;

const NOTHING = sql<SqlBool>`false`;

export const ABS_CENTS = sql<number>`abs(cents)`;

const accounts = eb.selectFrom('account').select('account.id');
const categories = eb
  .selectFrom('category')
  .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
  .select('category.id');
const merchants = eb.selectFrom('merchant').select('merchant.id');
const tagged = eb.selectFrom('transactionTag').select('transactionId');
const attached = eb.selectFrom('attachment').select('transactionId as id');
const splitOriginals = eb
  .selectFrom('transaction as original')
  .select('original.id')
  .where('original.id', 'in', eb.selectFrom('transaction').select('parentId').where('parentId', 'is not', null));

const DAYS_OF_REPEATED = 3;
const daysTo = (neighbour: 'lag' | 'lead') =>
  sql<number>`abs(julianday(date) - julianday(${sql.raw(neighbour)}(date) over (partition by accountId, merchantId, cents order by date)))`;
/**
 * Payments that were made twice within days. They are found in one pass, since to look for others like it from each
 * would read all again and again.
 */
const repeated = eb
  .selectFrom(
    eb
      .selectFrom('transaction')
      .select(['id', daysTo('lag').as('daysSince'), daysTo('lead').as('daysUntil')])
      .where('hasSplits', '=', false)
      .as('payment'),
  )
  .select('payment.id')
  .where(({ or, eb: of }) => or([of('daysSince', '<=', DAYS_OF_REPEATED), of('daysUntil', '<=', DAYS_OF_REPEATED)]));

const placeAtMerchant = sql<number>`row_number() over (partition by merchantId order by date, id)`.as('place');
const firstAtMerchants = eb
  .selectFrom(eb.selectFrom('transaction').select(['id', placeAtMerchant]).where('hasSplits', '=', false).as('payment'))
  .select('payment.id')
  .where('place', '=', 1);

/**
 * Whether a column names one of these records. SQLite answers the first half once, so where there is none, no row pays
 * for a look-up.
 */
const refersTo = (column: Column, ids: SelectQueryBuilder<Tables, never, { id: string }>) =>
  eb.and([eb.exists(ids), eb(column, 'in', ids)]);

/**
 * Whether a transaction is a part of one of these. Lists show the parts in its place, and what it has was meant for the
 * whole. Never null.
 */
const isPartOf = (ids: SelectQueryBuilder<Tables, never, { id: string }>) =>
  eb(sql<string>`coalesce(parentId, '')`, 'in', ids);

/**
 * Whether a file brought a transaction, into an account that has no connection or beside what its connection brings.
 */
export const isUploaded = eb.or([
  eb('arrivalId', '!=', ''),
  eb.and([eb('isManual', '=', false), eb('accountId', 'in', accounts.where('isManual', '=', true))]),
]);

export const isSynced = eb.and([eb('isManual', '=', false), eb.not(isUploaded)]);

const isHidden = eb.or([
  eb.ref('hideFromReports'),
  refersTo('accountId', accounts.where('hideTransactionsFromReports', '=', true)),
]);

/**
 * Whether a transaction has one of these categories. So many do that reading all beats finding them by index, which the
 * plus rules out.
 */
const inManyCategories = (ids: typeof categories) => eb(sql<string>`+categoryId`, 'in', ids);

const hasVariability = (variability: BudgetVariability) =>
  inManyCategories(categories.where(VARIABILITY, '=', variability));

/** Makes the condition of a filter where true keeps the matches and false keeps the rest. */
const whether = (condition: Condition) => (wanted: boolean) => (wanted ? condition : eb.not(condition));

/** Makes the condition of a filter where false means none. */
const only = (condition: Condition) => (wanted: boolean) => (wanted ? condition : undefined);

/** Makes the condition of a filter by ids. An empty list is a row with nothing chosen, and so no filter. */
const anyOf = (toCondition: (ids: string[]) => Condition) => (ids: string[]) =>
  ids.length > 0 ? toCondition(ids) : undefined;

const columnIn = (column: Column) =>
  anyOf((ids) => {
    const condition = isAmong(column, ids);
    return ids.length > MAX_FOUND_BY_INDEX ? sql`+${condition}` : condition;
  });

export function assignedTo(
  column: 'ownerUserId' | 'businessEntityId',
  ids?: string[] | null,
  orNobody?: boolean | null,
) {
  const choices = [ids?.length ? isAmong(column, ids) : undefined, orNobody ? eb(column, 'is', null) : undefined];
  return choices.some(Boolean) ? eb.or(choices.filter((choice) => choice !== undefined)) : undefined;
}

function matchesSearch(typed: string) {
  const text = typed.trim();
  if (!text) return undefined;
  return eb.or([
    refersTo('merchantId', merchants.where(containsName('nameKey', text))),
    refersTo('categoryId', categories.where(containsName('category.name', text))),
    isOfAmount(text),
    isInStatement(text),
    containsWords('notes', text),
    // Lists show the parts in the original's place, and its note was written for the whole.
    refersTo('parentId', splitOriginals.where(containsWords('original.notes', text))),
  ]);
}

/**
 * The conditions of all filters: one for each key of the input, so that a key added to the schema can't be overlooked.
 */
const CONDITIONS: {
  [Key in Exclude<keyof Filters, 'timeframePeriod'>]: (value: Filters[Key]) => Condition | undefined;
} = {
  search: matchesSearch,
  startDate: (day) => eb('date', '>=', day),
  endDate: (day) => eb('date', '<=', day),
  weekdays: (days) => sql<SqlBool>`cast(strftime('%w', date) as integer) in (${sql.join(days)})`,
  absAmountGte: (amount) => eb(ABS_CENTS, '>=', toCents(amount)),
  absAmountLte: (amount) => eb(ABS_CENTS, '<=', toCents(amount)),
  creditsOnly: only(eb('cents', '>', 0)),
  debitsOnly: only(eb('cents', '<', 0)),

  // Not a filter row: who asks for no ids gets none.
  ids: (ids) => isAmong('id', ids),
  excludeIds: anyOf((ids) => eb.not(isAmong('id', ids))),
  accounts: columnIn('accountId'),
  merchants: columnIn('merchantId'),
  householdMerchants: columnIn('merchantId'),
  categories: columnIn('categoryId'),
  categoryGroups: anyOf((ids) => inManyCategories(categories.where(isAmong('groupId', ids)))),
  budgetVariability: hasVariability,
  categoryType: (type) => inManyCategories(categories.where('categoryGroup.type', '=', type)),
  excludeTransfers: only(inManyCategories(categories.where('categoryGroup.type', '!=', 'transfer'))),
  tags: anyOf((ids) => eb('id', 'in', tagged.where(isAmong('tagId', ids)))),
  ownershipSet: (set) => assignedTo('ownerUserId', set.userIds, set.includeJointlyOwned),
  businessEntitySet: (set) => assignedTo('businessEntityId', set.businessEntityIds, set.includeUnassigned),
  isBusiness: whether(
    eb.or([
      eb('businessEntityId', 'is not', null),
      eb.and([eb('wasBusiness', '=', true), eb('businessEntityOverriddenAt', 'is', null)]),
    ]),
  ),

  except: (filters) => {
    const conditions = KEYS.flatMap((key) => toCondition(key, filters[key]) ?? []);
    // What belongs to nobody is no match for a member, though SQL doesn't know.
    return conditions.length > 0 ? eb.not(eb.fn.coalesce(eb.or(conditions), sql<SqlBool>`false`)) : undefined;
  },

  isUncategorized: whether(eb('categoryId', 'in', categories.where('systemCategory', '=', 'uncategorized'))),
  isFlexSpending: whether(hasVariability('flexible')),
  isUntagged: whether(eb('id', 'not in', tagged)),
  isInvestmentAccount: whether(eb('accountId', 'in', accounts.where('type', '=', 'brokerage'))),
  isPending: whether(eb('pending', '=', true)),
  isRecurring: whether(eb('isRecurring', '=', true)),
  isRepeated: only(eb('id', 'in', repeated)),
  isNew: only(eb('id', 'in', firstAtMerchants)),
  isRefund: only(
    eb.and([
      eb('cents', '>', 0),
      eb.or([
        eb('categoryId', 'in', categories.where('categoryGroup.type', '=', 'expense')),
        eb('merchantId', 'in', merchants.where(containsText('nameKey', 'refund'))),
      ]),
    ]),
  ),
  isSplit: whether(eb('parentId', 'is not', null)),
  hasNotes: whether(
    eb.or([eb('notes', 'is not', null), isPartOf(splitOriginals.where('original.notes', 'is not', null))]),
  ),
  hasAttachments: whether(eb.or([eb('id', 'in', attached), isPartOf(attached)])),
  syncedFromInstitution: whether(isSynced),

  // Written out, since a parameter would keep SQLite from the partial index.
  needsReview: whether(sql`needsReview = 1`),
  needsReviewByUser: (id) => eb.and([sql<SqlBool>`needsReview = 1`, eb('reviewerId', '=', id)]),
  needsReviewUnassigned: only(sql`needsReview = 1 and reviewerId is null`),

  hideFromReports: whether(isHidden),
  transactionVisibility: (visibility) =>
    visibility === 'all_transactions' ? undefined : whether(isHidden)(visibility === 'hidden_transactions_only'),

  savingsGoals: anyOf((ids) =>
    eb(
      'id',
      'in',
      eb
        .selectFrom('savingsGoalEvent')
        .select('transactionId')
        .where(isAmong('goalId', ids))
        .where('transactionId', 'is not', null),
    ),
  ),
  hasGoalReconciliationRecord: whether(
    eb('id', 'in', eb.selectFrom('savingsGoalCover').select('transactionId').where('transactionId', 'is not', null)),
  ),

  uploadedStatement: (id) => {
    const brought = eb.selectFrom('uploadedStatementRow').select('transactionId').where('statementId', '=', id);
    const rows = brought.where('transactionId', 'is not', null);
    return eb.or([eb.parens(isOfArrival(id)), eb('id', 'in', rows), eb('parentId', 'in', rows)]);
  },

  goalId: (id) => eb('earlierGoalId', '=', id),
  goals: columnIn('earlierGoalId'),

  // No transaction is imported from another app, or kept after its deletion.
  importedFromMint: whether(NOTHING),
  deletedTransactionVisibility: (visibility) => (visibility === 'deleted_transactions_only' ? NOTHING : undefined),
};

type Key = keyof typeof CONDITIONS;

const KEYS = Object.keys(CONDITIONS) as Key[];

function toCondition<Chosen extends Key>(key: Chosen, value: Filters[Chosen] | null | undefined) {
  return value === null || value === undefined ? undefined : CONDITIONS[key](value);
}

/** The keys whose conditions read only columns that the running totals have too. */
const KEYS_OF_TOTALS: Key[] = ['accounts', 'merchants', 'hideFromReports', 'transactionVisibility'];
/** The same for the totals that a search reads. */
const KEYS_OF_SEARCH_TOTALS: Key[] = [...KEYS_OF_TOTALS, 'search', 'categories', 'categoryGroups', 'categoryType'];

function toConditions(scope: Scope, input?: MatchFilters | null) {
  const filters = { ...input, ...dayRangeOf(input ?? {}, scope.today()) };
  if (!filters.transactionVisibility) filters.hideFromReports ??= false;
  return KEYS.flatMap((key) => {
    const condition = toCondition(key, filters[key]);
    return condition ? [{ key, condition }] : [];
  });
}

/** Whether an import brought a transaction. The second half is there for SQLite, whose index has only such. */
export const isOfArrival = (id: string) => sql<SqlBool>`"arrivalId" = ${id} and "arrivalId" <> ''`;

/** Whether a transaction's import is complete, so that it can be seen. */
export const hasArrived = eb.not(refersTo('arrivalId', eb.selectFrom('arrival').select('arrival.id')));

/** Whether a transaction can be seen: its import is complete, and its account isn't deleted. */
export const isInSight = eb.and([
  eb.not(refersTo('accountId', accounts.where('deletedAt', 'is not', null))),
  hasArrived,
]);

/** Transactions of accounts that still exist, split originals included. */
export const selectExisting = ({ db }: Scope) => db.selectFrom('transaction').where(isInSight);

/** What can be a row of a list, hidden or not: the parts of a split, never its original as well. */
export const selectListed = (scope: Scope) => selectExisting(scope).where(eb.not(eb.ref('hasSplits')));

/** The running totals of what `selectListed` finds. */
export const selectTotals = ({ db }: Scope) => db.selectFrom('transactionTotal').where(isInSight);

/** The transactions that match a filter. Lists, sums and bulk writes all begin here, so they always agree. */
export const selectMatching = (scope: Scope, filters?: MatchFilters | null) =>
  selectListed(scope).where(eb.and(toConditions(scope, filters).map(({ condition }) => condition)));

/** The search totals of the matches, unless the filter can't be read from them: their texts have no numbers. */
export function selectSearchTotals(scope: Scope, filters?: TransactionFilterInput | null) {
  const conditions = toConditions(scope, filters);
  return conditions.every(({ key }) => KEYS_OF_SEARCH_TOTALS.includes(key)) && !/\d/.test(filters?.search ?? '')
    ? scope.db
        .selectFrom('searchTotal')
        .where(isInSight)
        .where(eb.and(conditions.map(({ condition }) => condition)))
    : undefined;
}

/** One row with the count and the sum of the matches, from running totals where the filter allows. */
export function selectTotalOfMatching(scope: Scope, filters?: TransactionFilterInput | null) {
  const conditions = toConditions(scope, filters);
  const count = sql<number>`coalesce(sum(count), 0)`.as('count');
  const cents = sql<number>`coalesce(sum(cents), 0)`.as('cents');
  if (conditions.every(({ key }) => KEYS_OF_TOTALS.includes(key))) {
    return selectTotals(scope)
      .where(eb.and(conditions.map(({ condition }) => condition)))
      .select([count, cents]);
  }
  return (
    selectSearchTotals(scope, filters)?.select([count, cents]) ??
    selectMatching(scope, filters).select([sql<number>`count(*)`.as('count'), cents])
  );
}
