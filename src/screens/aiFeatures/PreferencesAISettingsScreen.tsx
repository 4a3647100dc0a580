import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useHouseholdPreferences } from '@/screens/household/useHouseholdPreferences';
import { PreferencesAISettings } from './components/PreferencesAISettings';

export function PreferencesAISettingsScreen() {
  const { householdPreferences, updateHouseholdPreferences, error, refetch } = useHouseholdPreferences({
    fetchPolicy: 'cache-and-network',
  });
  const { screenError } = useScreenRetry({ error: !householdPreferences && error, retryFn: refetch });
  useReloadOn(['household'], refetch);

  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        <PageBody>
          <PreferencesAISettings useCards {...{ householdPreferences, updateHouseholdPreferences }} />
        </PageBody>
      </DemoHouseholdOverlay>
    </Screen>
  );
}
