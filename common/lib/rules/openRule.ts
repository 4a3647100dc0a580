/*
 * Converts a stored rule into the values that its editor works with: records become ids, a flag
 * and an id become one value, and empty parts are dropped. `getRuleFormValues` gathers the fields
 * through the helpers above it and removes the nulls last. It mirrors
 * `transformRuleFormValuesBeforeSubmit`, and both ask `areSplitsInverted` about the sign of split
 * amounts, so a change in one direction has to be matched in the other.
 */
import { isNil, omitBy, pick } from 'es-toolkit';
import type { TransactionRuleFieldsMobileFragment } from '../../generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE, convertBusinessEntitySetInputToArray } from '../businessEntitySet';
import { convertOwnershipSetInputToArray, OWNERSHIP_SHARED_VALUE } from '../ownershipSet';
import { invertAmounts } from '../splitMath';
import { ANYONE_VALUE, ReviewStatus } from '../transactionFilters/reviewStatus';
import type { RuleFormValues, RuleSplit, TextCriterion } from './formValues';
import { areSplitsInverted } from './submitRule';

export type TransactionRule = TransactionRuleFieldsMobileFragment;
type SplitInfo = NonNullable<TransactionRule['splitTransactionsAction']>['splitsInfo'][number];
type Criteria = TransactionRule['merchantCriteria'];

/**
 * `toSplitInput` passes on the fields it does not know, so a `__typename` left in a split would be
 * sent back on saving.
 */
const withoutTypename = <T extends object>({ __typename: _, ...record }: T & { __typename?: string }) => record;

/**
 * Joins the lists in the order given, where `false` or null means no list. Each criterion is
 * rebuilt from its two fields, which keeps anything else on the record out of the form.
 */
function getTexts(...lists: (Criteria | false)[]): TextCriterion[] | undefined {
  const criteria = lists.flatMap((list) => list || []).map(({ operator, value }) => ({ operator, value }));
  return criteria.length > 0 ? criteria : undefined;
}

/**
 * An empty list would count as a condition that is switched on but not filled in, so it becomes
 * absent.
 */
const getIds = (ids: string[] | null | undefined) => (ids?.length ? ids : undefined);

function getAmount({ amountCriteria: amount }: TransactionRule): RuleFormValues['amountCriteria'] {
  return amount
    ? {
        isExpense: !!amount.isExpense,
        operator: amount.operator ?? '',
        value: amount.value,
        valueRange: amount.valueRange && pick(amount.valueRange, ['lower', 'upper']),
      }
    : undefined;
}

/**
 * The flag wins over the id: with `ownerIsJoint` set, the owner becomes `OWNERSHIP_SHARED_VALUE`
 * whatever `ownerUserId` holds. `toSplitInput` takes the two apart again.
 */
function toSplit({ ownerIsJoint, businessEntityIsUnassigned, ...info }: SplitInfo): RuleSplit {
  return {
    ...withoutTypename(info),
    reviewStatus: info.reviewStatus as RuleSplit['reviewStatus'],
    ownerUserId: ownerIsJoint ? OWNERSHIP_SHARED_VALUE : info.ownerUserId,
    businessEntityId: businessEntityIsUnassigned ? BUSINESS_ENTITY_NONE_VALUE : info.businessEntityId,
  };
}

function getSplitAction(rule: TransactionRule): RuleFormValues['splitTransactionsAction'] {
  const action = rule.splitTransactionsAction;
  if (!action) return undefined;
  const splits = action.splitsInfo.map(toSplit);
  // Dollar parts of an expense are stored as negative amounts, so -30 and -20 open as 30 and 20.
  // Percentages and the parts of an income are kept as they are.
  const isInverted = areSplitsInverted(rule.amountCriteria?.isExpense, action);
  return { amountType: action.amountType, splitsInfo: isInverted ? invertAmounts(splits) : splits };
}

/** From a stored rule to the editor's values. Saved untouched, they give the same rule. */
export function getRuleFormValues(rule: TransactionRule): RuleFormValues {
  // The flag decides which of the two form fields takes `merchantCriteria`, ahead of that field's
  // own list.
  const { merchantCriteria, merchantCriteriaUseOriginalStatement: areOfStatement } = rule;
  // Only a rule that asks for a review gets a reviewer. With none stored it holds `ANYONE_VALUE`,
  // which saving turns back into null.
  const isReviewAsked = rule.reviewStatusAction === ReviewStatus.NeedsReview;
  const values: { [Field in keyof RuleFormValues]: RuleFormValues[Field] | null } = {
    id: rule.id,
    originalStatementCriteria: getTexts(areOfStatement && merchantCriteria, rule.originalStatementCriteria),
    merchantNameCriteria: getTexts(!areOfStatement && merchantCriteria, rule.merchantNameCriteria),
    amountCriteria: getAmount(rule),
    categoryIds: getIds(rule.categoryIds),
    accountIds: getIds(rule.accountIds),
    criteriaOwnershipSet: convertOwnershipSetInputToArray({
      includeJointlyOwned: rule.criteriaOwnerIsJoint,
      userIds: rule.criteriaOwnerUserIds,
    }),
    criteriaBusinessEntitySet: convertBusinessEntitySetInputToArray({
      includeUnassigned: rule.criteriaBusinessEntityIsUnassigned,
      businessEntityIds: rule.criteriaBusinessEntityIds,
    }),
    setMerchantAction: rule.setMerchantAction?.name,
    setCategoryAction: rule.setCategoryAction?.id,
    addTagsAction: getIds(rule.addTagsAction?.map(({ id }) => id)),
    setHideFromReportsAction: rule.setHideFromReportsAction || null,
    sendNotificationAction: rule.sendNotificationAction || null,
    setLinkToPaydownBudgetAction: rule.setLinkToPaydownBudgetAction || null,
    reviewStatusAction: rule.reviewStatusAction as RuleFormValues['reviewStatusAction'],
    needsReviewByUserAction: isReviewAsked ? (rule.needsReviewByUserAction?.id ?? ANYONE_VALUE) : null,
    linkGoalAction: rule.linkGoalAction?.id,
    linkSavingsGoalAction: rule.linkSavingsGoalAction?.id,
    actionSetOwnership: rule.actionSetOwnerIsJoint ? OWNERSHIP_SHARED_VALUE : rule.actionSetOwner?.id,
    actionSetBusiness: rule.actionSetBusinessEntityIsUnassigned
      ? BUSINESS_ENTITY_NONE_VALUE
      : rule.actionSetBusinessEntity?.id,
    splitTransactionsAction: getSplitAction(rule),
  };
  // Removes null and undefined but not `false`, which is why the on/off actions above turn `false`
  // into null first.
  return omitBy(values, isNil) as RuleFormValues;
}
