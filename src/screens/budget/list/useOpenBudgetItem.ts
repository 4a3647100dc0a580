/*
 * Maps a press in the budget list to the screen or modal for that item. Every target gets the ids
 * it needs, and those that depend on the month also get the date the hook was called with. Calls
 * for a type that has no matching modal end quietly, so callers needn't check first.
 */
import type { DateTime } from 'luxon';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountDetailScreenRoute } from '@/screens/accounts/routes';
import { CategoryGroupType } from '@common/generated/graphql';
import type { BudgetAmounts, BudgetSectionType } from '@common/lib/budget/amounts';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { toISODate } from '@common/lib/dates';
import { BudgetAmountInputModalRoute, MoveMoneyScreenRoute } from '../routes';

type Budgeted = { id: string; name: string; type: BudgetSectionType; isGroup: boolean; amounts?: BudgetAmounts };

/**
 * Narrows a section type to the generated enum. Section types outside that enum fail here, which
 * stops editAmount and moveMoney.
 */
const isGroupType = (type: BudgetSectionType): type is CategoryGroupType =>
  Object.values<string>(CategoryGroupType).includes(type);

/** Opens what belongs to a row or section of the budget, for the month on view. */
export function useOpenBudgetItem(date: DateTime) {
  const { push, showModal, navigateToRouteName, showModalByName } = useNavigation();
  // Spread into both category routes, so that their detail screens open on the month on view.
  const period = { timeframe: 'month' as const, startDate: toISODate(date) };

  const openGroup = (categoryGroupId: string) =>
    navigateToRouteName('CategoryGroupDetailContainer', { categoryGroupId, ...period });

  // The order carries the meaning: once groups and categories are ruled out, a debt account marks
  // a debt, and what is left is a goal. A group row opens by its groupId, not by its id.
  function openItem({ itemType, id, groupId, debtAccount, isEarlierGoal }: DisplayBudgetItem) {
    if (itemType === 'category_group') openGroup(groupId);
    else if (itemType === 'category') navigateToRouteName('CategoryDetailContainer', { categoryId: id, ...period });
    else if (debtAccount) push(AccountDetailScreenRoute, { accountId: debtAccount.id });
    else navigateToRouteName(isEarlierGoal ? 'GoalDetailScreenV2' : 'GoalDetailsScreen', { goalId: id });
  }

  // Missing amounts and a null budget both start the input at 0.
  function editAmount({ id, name, type, isGroup, amounts = {} }: Budgeted) {
    if (!isGroupType(type)) return;
    showModal(BudgetAmountInputModalRoute, {
      categoryId: id,
      categoryName: name,
      isGroup,
      groupType: type,
      initialAmount: amounts.budgeted ?? 0,
      amounts,
      date,
    });
  }

  // Goals and debts branch off to modals of their own before editAmount, which accepts only
  // category group types.
  function editItemAmount({ id, name, itemType, groupType, amounts = {} }: DisplayBudgetItem) {
    const initialAmount = amounts.budgeted ?? 0;
    if (itemType === 'goal') {
      showModalByName('EditGoalBudget', { goalId: id, initialAmount, date });
    } else if (itemType === 'debt_paydown') {
      showModalByName('DebtPaydownAmountInputModal', { id, initialAmount, date, amounts });
    } else {
      editAmount({ id, name, type: groupType, isGroup: itemType === 'category_group', amounts });
    }
  }

  function moveMoney({ id, type, isGroup }: Pick<Budgeted, 'id' | 'type' | 'isGroup'>) {
    if (isGroupType(type)) showModal(MoveMoneyScreenRoute, { id, groupType: type, isGroup, date });
  }

  return { openGroup, openItem, editAmount, editItemAmount, moveMoney };
}
