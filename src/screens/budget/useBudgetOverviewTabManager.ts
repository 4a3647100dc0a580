/*
 * Keeps the chosen view of the budget's totals in the store and offers ways to change it. Tabs and
 * menu actions both go through `changeTab`, which reports the change. A switch of budgeting system
 * sets the view directly, without calling `onTabChange`.
 */
import { useEffect, useRef } from 'react';
import { useIsFlexBudgeting } from '@/screens/household/shared/useHouseholdPreference';
import { useDispatch, useSelector } from '@/state/hooks';
import { getBudgetOverviewTab } from '@/state/persistentUi/selectors';
import { setBudgetOverviewTab } from '@/state/persistentUi/slice';
import type { BudgetOverviewTab } from '@common/lib/budget/overview';

export const BUDGET_OVERVIEW_TABS: { value: BudgetOverviewTab; label: string }[] = [
  { value: 'summary', label: 'Summary' },
  { value: 'income', label: 'Income' },
  { value: 'expenses', label: 'Expenses' },
];

type Options = { onTabChange?: (from: BudgetOverviewTab, to: BudgetOverviewTab) => void };

/** The view of the budget's totals, which the dashboard's card and the budget share. */
export function useBudgetOverviewTabManager({ onTabChange }: Options = {}) {
  const dispatch = useDispatch();
  const currentTab = useSelector(getBudgetOverviewTab);
  const isFlexBudgeting = useIsFlexBudgeting();

  // Each system opens on the view that matters most to it.
  const lastSystem = useRef(isFlexBudgeting);
  // The ref starts with the current system, so mounting is no change and the stored view survives
  // it. Turning to a flexible budget picks 'expenses', turning away from it picks 'summary'.
  useEffect(() => {
    if (lastSystem.current === isFlexBudgeting) return;
    lastSystem.current = isFlexBudgeting;
    dispatch(setBudgetOverviewTab(isFlexBudgeting ? 'expenses' : 'summary'));
  }, [dispatch, isFlexBudgeting]);

  function changeTab(tab: BudgetOverviewTab) {
    // Called before the dispatch, with the view of this render as the one being left.
    onTabChange?.(currentTab, tab);
    dispatch(setBudgetOverviewTab(tab));
  }

  // The current view is left out: on 'income', the menu offers Summary and Expenses.
  const contextMenuActions = BUDGET_OVERVIEW_TABS.filter(({ value }) => value !== currentTab).map(
    ({ value, label }) => ({ title: label, onPress: () => changeTab(value) }),
  );
  return { currentTab, changeTab, contextMenuActions };
}
