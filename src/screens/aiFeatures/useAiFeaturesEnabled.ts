import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';

/** Whether the household has its AI features on. Off until that is known. */
export function useAiFeaturesEnabled() {
  const isOn = useHouseholdPreference('aiAssistantEnabled');
  return { isAiFeaturesEnabled: isOn ?? false, isLoading: isOn === undefined };
}
