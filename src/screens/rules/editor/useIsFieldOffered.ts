/*
 * Works out which conditions and actions a household may pick, from feature flags, a household
 * preference and its loaded goals. The hook reads these once per render and returns a plain
 * function of the field, so a caller can test many fields in a loop without calling hooks there.
 */
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import type { RuleField } from '@common/lib/rules/fields';
import type { RuleRecords } from '@common/lib/rules/describeFields';

/** Whether the household can use a condition or an action. One that the rule already has is shown in any case. */
export function useIsFieldOffered({ goals }: RuleRecords) {
  const areBusinessesOn = useAreBusinessesOn();
  const { isOn: hasSavingsGoals, isDebtPaydownInBudgetEnabled } = useSavingsGoalsFeatureStatus();
  const hasOwners = !!useHouseholdPreference('collaborationToolsEnabled');
  // The goal link of the earlier kind needs savings goals to be off, so the two goal actions are
  // never offered together. Goals that have not loaded count as none.
  const hasEarlierGoals = !hasSavingsGoals && !!goals?.length;

  const offers: Partial<Record<RuleField, boolean>> = {
    criteriaOwnershipSet: hasOwners,
    actionSetOwnership: hasOwners,
    criteriaBusinessEntitySet: areBusinessesOn,
    actionSetBusiness: areBusinessesOn,
    linkSavingsGoalAction: hasSavingsGoals,
    linkGoalAction: hasEarlierGoals,
    setLinkToPaydownBudgetAction: isDebtPaydownInBudgetEnabled,
  };
  // A field without an entry above is offered. `??` keeps an entry of false as false.
  return (field: RuleField) => offers[field] ?? true;
}
