import { expressionBuilder, sql, type Expression, type SqlBool } from 'kysely';
import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { containsText, isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import type { AmountCriteriaFieldV2Input, MerchantCriterionInput } from '../generated/resolvers.ts';
import { ABS_CENTS, assignedTo, selectExisting } from '../transactions/filters.ts';
import type { Definition } from './definition.ts';

type Condition = Expression<SqlBool>;

const eb = expressionBuilder<Tables, 'transaction'>();

/**
 * By the merchant's name, or by the one that the bank still gives it: a rule outlives the renaming of a merchant. For a few
 * transactions, it takes longer to find all merchants of that name than to look at theirs.
 */
const createNameMatcher =
  (areFew: boolean) =>
  ({ operator, value }: MerchantCriterionInput) => {
    const key = toNameKey(value);
    const isMatch = (column: string) =>
      operator === 'equals' ? sql<SqlBool>`${sql.ref(column)} = ${key}` : containsText(column, key);
    const merchants = eb.selectFrom('merchant').select('merchant.id').where(isMatch('nameKey'));
    const isNamed = areFew
      ? eb.exists(merchants.whereRef('merchant.id', '=', 'transaction.merchantId'))
      : eb('merchantId', 'in', merchants);
    return eb.or([isNamed, isMatch('givenNameKey')]);
  };

const statementMatches = ({ operator, value }: MerchantCriterionInput) =>
  operator === 'equals'
    ? sql<SqlBool>`statement = ${value.trim()} collate nocase`
    : containsText('statement', value.trim());

/** Between leaves its bounds out, like its label "between" two of the other comparisons. */
function amountMatches({ isExpense, operator, value, valueRange }: AmountCriteriaFieldV2Input) {
  const side = eb('cents', isExpense ? '<' : '>', 0);
  const compare = (sign: '=' | '<' | '>', amount?: number | null) => eb(ABS_CENTS, sign, toCents(amount ?? 0));
  if (operator === 'between') return eb.and([side, compare('>', valueRange?.lower), compare('<', valueRange?.upper)]);
  if (operator === 'greater_than') return eb.and([side, compare('>', value)]);
  return eb.and([side, compare(operator === 'less_than' ? '<' : '=', value)]);
}

const anyOf = <Item>(items: readonly Item[] | undefined, toCondition: (item: Item) => Condition) =>
  items && eb.or(items.map(toCondition));

/**
 * The whole transactions that a rule applies to, out of those that anybody can see or out of a few: never a split or its
 * parts. The kinds of condition join by "and".
 */
export function selectMatchesOf(scope: Scope, definition: Definition, few?: ReturnType<typeof selectExisting>) {
  const nameMatches = createNameMatcher(few !== undefined);
  const conditions = [
    anyOf(
      definition.merchantCriteria,
      definition.merchantCriteriaUseOriginalStatement ? statementMatches : nameMatches,
    ),
    anyOf(definition.originalStatementCriteria, statementMatches),
    anyOf(definition.merchantNameCriteria, nameMatches),
    definition.amountCriteria && amountMatches(definition.amountCriteria),
    definition.categoryIds && isAmong('categoryId', definition.categoryIds),
    definition.accountIds && isAmong('accountId', definition.accountIds),
    assignedTo('ownerUserId', definition.criteriaOwnerUserIds, definition.criteriaOwnerIsJoint),
    assignedTo('businessEntityId', definition.criteriaBusinessEntityIds, definition.criteriaBusinessEntityIsUnassigned),
  ];
  return (few ?? selectExisting(scope))
    .where('parentId', 'is', null)
    .where('hasSplits', '=', false)
    .where(eb.and(conditions.filter((condition) => condition !== undefined)));
}
