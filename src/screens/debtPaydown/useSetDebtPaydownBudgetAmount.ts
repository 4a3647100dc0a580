import type { DateTime } from 'luxon';
import { useWrite, type WriteOptions } from '@/lib/graphQl/useWrite';
import type {
  Common_SetDebtPaydownBudgetAmountMutation as Data,
  Common_SetDebtPaydownBudgetAmountMutationVariables as Variables,
} from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { SET_DEBT_PAYDOWN_BUDGET_AMOUNT_MUTATION } from './documents';

interface NewAmount {
  /** In the month to plan. */
  date: DateTime;
  accountId: string;
  amount: number;
  /** Whether the later months get the same amount. */
  applyToFuture: boolean;
}

/** Plans what the budget pays toward a debt. */
export function useSetDebtPaydownBudgetAmount(options?: WriteOptions<Data, Variables>) {
  const setAmount = useWrite(SET_DEBT_PAYDOWN_BUDGET_AMOUNT_MUTATION, options);
  return ({ date, ...input }: NewAmount) => setAmount({ input: { ...input, month: toISODate(date) } });
}
