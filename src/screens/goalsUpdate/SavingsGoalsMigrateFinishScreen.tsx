/*
 * Ends the goals update: the button completes the migration on the server, then leaves the flow.
 * The layout supplies the page and the check that the update has been made, while this screen
 * supplies the copy, the confetti and the write. Completing refreshes the migration query before
 * leaving, so the screens that follow read the new state.
 */
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { getSavingsMigrationFinish } from '@common/copy/goalsUpdate';
import { Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY } from '@common/generated/graphql';
import { SavingsGoalsMigrateIntroLayout } from './components/SavingsGoalsMigrateIntroLayout';
import { useExitMigrationFlow } from './useExitMigrationFlow';
import { useLeaveUpdate } from './useLeaveUpdate';

const COMPLETE_SAVINGS_GOALS_MIGRATION = gql(`
  mutation Common_CompleteSavingsGoalsMigration {
    completeSavingsGoalsMigration {
      success
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** From here on the whole household has savings goals. */
export function SavingsGoalsMigrateFinishScreen() {
  const { goBack } = useNavigation();
  const leaveUpdate = useLeaveUpdate();
  const toast = useToast(QelToast);
  const { migratedToSavingsGoals, loading } = useLegacyGoalsState();
  const { handlePressExit, isExiting } = useExitMigrationFlow();
  const completeUpdate = useWrite(COMPLETE_SAVINGS_GOALS_MIGRATION, {
    // Every screen that asks which goals there are reads this.
    refetchQueries: [LEGACY_GOALS_MIGRATION_QUERY],
    awaitRefetchQueries: true,
  });

  // `leaveUpdate` comes after the write, so a failed write keeps the user here with an alert and
  // the button to try again.
  const [isCompleting, complete] = useLoading(async () => {
    try {
      // A household that is already migrated skips the mutation and just leaves. That also covers
      // a second press after the first one went through.
      if (!migratedToSavingsGoals) await completeUpdate({});
      leaveUpdate();
    } catch (error) {
      alertFailedWrite(error, { toast, title: 'Something went wrong completing the migration. Please try again.' });
    }
  });

  // `loading` counts as pending too, because `migratedToSavingsGoals` isn't settled until the
  // query has answered.
  return (
    <SavingsGoalsMigrateIntroLayout
      showConfetti
      copy={getSavingsMigrationFinish()}
      buttonText="Complete upgrade"
      isPending={loading || isCompleting || isExiting}
      onContinue={() => void complete()}
      onGoBack={goBack}
      onExit={handlePressExit}
    />
  );
}
