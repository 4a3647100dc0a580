/*
 * Opens the save-up part, and continuing pushes the list of new goals. It is the first step when
 * there are goals, so going back means leaving the update and gets the exit handler.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { getSavingsMigrationSaveUpIntro } from '@common/copy/goalsUpdate';
import { SavingsGoalsMigrateIntroLayout } from '../components/SavingsGoalsMigrateIntroLayout';
import { SavingsGoalsMigrateSaveUpScreenRoute } from '../routes';
import { useExitMigrationFlow } from '../useExitMigrationFlow';

export function SavingsGoalsMigrateSaveUpIntroScreen() {
  const { push } = useNavigation();
  const { handlePressExit, isExiting } = useExitMigrationFlow();
  return (
    <SavingsGoalsMigrateIntroLayout
      copy={getSavingsMigrationSaveUpIntro()}
      isPending={isExiting}
      onContinue={() => push(SavingsGoalsMigrateSaveUpScreenRoute)}
      onGoBack={handlePressExit}
    />
  );
}
