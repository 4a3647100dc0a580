/*
 * Saves one amount for a month's flexible budget. It works in two steps: a month gives an updater,
 * and the updater takes the edits for that month. Failures are caught inside, so callers look at
 * the boolean instead of catching an error.
 */
import type { DateTime } from 'luxon';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { isoDateToMonthAndYear, toISODate } from '@common/lib/dates';
import { UPDATE_FLEX_BUDGET } from './documents';
import { optimisticUpdateCacheForFlexBudget } from './optimisticUpdates';
import type { BudgetAmountEdit } from './useUpdateBudgetItemMutation';

/**
 * The flexible budget is no category or group with an id to use, so this text serves as the key of
 * its writes and begins the id in the optimistic answer.
 */
const ORDER_KEY = 'flexible budget';

/** Plans the flexible budget as a whole. The updater behaves like that of `useUpdateBudgetItemMutation`. */
export function useUpdateFlexBudgetMutation() {
  const [loading, write] = useLoading(useWrite(UPDATE_FLEX_BUDGET));

  // An edit without an amount plans 0.
  const createFlexBudgetUpdater = useStableCallback(
    (startDate: DateTime) =>
      async ({ amount = 0, applyToFuture = false }: BudgetAmountEdit) => {
        // The request, the subject and the optimistic id share this string, so they name the same
        // month.
        const month = toISODate(startDate);
        try {
          await write(
            { input: { startDate: month, amount, applyToFuture } },
            {
              orderKey: ORDER_KEY,
              subject: `Flexible budget, ${isoDateToMonthAndYear(month)}`,
              optimisticResponse: {
                updateOrCreateFlexBudgetItem: {
                  __typename: 'UpdateOrCreateFlexBudgetItemMutation',
                  budgetItem: { __typename: 'BudgetItem', id: `${ORDER_KEY}-${month}`, budgetAmount: amount },
                  errors: null,
                },
              },
              // Gets the same amount and `applyToFuture` as the request, but the month as a
              // DateTime, not as text.
              update: (cache) => optimisticUpdateCacheForFlexBudget(cache, { startDate, amount, applyToFuture }),
            },
          );
          return true;
        } catch (failure) {
          alertFailedWrite(failure);
          return false;
        }
      },
  );

  return { createFlexBudgetUpdater, loading };
}
