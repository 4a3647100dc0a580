/*
 * Lists the fields that make up the conditions and the actions of a rule, with their labels. The
 * two label tables are the source from which the types, the ordered lists and the merged table are
 * derived, so a new field is added in one place.
 */
import type { RuleFormValues } from './formValues';

/** In the order in which the editor lists them. A transaction has to meet all that a rule has. */
export const CONDITION_LABELS = {
  originalStatementCriteria: 'Matches original statement',
  merchantNameCriteria: 'Matches merchant name',
  categoryIds: 'Matches categories',
  amountCriteria: 'Matches amount',
  accountIds: 'Matches accounts',
  criteriaOwnershipSet: 'Matches owners',
  criteriaBusinessEntitySet: 'Matches businesses',
} satisfies Partial<Record<keyof RuleFormValues, string>>;

/**
 * `satisfies` rejects a key that the form values lack, yet keeps the exact keys for `ActionField`.
 */
const ACTION_LABELS = {
  setMerchantAction: 'Rename merchant',
  setCategoryAction: 'Update category',
  setHideFromReportsAction: 'Hide transaction',
  sendNotificationAction: 'Send notification',
  addTagsAction: 'Add tags',
  reviewStatusAction: 'Review status',
  linkGoalAction: 'Link to goal',
  linkSavingsGoalAction: 'Link to save up goal',
  actionSetOwnership: 'Update transaction owner',
  actionSetBusiness: 'Set business',
  splitTransactionsAction: 'Split transactions',
  setLinkToPaydownBudgetAction: 'Link to pay down goal',
} satisfies Partial<Record<keyof RuleFormValues, string>>;

type ConditionField = keyof typeof CONDITION_LABELS;
type ActionField = keyof typeof ACTION_LABELS;
/** `needsReviewByUserAction` is edited with the review status. */
export type RuleField = ConditionField | ActionField;

/**
 * `Object.keys` returns these keys in the order written above, but types them as plain strings,
 * hence the cast.
 */
export const CONDITION_FIELDS = Object.keys(CONDITION_LABELS) as ConditionField[];
export const ACTION_FIELDS = Object.keys(ACTION_LABELS) as ActionField[];

/**
 * The two tables share no key, so neither overwrites a label of the other.
 */
export const RULE_FIELD_LABELS: Record<RuleField, string> = { ...CONDITION_LABELS, ...ACTION_LABELS };
