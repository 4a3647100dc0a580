/*
 * Draws the household's preferences as groups of switches and writes each change at once, without
 * a form or a save button. A table of groups drives the switches, while one hook supplies both the
 * stored values and the function that writes them. The AI settings follow the table's groups and
 * are given the same values and the same function. Until there are preferences to draw, a skeleton
 * takes their place.
 */
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useReloadOn } from '@/navigation/useReloadOn';
import { PreferencesAISettings } from '@/screens/aiFeatures/components/PreferencesAISettings';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import type { UpdateHouseholdPreferencesInput } from '@common/generated/graphql';

interface Preference {
  /**
   * Used twice: to read the stored value and as the key of the input on a write, so both sides
   * have to share the name. The type refuses a name that the update input doesn't have.
   */
  name: keyof UpdateHouseholdPreferencesInput;
  title: string;
  subtitle: string;
}

/**
 * The order here is the order on the screen. A group's title is also its React key, so two groups
 * must not share one.
 */
const GROUPS: { title: string; preferences: Preference[] }[] = [
  {
    title: 'Reviews',
    preferences: [
      {
        name: 'newTransactionsNeedReview',
        title: 'Review new transactions',
        subtitle: 'Every transaction that arrives from your accounts waits for a review.',
      },
      {
        name: 'uncategorizedTransactionsNeedReview',
        title: 'Review uncategorized transactions',
        subtitle: 'A transaction that arrives without a category waits for a review.',
      },
    ],
  },
  {
    title: 'Transactions',
    preferences: [
      {
        name: 'pendingTransactionsCanBeEdited',
        title: 'Edit pending transactions',
        subtitle: 'Change a transaction before your bank has posted it. What it is in the end may differ.',
      },
      {
        name: 'investmentTransactionsEnabled',
        title: 'Sync investment transactions',
        subtitle: 'Brings dividends and other transactions of your investment accounts with each refresh.',
      },
    ],
  },
  {
    title: 'Privacy',
    preferences: [
      {
        name: 'aggDataSharingEnabled',
        title: 'Allow sharing of aggregated data',
        subtitle: 'Only your choice is stored: this app shares nothing.',
      },
    ],
  },
];

/** What holds for the whole household, whoever sets it. */
export function PreferencesSettingsScreen() {
  // Draws what is cached at once and asks the server all the same, so a value that changed
  // elsewhere replaces the cached one when the answer arrives.
  const { householdPreferences, updateHouseholdPreferences, error, refetch } = useHouseholdPreferences({
    fetchPolicy: 'cache-and-network',
  });
  // An error counts only while there is nothing to draw. With preferences in the cache and a
  // failed reload this is false, and the switches stay.
  const { screenError } = useScreenRetry({ error: !householdPreferences && error, retryFn: refetch });
  useReloadOn(['household'], refetch);

  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        {householdPreferences ? (
          <PageBody>
            {GROUPS.map(({ title, preferences }) => (
              <RowGroup key={title} title={title}>
                {preferences.map(({ name, title, subtitle }) => (
                  <View key={name} className="border-b border-divider-primary">
                    <SettingsToggle
                      text={title}
                      subtitle={subtitle}
                      value={Boolean(householdPreferences[name])}
                      onValueChange={(value) => {
                        // Sends the switched preference alone: turning on the second switch sends
                        // { uncategorizedTransactionsNeedReview: true } and no other key. Nothing
                        // awaits the write, so the catch is what keeps a failure from ending as an
                        // unhandled rejection.
                        updateHouseholdPreferences({ [name]: value }).catch(alertFailedWrite);
                      }}
                    />
                  </View>
                ))}
              </RowGroup>
            ))}
            <PreferencesAISettings {...{ householdPreferences, updateHouseholdPreferences }} />
          </PageBody>
        ) : (
          <PageSkeleton shape="groups" />
        )}
      </DemoHouseholdOverlay>
    </Screen>
  );
}
