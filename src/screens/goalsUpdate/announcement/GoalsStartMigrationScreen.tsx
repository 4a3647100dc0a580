/*
 * Shows the terms of the beta and starts the migration once the user has accepted them. The
 * checkbox feeds `isAccepted`, which unlocks the Accept button; Accept then hands over to
 * `useGoalsMigrationFlow`, whose `isMigrating` drives the button's spinner. "Update later" and the
 * cross close the modal without starting anything.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelButton } from '@/components/qel/QelButton';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { GOALS_BETA_MIGRATION, GOALS_BETA_MIGRATION_LINKING_DISCLAIMER } from '@common/copy/goalsUpdate';
import { FeatureItem } from '../components/FeatureItem';
import { useGoalsMigrationFlow } from '../useGoalsMigrationFlow';

/** The terms of the beta. */
export function GoalsStartMigrationScreen() {
  const { pop, dismissModal } = useNavigation();
  const canLink = useIsFeatureFlagOn('feat-savings-goals-transaction-linking', 'on');
  const { startMigrationFlow, isMigrating } = useGoalsMigrationFlow();
  // Kept in local state and false at first, so the terms have to be accepted again each time the
  // screen is mounted.
  const [isAccepted, setIsAccepted] = useState(false);
  const { header, description, acknowledgement } = GOALS_BETA_MIGRATION;

  // The description leaves out the linking disclaimer when transaction linking is on, and stays
  // whole when it is off. The filter compares whole strings, so the disclaimer must appear in
  // `GOALS_BETA_MIGRATION` exactly as the constant has it; a reworded copy would slip through.
  return (
    <Screen>
      <NavBar
        left={{ icon: 'arrow-left', onPress: () => pop() }}
        right={{ icon: 'x', onPress: () => dismissModal() }}
      />
      <PageBody>
        <View className="items-start">
          <QelBadge>Beta</QelBadge>
        </View>
        <FeatureItem
          fileName="hero"
          header={header}
          description={description.filter((text) => !canLink || text !== GOALS_BETA_MIGRATION_LINKING_DISCLAIMER)}
        />
        <View className="border-t border-divider-primary pt-default">
          <CheckboxWithLabel text={acknowledgement} value={isAccepted} onChange={setIsAccepted} />
        </View>
      </PageBody>
      <PageFooter>
        <View className="flex-row gap-sm">
          <QelButton size="lg" className="flex-1" onPress={() => dismissModal()}>
            Update later
          </QelButton>
          <QelButton
            variant="primary"
            size="lg"
            className="flex-1"
            disabled={!isAccepted}
            isLoading={isMigrating}
            onPress={() => void startMigrationFlow()}
          >
            Accept
          </QelButton>
        </View>
      </PageFooter>
    </Screen>
  );
}
