/*
 * Turns the editor's values into the input for the server. `transformRuleFormValuesBeforeSubmit`
 * copies the fields that need no change and takes apart those that hold a flag and an id as one
 * value. Splits go through `toSplitActionInput`, which does the same for each part and then sets
 * the sign of the amounts.
 */
import { omit } from 'es-toolkit';
import { SplitAmountType, type UpdateTransactionRuleInput } from '../../generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE, convertBusinessEntitySetArrayToInput } from '../businessEntitySet';
import { convertOwnershipSetArrayToInput, OWNERSHIP_SHARED_VALUE } from '../ownershipSet';
import { invertAmounts } from '../splitMath';
import { ANYONE_VALUE, ReviewStatus } from '../transactionFilters/reviewStatus';
import type { RuleFormValues, RuleSplit } from './formValues';

/** Without its `id` it is also what creates and what previews a rule. */
export type RuleInput = Omit<UpdateTransactionRuleInput, 'id' | 'applyToExistingTransactions'> & { id?: string };

/**
 * Each of these is sent under other names, as a flag with one or more ids, so it is left out of
 * the copied fields.
 */
const FORM_ONLY_FIELDS = [
  'criteriaOwnershipSet',
  'actionSetOwnership',
  'criteriaBusinessEntitySet',
  'actionSetBusiness',
] as const;

/**
 * The flag and the id exclude each other: the shared value gives `ownerIsJoint: true` and a null
 * id, `ada` gives false and `ada`, and no choice gives false and null. The reconciliation account
 * is not sent.
 */
function toSplitInput({ savingsGoalReconciliationAccountId: _, ownerUserId, businessEntityId, ...split }: RuleSplit) {
  const ownerIsJoint = ownerUserId === OWNERSHIP_SHARED_VALUE;
  const businessEntityIsUnassigned = businessEntityId === BUSINESS_ENTITY_NONE_VALUE;
  return {
    ...split,
    ownerIsJoint,
    ownerUserId: ownerIsJoint ? null : (ownerUserId ?? null),
    businessEntityIsUnassigned,
    businessEntityId: businessEntityIsUnassigned ? null : (businessEntityId ?? null),
  };
}

/** The parts of an expense are entered as positive amounts, and sent as negative ones. */
export function areSplitsInverted(
  isExpense: boolean | null | undefined,
  splitAction: { amountType: SplitAmountType } | null | undefined,
) {
  // Opening a rule asks this same question to undo the change, so both directions have to use this
  // one test.
  return !!isExpense && splitAction?.amountType === SplitAmountType.ABSOLUTE;
}

function toSplitActionInput({ amountCriteria, splitTransactionsAction: action }: RuleFormValues) {
  if (!action) return undefined;
  const splitsInfo = action.splitsInfo.map(toSplitInput);
  // Without an amount condition the rule does not count as an expense, and the parts keep their
  // signs.
  const isInverted = areSplitsInverted(amountCriteria?.isExpense, action);
  return { ...action, splitsInfo: isInverted ? invertAmounts(splitsInfo) : splitsInfo };
}

/** From the editor's values to what the server takes. */
export function transformRuleFormValuesBeforeSubmit(values: RuleFormValues): RuleInput {
  const { criteriaOwnershipSet, actionSetOwnership, criteriaBusinessEntitySet, actionSetBusiness } = values;
  const { splitTransactionsAction, needsReviewByUserAction: reviewer } = values;
  // An empty set differs from an absent one: `[]` sends null ids and a false flag, while an absent
  // set sends neither field. The shared value alone sends an empty list of ids and a true flag.
  const owners = convertOwnershipSetArrayToInput(criteriaOwnershipSet);
  const businesses = convertBusinessEntitySetArrayToInput(criteriaBusinessEntitySet);
  const isShared = actionSetOwnership === OWNERSHIP_SHARED_VALUE;
  const isUnassigned = actionSetBusiness === BUSINESS_ENTITY_NONE_VALUE;

  // Spreading `false`, undefined or empty text adds no fields, which keeps an absent part out of
  // the input. The reviewer is taken from the copy and put back only when a review is asked for,
  // so `ada` is not sent with a status of `reviewed`.
  return {
    ...omit(values, [...FORM_ONLY_FIELDS, 'needsReviewByUserAction', 'splitTransactionsAction']),
    ...(values.reviewStatusAction === ReviewStatus.NeedsReview && {
      needsReviewByUserAction: reviewer === ANYONE_VALUE ? null : reviewer,
    }),
    ...(criteriaOwnershipSet && {
      criteriaOwnerUserIds: owners?.userIds ?? null,
      criteriaOwnerIsJoint: owners?.includeJointlyOwned ?? false,
    }),
    ...(actionSetOwnership && {
      actionSetOwnerIsJoint: isShared,
      actionSetOwner: isShared ? null : actionSetOwnership,
    }),
    ...(criteriaBusinessEntitySet && {
      criteriaBusinessEntityIds: businesses?.businessEntityIds ?? null,
      criteriaBusinessEntityIsUnassigned: businesses?.includeUnassigned ?? false,
    }),
    ...(actionSetBusiness && {
      actionSetBusinessEntityIsUnassigned: isUnassigned,
      actionSetBusinessEntity: isUnassigned ? null : actionSetBusiness,
    }),
    ...(splitTransactionsAction && { splitTransactionsAction: toSplitActionInput(values) }),
    // Opening a rule has moved these to the conditions on the merchant's name or on the statement.
    merchantCriteria: null,
  };
}
