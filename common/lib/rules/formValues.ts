import type { SplitAmountType } from '../../generated/graphql';
import type { ReviewStatus } from '../transactionFilters/reviewStatus';

export interface TextCriterion {
  operator: string;
  value: string;
}

export interface AmountCriterion {
  isExpense: boolean;
  operator: string;
  /** A positive amount. */
  value?: number | null;
  /** Set in place of `value` when the condition is a range. */
  valueRange?: { lower?: number | null; upper?: number | null } | null;
}

export interface RuleSplit {
  /** A positive amount or a percentage, as the action's `amountType` says. */
  amount?: number | null;
  categoryId?: string | null;
  merchantName?: string | null;
  goalId?: string | null;
  savingsGoalId?: string | null;
  savingsGoalReconciliationAccountId?: string | null;
  tags?: string[] | null;
  hideFromReports?: boolean | null;
  reviewStatus?: ReviewStatus | null;
  needsReview?: boolean | null;
  needsReviewByUserId?: string | null;
  ownerUserId?: string | null;
  businessEntityId?: string | null;
}

/** A transaction rule as its editor holds it. An absent field is not part of the rule. */
export interface RuleFormValues {
  id?: string;
  originalStatementCriteria?: TextCriterion[];
  merchantNameCriteria?: TextCriterion[];
  amountCriteria?: AmountCriterion;
  categoryIds?: string[];
  accountIds?: string[];
  criteriaOwnershipSet?: string[];
  criteriaBusinessEntitySet?: string[];
  setMerchantAction?: string;
  setCategoryAction?: string;
  addTagsAction?: string[];
  setHideFromReportsAction?: boolean;
  sendNotificationAction?: boolean;
  setLinkToPaydownBudgetAction?: boolean;
  reviewStatusAction?: ReviewStatus;
  needsReviewByUserAction?: string;
  linkGoalAction?: string;
  linkSavingsGoalAction?: string;
  actionSetOwnership?: string;
  actionSetBusiness?: string;
  splitTransactionsAction?: { amountType: SplitAmountType; splitsInfo: RuleSplit[] };
}
