/*
 * Connects the open and closed parts of the profit and loss table to the persisted UI state. The
 * hook reads the stored state and hands out one toggle for each kind of part, which dispatches its
 * scope with the key it is given. Keys of category groups are built from an owner's scope and a
 * group id, so that one group can be open in one list and closed in another.
 */
import { useMemo } from 'react';
import { useDispatch, useSelector } from '@/state/hooks';
import { getProfitLossExpanded } from '@/state/persistentUi/selectors';
import { ALL_EXPANDED_STATE, type ProfitLossScope } from '@/state/persistentUi/profitLossExpanded';
import { toggleProfitLossExpansion } from '@/state/persistentUi/slice';
import type { CashFlowType } from '../breakdown';

export const HOUSEHOLD_INCOME_GROUP_SCOPE = 'household-income';
export const HOUSEHOLD_EXPENSE_GROUP_SCOPE = 'household-expense';

/** The same group opens and closes by itself in each list that holds it. */
export const getBusinessEntityGroupScope = (entityId: string, sectionType: CashFlowType) =>
  `business-entity:${entityId}:${sectionType}`;

/**
 * Scope 'household-expense' and group '9' give 'household-expense:9'.
 */
export const getCategoryGroupExpansionKey = (scope: string, groupId: string) => `${scope}:${groupId}`;

/** Which sections of the table are open. They stay so after a restart. */
export function useProfitLossTableExpansion({ forceExpanded = false }: { forceExpanded?: boolean } = {}) {
  const dispatch = useDispatch();
  const stored = useSelector(getProfitLossExpanded);

  // The result keeps its identity until the stored state or the flag changes, so it can serve as a
  // prop or a dependency.
  return useMemo(() => {
    const toggler = (scope: ProfitLossScope) => (key: string) =>
      void dispatch(toggleProfitLossExpansion({ scope, key }));
    // forceExpanded changes only what is read. A toggle still writes to the stored state.
    return {
      expanded: forceExpanded ? ALL_EXPANDED_STATE : stored,
      toggleSectionExpanded: toggler('section'),
      toggleBusinessEntityExpanded: toggler('businessEntity'),
      toggleBusinessEntityIncome: toggler('businessEntityIncome'),
      toggleBusinessEntityExpenses: toggler('businessEntityExpenses'),
      toggleCategoryGroup: toggler('categoryGroup'),
    };
  }, [dispatch, forceExpanded, stored]);
}

export type ProfitLossExpansion = ReturnType<typeof useProfitLossTableExpansion>;
