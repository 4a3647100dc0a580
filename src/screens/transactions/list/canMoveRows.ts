import type { Write } from '@/lib/graphQl/writes';
import type { UpdateTransactionMutationInput } from '@common/generated/graphql';

const BEYOND_ONE_ROW = /Bulk|Create|Delete|Split/;

/** Whether a write can change which rows a list holds or their order, which the cache alone can't follow. */
export function canMoveRows({ operationName, variables }: Write) {
  const { date, amount } = (variables.input ?? {}) as Partial<UpdateTransactionMutationInput>;
  return BEYOND_ONE_ROW.test(operationName) || date !== undefined || amount !== undefined;
}
