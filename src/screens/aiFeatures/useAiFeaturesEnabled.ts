import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';

/** Whether the household has its AI features on. Off until that is known. */
export function useAiFeaturesEnabled() {
  const { householdPreferences, isLoadingInitialData } = useHouseholdPreferences();
  return {
    isAiFeaturesEnabled: householdPreferences?.aiAssistantEnabled ?? false,
    isLoading: isLoadingInitialData,
  };
}
