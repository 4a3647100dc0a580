import { omit } from 'es-toolkit';
import type {
  SplitFormFieldsFragment,
  TransactionSplitInputData,
  UpdateTransactionSplitMutationInput,
} from '@common/generated/graphql';
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import type { Maybe } from '@common/lib/guards';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { invertAmounts } from '@common/lib/splitMath';
import { isIncome } from '../transactionAmounts';

/**
 * A split as the forms hold it. The parts of an expense are positive here, `ownerUserId` may be
 * `OWNERSHIP_SHARED_VALUE`, and `businessEntityId` may be `BUSINESS_ENTITY_NONE_VALUE`.
 */
export type Split = TransactionSplitInputData & {
  /** Sent back, it would count as chosen by hand. */
  inheritedBusinessId?: Maybe<string>;
};

export type SplitFormValues = { transactionId: string; splitData: Split[] };

export type ParentTransaction = SplitFormFieldsFragment & { splitTransactions?: readonly SplitFormFieldsFragment[] };

const invertSplitAmounts = <Values extends { splitData: Split[] }>(values: Values): Values => ({
  ...values,
  splitData: invertAmounts(values.splitData),
});

/** Leads from the server's signs to the form's, and back. An amount of 0 counts as an expense. */
const switchSigns = (values: SplitFormValues, parentAmount: number) =>
  isIncome(parentAmount) ? values : invertSplitAmounts(values);

export function getDefaultSplitDataValues(parent?: Maybe<ParentTransaction>): Split {
  return {
    merchantName: parent?.merchant.name ?? '',
    categoryId: parent?.category.id,
    hideFromReports: false,
    savingsGoalId: parent?.savingsGoalEvent?.goal?.id,
    savingsGoalReconciliationAccountId: parent?.savingsGoalEvent?.account?.id,
    ownerUserId: parent?.ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE,
    businessEntityId: parent?.businessEntity?.id ?? BUSINESS_ENTITY_NONE_VALUE,
    tags: parent?.tags.map(({ id }) => id),
  };
}

function toSplit(part: SplitFormFieldsFragment): Split {
  const links = getDefaultSplitDataValues(part);
  return {
    ...links,
    id: part.id,
    amount: part.amount,
    goalId: part.goal?.id,
    notes: part.notes,
    hideFromReports: part.hideFromReports,
    reviewStatus: part.reviewStatus,
    needsReviewByUserId: part.needsReviewByUser?.id,
    inheritedBusinessId: part.businessEntityOverriddenAt ? undefined : links.businessEntityId,
  };
}

export function getInitialFormValues(transaction: Maybe<ParentTransaction>, defaultSplits: Split[] = []) {
  const parts = transaction?.splitTransactions ?? [];
  // The server lists the last part first.
  const splitData = parts.length > 0 ? parts.map(toSplit).reverse() : defaultSplits;
  return switchSigns({ transactionId: transaction?.id ?? '', splitData }, transaction?.amount ?? 0);
}

function toSplitInput(split: Split): TransactionSplitInputData {
  const { ownerUserId, businessEntityId, inheritedBusinessId } = split;
  const isUnassigned = businessEntityId === BUSINESS_ENTITY_NONE_VALUE;
  return {
    ...omit(split, ['businessEntityId', 'businessEntityIsUnassigned', 'inheritedBusinessId']),
    ownerUserId: ownerUserId === OWNERSHIP_SHARED_VALUE ? null : ownerUserId,
    ...(businessEntityId !== inheritedBusinessId && {
      businessEntityId: isUnassigned ? null : businessEntityId,
      businessEntityIsUnassigned: isUnassigned,
    }),
  };
}

export function transformSplitValuesForSubmit(
  values: SplitFormValues,
  parentAmount: number,
): UpdateTransactionSplitMutationInput {
  return switchSigns({ ...values, splitData: values.splitData.map(toSplitInput) }, parentAmount);
}

/** What the editor starts from. A new split takes after its parent; an existing one only fills its gaps from it. */
export function getEditorValues(parentValues: Split, editData?: Split): Split {
  if (!editData) return parentValues;
  return {
    ...editData,
    merchantName: editData.merchantName || parentValues.merchantName,
    categoryId: editData.categoryId ?? parentValues.categoryId,
    ownerUserId: editData.ownerUserId ?? parentValues.ownerUserId,
  };
}
