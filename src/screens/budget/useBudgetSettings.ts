/*
 * Reads the household's budget settings and saves changes to them. A save sends the changes,
 * writes the resulting settings to the cached query that other screens read, opens the collapsed
 * groups if the system switched, and finally fetches this month's plan again. If the write
 * rejects, the steps after it don't run.
 */
import type { ApolloCache } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { DateTime } from 'luxon';
import { track } from '@/lib/analytics/analytics';
import { useQuery, type QueryOptions } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useDispatch } from '@/state/hooks';
import { setCollapsedBudgetGroups } from '@/state/persistentUi/slice';
import { AnalyticsEventNames } from '@common/constants/analytics';
import {
  BudgetSystem,
  type Mobile_GetBudgetSettingsQuery,
  type Mobile_GetBudgetSettingsQueryVariables,
  type Mobile_UpdateBudgetSettingsMutation,
  type UpdateBudgetSettingsMutationInput,
} from '@common/generated/graphql';
import { isEnumValue } from '@common/lib/guards';
import { refreshPlan } from './refreshPlan';
import { GET_BUDGET_SETTINGS_QUERY, UPDATE_BUDGET_SETTINGS_MUTATION } from './settings/documents';

export type BudgetSettings = Mobile_GetBudgetSettingsQuery;
type UpdatedSettings = NonNullable<Mobile_UpdateBudgetSettingsMutation['updateBudgetSettings']>;

/** Every screen that asks for the budgeting system then shows the other one. */
function showSettings(cache: ApolloCache, settings: UpdatedSettings) {
  // The mutation calls the rollover period `budgetRolloverPeriod`, while the query keeps it as
  // `flexExpenseRolloverPeriod`, so it changes its name on the way to the cache.
  const { budgetSystem, budgetApplyToFutureMonthsDefault, budgetRolloverPeriod } = settings;
  // A system that the enum doesn't know is not written, and the cached settings stay as they are.
  if (!isEnumValue(BudgetSystem, budgetSystem)) return;
  // The query's fields all need a value, as an undefined one would leave the cached result
  // incomplete. A missing default becomes true, the same fallback that the hook returns.
  cache.writeQuery({
    query: GET_BUDGET_SETTINGS_QUERY,
    data: {
      budgetSystem,
      budgetApplyToFutureMonthsDefault: budgetApplyToFutureMonthsDefault ?? true,
      flexExpenseRolloverPeriod: budgetRolloverPeriod ?? null,
    },
  });
}

/** The household's budgeting system, and how its budget changes and rolls over. */
export function useBudgetSettings(options?: QueryOptions<BudgetSettings, Mobile_GetBudgetSettingsQueryVariables>) {
  const client = useApolloClient();
  const dispatch = useDispatch();
  const { data, error, refetch } = useQuery(GET_BUDGET_SETTINGS_QUERY, options);
  const update = useWrite(UPDATE_BUDGET_SETTINGS_MUTATION, { update: showSettings, orderKey: 'budgetSettings' });

  /** Resolves once the settings are saved and this month's plan has followed them. */
  const [updateLoading, updateBudgetSettings] = useLoading(async (changes: UpdateBudgetSettingsMutationInput) => {
    // `data` belongs to the render that made this function, so this is still the old system after
    // the cache has taken on the new one.
    const previousSystem = data?.budgetSystem;
    // The optimistic answer lays the changes over the loaded settings, and keeps the loaded
    // rollover period until the real answer comes. Without loaded settings there is nothing to lay
    // them over, so none is given.
    const { budgetSystem } = await update(
      // What isn't named stays as it is stored, which may be newer than what is loaded.
      { input: changes },
      {
        optimisticResponse: data && {
          __typename: 'Mutation',
          updateBudgetSettings: {
            __typename: 'UpdateBudgetSettingsMutation',
            budgetSystem: changes.budgetSystem ?? data.budgetSystem,
            budgetApplyToFutureMonthsDefault:
              changes.budgetApplyToFutureMonthsDefault ?? data.budgetApplyToFutureMonthsDefault,
            budgetRolloverPeriod: data.flexExpenseRolloverPeriod,
          },
        },
      },
    );
    // Compares with the system that the write resolved to, not with `changes`. Saving only the
    // default for future months returns the same system, and the groups stay collapsed.
    if (budgetSystem !== previousSystem) {
      // The other system has other groups.
      dispatch(setCollapsedBudgetGroups({}));
      track(AnalyticsEventNames.CollapsedGroupsReset);
    }
    // Runs after every successful save, whether or not the system switched. Because it is awaited,
    // a failed refresh rejects the call too.
    await refreshPlan(client, DateTime.now().startOf('month'));
  });

  return {
    data,
    error,
    refetch,
    budgetSystem: data?.budgetSystem,
    budgetApplyToFutureMonthsDefault: data?.budgetApplyToFutureMonthsDefault ?? true,
    updateLoading,
    updateBudgetSettings,
  };
}
