import { useBusinessEntities } from '@/screens/businessEntities/shared/useBusinessEntities';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import type { useCashFlowDetail } from '@/screens/reports/components/useCashFlowDetail';
import type { Maybe } from '@common/lib/guards';
import { useCategories } from '../shared/useCategories';

interface Arguments {
  cashFlow: ReturnType<typeof useCashFlowDetail>;
  /** What the budget counts of the month. */
  actual: Maybe<number>;
  /** For a group, whose categories may be left out one by one. */
  categoryGroupId?: string;
}

/** Why the budget counts another amount than the figure above it: "Left out of the budget: Gifts, businesses". */
export function useLeftOutOfBudget({ cashFlow: { detail, startDate }, actual, categoryGroupId }: Arguments) {
  const leavesOutBusinesses = Boolean(useHouseholdPreference('excludeBusinessFromBudget'));
  const { businessEntities } = useBusinessEntities({ skip: !leavesOutBusinesses });
  const { categories } = useCategories({ fetchPolicy: 'cache-first', skip: !categoryGroupId });

  if (!detail.timeframes) return undefined;
  const figure = detail.timeframes.find((row) => row.startDate === startDate)?.sum ?? 0;
  if (figure === (actual ?? 0)) return undefined;
  const leftOut = categoryGroupId
    ? categories.filter(({ group, excludeFromBudget }) => excludeFromBudget && group.id === categoryGroupId)
    : [];
  const names = leftOut.map(({ name }) => name);
  // Earlier months leave out those that have been removed since, too.
  const hasBusinesses = businessEntities.length > 0 || names.length === 0;
  if (leavesOutBusinesses && hasBusinesses) names.push('businesses');
  return names.length > 0 ? `Left out of the budget: ${names.join(', ')}` : undefined;
}
