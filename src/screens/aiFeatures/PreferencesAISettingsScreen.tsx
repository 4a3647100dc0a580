/*
 * Loads the household's preferences and hands them, with the function that changes them, to the
 * settings below. Until they are there and the answerer's first load is over, a loading area takes
 * their place. Retrying after an error and the reload for the household both run the same refetch.
 */
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { Common_GetAssistantAnswererDocument } from '@common/generated/graphql';
import { PreferencesAISettings } from './components/PreferencesAISettings';

export function PreferencesAISettingsScreen() {
  // Cached preferences show at once, and the server's answer then corrects them if it differs.
  const { householdPreferences, updateHouseholdPreferences, error, refetch } = useHouseholdPreferences({
    fetchPolicy: 'cache-and-network',
  });
  // Its line would push the switch down.
  const { isLoadingInitialData: isAwaitingLine } = useQuery(Common_GetAssistantAnswererDocument);
  // Once there are preferences this is false, so a failed refresh doesn't replace a usable switch
  // with an error.
  const { screenError } = useScreenRetry({ error: !householdPreferences && error, retryFn: refetch });
  useReloadOn(['household'], refetch);

  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        <PageBody>
          {householdPreferences && !isAwaitingLine ? (
            <PreferencesAISettings useCards {...{ householdPreferences, updateHouseholdPreferences }} />
          ) : (
            <LoadingArea />
          )}
        </PageBody>
      </DemoHouseholdOverlay>
    </Screen>
  );
}
