/*
 * Puts the values of a rule into words, either one field at a time or as a summary keyed by label.
 * `describeField` picks the function for a field from the table that `createDescriptions` builds
 * around the loaded records, and `confirmationModalValuesAdapter` runs it over the conditions,
 * then the actions. Fields that hold ids go through `nameEach`, which looks them up in those
 * records, while text and amount criteria are worded by `describeRule`.
 */
import { upperFirst } from 'es-toolkit';
import { countTransactions } from '../../copy/transactions';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '../businessEntitySet';
import type { Maybe } from '../guards';
import { OWNERSHIP_SHARED_LABEL, OWNERSHIP_SHARED_VALUE } from '../ownershipSet';
import { formatCategory } from '../strings';
import { getDescriptionForReviewStatus, ANYONE_VALUE } from '../transactionFilters/reviewStatus';
import {
  getDescriptionForAmountCriteria,
  getDescriptionForStringComparisonCriteria,
  splitAmountTypeToString,
} from './describeRule';
import { ACTION_FIELDS, CONDITION_FIELDS, RULE_FIELD_LABELS, type RuleField } from './fields';
import type { RuleFormValues } from './formValues';

type Named = readonly { id: string; name: string }[];

/** The records that a rule holds by id. Those that are still loading are absent. */
export type RuleRecords = {
  categories?: readonly { id: string; name: string; icon: string }[];
  accounts?: readonly { id: string; displayName: string }[];
  users?: readonly { id: string; displayName: string }[];
  tags?: Named;
  businessEntities?: Named;
  goals?: Named;
  savingsGoals?: Named;
  formatAmount?: (amount: Maybe<number>) => string;
};

/**
 * Stands for a whole list while its records are absent, whereas `UNKNOWN` stands for a single id
 * that the loaded records lack.
 */
const LOADING = 'Loading...';
const UNKNOWN = 'Unknown';

/**
 * A name in `fixed` wins over a record's, so a special value such as the shared owner needs no
 * record. The order of `ids` is kept.
 */
function nameEach<Item extends { id: string }>(
  ids: readonly string[],
  items: readonly Item[] | undefined,
  getName: (item: Item) => string,
  fixed: Record<string, string> = {},
) {
  const names = new Map(items?.map((item) => [item.id, getName(item)]));
  // One id without a fixed name is enough to show the loading text for the whole list. If each id
  // has a fixed name, the records are not needed and the names are joined at once.
  if (!items && ids.some((id) => !fixed[id])) return LOADING;
  return ids.map((id) => fixed[id] ?? names.get(id) ?? UNKNOWN).join(', ');
}

const getName = ({ name }: { name: string }) => name;
const getDisplayName = ({ displayName }: { displayName: string }) => displayName;
const SHARED = { [OWNERSHIP_SHARED_VALUE]: OWNERSHIP_SHARED_LABEL };
const HOUSEHOLD = { [BUSINESS_ENTITY_NONE_VALUE]: BUSINESS_ENTITY_HOUSEHOLD_LABEL };

/**
 * Mapped over `RuleField`, so a field that gets a label fails to compile until it is described
 * here too. The whole rule is passed along because the review status reads its reviewer from
 * another field.
 */
type Describe = { [Field in RuleField]: (value: NonNullable<RuleFormValues[Field]>, rule: RuleFormValues) => string };

const createDescriptions = (records: RuleRecords): Describe => ({
  originalStatementCriteria: (criteria) => getDescriptionForStringComparisonCriteria(criteria, ''),
  merchantNameCriteria: (criteria) => getDescriptionForStringComparisonCriteria(criteria, ''),
  categoryIds: (ids) => nameEach(ids, records.categories, formatCategory),
  amountCriteria: (amount) => getDescriptionForAmountCriteria(amount, records.formatAmount),
  accountIds: (ids) => nameEach(ids, records.accounts, getDisplayName),
  criteriaOwnershipSet: (values) => nameEach(values, records.users, getDisplayName, SHARED),
  criteriaBusinessEntitySet: (values) => nameEach(values, records.businessEntities, getName, HOUSEHOLD),
  setMerchantAction: (name) => name,
  setCategoryAction: (id) => nameEach([id], records.categories, formatCategory),
  setHideFromReportsAction: () => 'Yes',
  sendNotificationAction: () => 'Yes',
  addTagsAction: (ids) => nameEach(ids, records.tags, getName),
  reviewStatusAction(status, { needsReviewByUserAction: reviewer }) {
    // A missing reviewer counts as anyone. No name is looked up then, so the text does not wait
    // for the users to load.
    const isAnyone = !reviewer || reviewer === ANYONE_VALUE;
    const name = isAnyone ? undefined : nameEach([reviewer], records.users, getDisplayName);
    return getDescriptionForReviewStatus(status, name, isAnyone);
  },
  linkGoalAction: (id) => nameEach([id], records.goals, getName),
  linkSavingsGoalAction: (id) => nameEach([id], records.savingsGoals, getName),
  actionSetOwnership: (value) => nameEach([value], records.users, getDisplayName, SHARED),
  actionSetBusiness: (value) => nameEach([value], records.businessEntities, getName, HOUSEHOLD),
  splitTransactionsAction: ({ amountType, splitsInfo }) =>
    `${countTransactions(splitsInfo.length)} by ${splitAmountTypeToString(amountType)}`,
  setLinkToPaydownBudgetAction: () => 'Yes',
});

/** A condition or an action in words; nothing for one that is off. */
export function describeField<Field extends RuleField>(field: Field, rule: RuleFormValues, records: RuleRecords) {
  const value = rule[field];
  // `false` and empty text count as off, but an empty list is truthy and gets as far as an empty
  // description.
  return value ? upperFirst(createDescriptions(records)[field](value, rule)) : undefined;
}

/** A summary to confirm: each part of the rule by its label. */
export function confirmationModalValuesAdapter(rule: RuleFormValues, records: RuleRecords): Record<string, string> {
  const parts = [...CONDITION_FIELDS, ...ACTION_FIELDS].flatMap((field) => {
    const text = describeField(field, rule, records);
    // Drops that empty description as well. The pair sits in a second array because `flatMap`
    // removes one level, and `Object.fromEntries` needs the pairs whole.
    return text ? [[RULE_FIELD_LABELS[field], text] as const] : [];
  });
  return Object.fromEntries(parts);
}
