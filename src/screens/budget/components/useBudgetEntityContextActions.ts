/*
 * Turns the kind of a budget entry into the actions of its context menu. Categories, groups and
 * goals get a single edit action that opens a modal for their id, and debts get none. The list is
 * memoized, so it stays the same array until the entry or the navigation functions change.
 */
import { noop } from 'es-toolkit';
import { useMemo } from 'react';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { useNavigation } from '@/navigation/useNavigation';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { AddEditCategoryGroupScreenRoute, AddEditCategoryScreenRoute } from '@/screens/categories/routes';

type Entity = { type: DisplayBudgetItem['itemType']; id: string; isEarlierGoal?: boolean };

/** What the menu of a row, or of a group's header, offers. */
export function useBudgetEntityContextActions({ type, id, isEarlierGoal }: Entity): ContextMenuAction[] {
  const { showModal, showModalByName } = useNavigation();

  // There is no default case, so a new item type needs one of its own, or the hook would return
  // undefined for it.
  return useMemo(() => {
    const edit = (title: string, onPress: () => void) => [{ title, icon: 'edit-2' as const, onPress }];
    switch (type) {
      case 'category':
        return edit('Edit category', () => showModal(AddEditCategoryScreenRoute, { categoryId: id }));
      case 'category_group':
        return edit('Edit group', () =>
          showModal(AddEditCategoryGroupScreenRoute, { categoryGroupId: id, afterSubmit: noop }),
        );
      // Earlier goals and the others have different detail screens. Both are opened by name and
      // take the same `goalId`.
      case 'goal':
        return edit('Edit goal', () =>
          showModalByName(isEarlierGoal ? 'GoalDetailScreenV2' : 'GoalDetailsScreen', { goalId: id }),
        );
      case 'debt_paydown':
        return [];
    }
  }, [type, id, isEarlierGoal, showModal, showModalByName]);
}
