/*
 * Draws the opening step of the debt part. Continuing pushes the accounts step, going back returns
 * to whatever came before, and leaving the update is a separate action, whose pending state is
 * handed to the layout.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { getSavingsMigrationPayDownIntro } from '@common/copy/goalsUpdate';
import { SavingsGoalsMigrateIntroLayout } from '../components/SavingsGoalsMigrateIntroLayout';
import { SavingsGoalsMigratePayDownAccountsScreenRoute } from '../routes';
import { useExitMigrationFlow } from '../useExitMigrationFlow';

export function SavingsGoalsMigratePayDownIntroScreen() {
  const { push, goBack } = useNavigation();
  const { handlePressExit, isExiting } = useExitMigrationFlow();
  return (
    <SavingsGoalsMigrateIntroLayout
      copy={getSavingsMigrationPayDownIntro()}
      isPending={isExiting}
      onContinue={() => push(SavingsGoalsMigratePayDownAccountsScreenRoute)}
      onGoBack={goBack}
      onExit={handlePressExit}
    />
  );
}
