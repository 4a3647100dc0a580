import type { Change } from '@/lib/graphQl/changes';
import type { UpdateTransactionMutationInput } from '@common/generated/graphql';

/** They change one row, and its place only through the fields by which lists are ordered. */
const EDITS_OF_ONE_ROW = new Set(['updateTransaction', 'setTransactionTags', 'addTransactionAttachment']);

/** Whether a change can give a list other rows or another order, which the cache alone can't follow. */
export function canMoveRows({ topics, mutation, variables }: Change) {
  const { date, amount } = (variables?.input ?? {}) as Partial<UpdateTransactionMutationInput>;
  const isWithinRow = !!mutation && EDITS_OF_ONE_ROW.has(mutation) && date === undefined && amount === undefined;
  return topics.includes('transactions') && !isWithinRow;
}
