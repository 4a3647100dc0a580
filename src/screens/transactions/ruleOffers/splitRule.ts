/*
 * Describes a finished split as a rule: one part says which transactions to match, by merchant,
 * category and exact amount, the other how to divide them. The result is merely a set of initial
 * values for the rule form.
 */
import type { SplitFormFieldsFragment } from '@common/generated/graphql';
import { SplitAmountType } from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import type { Maybe } from '@common/lib/guards';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import type { RuleFormValues, RuleSplit } from '@common/lib/rules/formValues';
import { AmountOperator, StringOperator } from '@common/rules/transactionRules';
import { isExpense } from '../transactionAmounts';

/**
 * Amounts lose their sign, as the criterion's `isExpense` holds it. A missing owner or business is
 * written out as the shared or the none value, because a rule's split without one is shown as
 * keeping the original.
 */
const toSplitInfo = (part: SplitFormFieldsFragment): RuleSplit => ({
  amount: Math.abs(part.amount),
  businessEntityId: part.businessEntity?.id ?? BUSINESS_ENTITY_NONE_VALUE,
  categoryId: part.category.id,
  goalId: part.goal?.id,
  savingsGoalId: part.savingsGoalEvent?.goal?.id,
  hideFromReports: part.hideFromReports,
  merchantName: part.merchant.name,
  needsReviewByUserId: part.needsReviewByUser?.id,
  reviewStatus: part.reviewStatus as RuleSplit['reviewStatus'],
  tags: part.tags.map(({ id }) => id),
  ownerUserId: part.ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE,
});

/** A rule that splits transactions like this one in the same way. */
export function getRuleInitialValues(
  transaction: Maybe<SplitFormFieldsFragment>,
  createdSplits: readonly SplitFormFieldsFragment[],
): RuleFormValues | undefined {
  // Without a transaction there is nothing to match, so the caller gets no values at all.
  if (!transaction) return undefined;
  const { amount, category, merchant } = transaction;
  // An amount of -84.32 becomes `isExpense` with the value 84.32. The splits are absolute sums,
  // which fit because the rule meets no other amount than this one.
  return {
    amountCriteria: {
      isExpense: isExpense(amount),
      operator: AmountOperator.Equals,
      value: Math.abs(amount),
      valueRange: null,
    },
    categoryIds: [category.id],
    merchantNameCriteria: [{ operator: StringOperator.Equals, value: merchant.name }],
    splitTransactionsAction: { amountType: SplitAmountType.ABSOLUTE, splitsInfo: createdSplits.map(toSplitInfo) },
  };
}
