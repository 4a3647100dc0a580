import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { getErrorMessage } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import type { SavingsCalculatorInput } from '@common/generated/graphql';
import { DEBT_PAYDOWN_QUERY, SAVE_DEBT_PAYDOWN_PROJECTION_TO_BUDGET_MUTATION, type DebtAccount } from './documents';

const NO_ACCOUNTS: DebtAccount[] = [];

interface Options {
  /** The calculator's settings. Each is a plan of its own. */
  input: SavingsCalculatorInput;
  skip?: boolean;
  showMockData?: boolean;
  onSaveProjectionToBudgetError?: (error: Error) => void;
  onSaveProjectionToBudgetSuccess?: () => void;
}

/** The household's debts, the plan to pay them down, and the way to put it into the budget. */
export function useDebtPaydown(options: Options) {
  const { input, skip = false, showMockData = false } = options;
  const { data, isDataAvailable, isLoadingInitialData, error, refetch } = useMockableQuery(
    DEBT_PAYDOWN_QUERY,
    showMockData,
    {
      variables: { input },
      skip,
    },
  );
  const saveProjection = useWrite(SAVE_DEBT_PAYDOWN_PROJECTION_TO_BUDGET_MUTATION);

  /** Tells of its outcome through the callbacks, and never rejects. */
  async function saveCurrentDebtPaydownProjectionToBudget(
    accountIdsToInclude: string[],
    accountIdsToExclude: string[],
  ) {
    try {
      await saveProjection({ input: { ...input, accountIdsToInclude, accountIdsToExclude } });
    } catch (failure) {
      options.onSaveProjectionToBudgetError?.(failure instanceof Error ? failure : new Error(getErrorMessage(failure)));
      return;
    }
    options.onSaveProjectionToBudgetSuccess?.();
  }

  return {
    debtAccounts: data?.debtAccounts ?? NO_ACCOUNTS,
    debtPaydownPlan: data?.debtPaydownPlan,
    debtProjectionForecastLimit: data?.debtProjectionForecastLimit,
    isLoadingInitialData,
    // The last plan stays while the next one loads, but not for one that failed.
    error: isDataAvailable ? undefined : error,
    refetch,
    saveCurrentDebtPaydownProjectionToBudget,
  };
}
