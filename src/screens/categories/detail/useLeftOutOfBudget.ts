import { useBusinessEntities } from '@/screens/businessEntities/shared/useBusinessEntities';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { useCategories } from '../shared/useCategories';

/** Why a budget may count less than the figure above it, such as "Left out of the budget: Gifts, businesses". */
export function useLeftOutOfBudget(categoryGroupId?: string) {
  const { householdPreferences } = useHouseholdPreferences();
  const leavesOutBusinesses = Boolean(householdPreferences?.excludeBusinessFromBudget);
  const { businessEntities } = useBusinessEntities({ skip: !leavesOutBusinesses });
  const { categories } = useCategories({ fetchPolicy: 'cache-first', skip: !categoryGroupId });

  const leftOut = categoryGroupId
    ? categories.filter(({ group, excludeFromBudget }) => excludeFromBudget && group.id === categoryGroupId)
    : [];
  const names = leftOut.map(({ name }) => name);
  if (leavesOutBusinesses && businessEntities.length > 0) names.push('businesses');
  return names.length > 0 ? `Left out of the budget: ${names.join(', ')}` : undefined;
}
