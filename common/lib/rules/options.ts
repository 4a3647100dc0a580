import { AmountOperator, StringOperator } from '../../rules/transactionRules';
import { ReviewStatus } from '../transactionFilters/reviewStatus';
import type { RuleField } from './fields';
import type { AmountCriterion, RuleFormValues, TextCriterion } from './formValues';

export const STRING_OPERATOR_OPTIONS = [
  { value: StringOperator.Contains, label: 'Contains' },
  { value: StringOperator.Equals, label: 'Equals' },
];

export const AMOUNT_OPERATOR_OPTIONS = [
  { value: AmountOperator.Equals, label: 'Equals' },
  { value: AmountOperator.GreaterThan, label: 'Greater than' },
  { value: AmountOperator.LessThan, label: 'Less than' },
  { value: AmountOperator.Between, label: 'Between' },
];

export const EMPTY_TEXT_CRITERION: TextCriterion = { operator: StringOperator.Contains, value: '' };

/** What a condition or an action starts with when it is switched on. A split has a screen of its own. */
export const INITIAL_ENABLED_VALUES = {
  originalStatementCriteria: [EMPTY_TEXT_CRITERION],
  merchantNameCriteria: [EMPTY_TEXT_CRITERION],
  categoryIds: [],
  amountCriteria: { isExpense: true, operator: AmountOperator.Equals, value: null, valueRange: null },
  accountIds: [],
  criteriaOwnershipSet: [],
  criteriaBusinessEntitySet: [],
  setMerchantAction: '',
  setCategoryAction: '',
  setHideFromReportsAction: true,
  sendNotificationAction: true,
  addTagsAction: [],
  reviewStatusAction: ReviewStatus.NeedsReview,
  linkGoalAction: '',
  linkSavingsGoalAction: '',
  actionSetOwnership: '',
  actionSetBusiness: '',
  setLinkToPaydownBudgetAction: true,
} satisfies Required<Pick<RuleFormValues, Exclude<RuleField, 'splitTransactionsAction'>>>;

export const EMPTY_RULE: RuleFormValues = {};

/** Only "between" has a range, and it always starts from an empty one. The single amount stays for a change of mind. */
export function changeAmountOperator(amount: AmountCriterion, operator: string): AmountCriterion {
  const isRange = operator === AmountOperator.Between;
  return { ...amount, operator, valueRange: isRange ? (amount.valueRange ?? {}) : null };
}
