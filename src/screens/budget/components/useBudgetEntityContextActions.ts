import { noop } from 'es-toolkit';
import { useMemo } from 'react';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import type { DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { AddEditCategoryGroupScreenRoute, AddEditCategoryScreenRoute } from '../routes';

type Entity = { type: DisplayBudgetItem['itemType']; id: string; isEarlierGoal?: boolean };

/** What the menu of a row, or of a group's header, offers. */
export function useBudgetEntityContextActions({ type, id, isEarlierGoal }: Entity): ContextMenuAction[] {
  const { showModal, showModalByName } = useNavigation();

  return useMemo(() => {
    const edit = (title: string, onPress: () => void) => [{ title, icon: 'edit-2' as const, onPress }];
    switch (type) {
      case 'category':
        return edit('Edit category', () => showModal(AddEditCategoryScreenRoute, { categoryId: id }));
      case 'category_group':
        return edit('Edit group', () =>
          showModal(AddEditCategoryGroupScreenRoute, { categoryGroupId: id, afterSubmit: noop }),
        );
      case 'goal':
        if (!isEarlierGoal) return edit('Edit goal', () => showModalByName('GoalDetailsScreen', { goalId: id }));
        return isRouteRegistered('GoalDetailScreenV2')
          ? edit('Edit goal', () => showModalByName('GoalDetailScreenV2', { goalId: id }))
          : [];
      case 'debt_paydown':
        return [];
    }
  }, [type, id, isEarlierGoal, showModal, showModalByName]);
}
