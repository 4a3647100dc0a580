import type { DateTime } from 'luxon';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { BudgetTimeframeInput } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { UPDATE_BUDGET_ITEM } from './documents';
import { optimisticUpdateCacheForCategoryOrGroup } from './optimisticUpdates';

/** `startDate` is the first day of the month. */
type Target = { startDate: DateTime } & (
  { categoryId: string; categoryGroupId?: never } | { categoryGroupId: string; categoryId?: never }
);

/** `applyToFuture` plans the amount for every later month as well. */
export type BudgetAmountEdit = { amount?: number; applyToFuture?: boolean };

/**
 * Plans the amount of a category, or of a group that is budgeted as a whole. It shows at once. The updater resolves to
 * whether it was saved: a failure has been told by then, and the stored amount is back.
 */
export function useUpdateBudgetItemMutation() {
  const [loading, write] = useLoading(useWrite(UPDATE_BUDGET_ITEM));

  const createBudgetItemUpdater = useStableCallback(
    ({ startDate, categoryId, categoryGroupId }: Target) =>
      async ({ amount = 0, applyToFuture = false }: BudgetAmountEdit) => {
        const id = categoryId ?? categoryGroupId;
        const month = toISODate(startDate);
        const input = {
          startDate: month,
          timeframe: BudgetTimeframeInput.MONTH,
          categoryId,
          categoryGroupId,
          amount,
          applyToFuture,
        };
        try {
          await write(
            { input },
            {
              orderKey: id,
              optimisticResponse: {
                updateOrCreateBudgetItem: {
                  __typename: 'UpdateOrCreateBudgetItemMutation',
                  budgetItem: { __typename: 'BudgetItem', id: `${id}-${month}`, plannedCashFlowAmount: amount },
                  errors: null,
                },
              },
              update: (cache) =>
                optimisticUpdateCacheForCategoryOrGroup(cache, {
                  startDate,
                  id,
                  amount,
                  isGroup: !categoryId,
                  applyToFuture,
                }),
            },
          );
          return true;
        } catch (failure) {
          alertFailedWrite(failure);
          return false;
        }
      },
  );

  return { createBudgetItemUpdater, loading };
}
