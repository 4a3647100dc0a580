/*
 * Runs the server job that turns earlier goals into savings goals, and opens the first step when
 * it is done. Starting dispatches the job unless one is under way already, then polls its status
 * until it has completed or failed. What the job made decides which step comes first.
 * `isMigrating` is set at the start and cleared once the step is opened or the run has failed or
 * timed out.
 */
import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { usePollQueryUntil } from '@/lib/graphQl/usePollQueryUntil';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useNavigation } from '@/navigation/useNavigation';
import { getLegacyGoalsState } from '@/screens/savingsGoals/shared/legacyGoals';
import { SavingsGoalsEventNames } from '@common/constants/analytics';
import {
  Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY,
  SavingsGoalMigrationStatus as Status,
  type Common_SavingsGoalMigrationStatusQuery as StatusAnswer,
} from '@common/generated/graphql';
import { SavingsGoalsMigratePayDownIntroScreenRoute, SavingsGoalsMigrateSaveUpIntroScreenRoute } from './routes';

/**
 * 5 * 60_000 is 300,000 ms, or five minutes, which leaves room for about 150 reads at one every
 * 2,000 ms. Going to the network matters, since a cached status would not show the job's progress.
 */
const POLL = { pollIntervalMs: 2000, pollTimeoutMs: 5 * 60_000, fetchPolicy: 'network-only' } as const;

export const SAVINGS_GOAL_MIGRATION_STATUS_QUERY = gql(`
  query Common_SavingsGoalMigrationStatus {
    savingsGoalMigrationStatus {
      status
      errorMessage
    }
  }
`);

const DISPATCH_SAVINGS_GOAL_MIGRATION = gql(`
  mutation Common_DispatchSavingsGoalMigration {
    dispatchSavingsGoalMigration {
      success
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * A missing job is neither under way nor ended, so starting dispatches one, and a poll that reads
 * none goes on.
 */
const isUnderWay = ({ savingsGoalMigrationStatus: job }: StatusAnswer) =>
  job?.status === Status.PENDING || job?.status === Status.IN_PROGRESS;

/**
 * A failed job ends the poll as well; `onComplete` tells the two outcomes apart.
 */
const hasEnded = ({ savingsGoalMigrationStatus: job }: StatusAnswer) =>
  job?.status === Status.COMPLETED || job?.status === Status.FAILED;

/** Has the server make savings goals of the earlier ones, and opens the first step once that is done. */
export function useGoalsMigrationFlow() {
  const client = useApolloClient();
  const { showModal } = useNavigation();
  const toast = useToast(QelToast);
  const dispatchUpdate = useWrite(DISPATCH_SAVINGS_GOAL_MIGRATION);
  const [isMigrating, setIsMigrating] = useState(false);

  function fail(title: string) {
    setIsMigrating(false);
    toast.open({ variant: 'error', title });
  }

  async function openFirstStep() {
    try {
      // The steps read what the job has just made.
      const { data } = await client.query({ query: LEGACY_GOALS_MIGRATION_QUERY, fetchPolicy: 'network-only' });
      // Counts the goals that the job has just made, so this is known only after it has completed.
      // The event below carries the value and is therefore sent here and not at the press.
      const hasGoals = getLegacyGoalsState(data).newlyCreatedGoalIds.length > 0;
      track(SavingsGoalsEventNames.GoalsV3WalkthroughStartUpdateClicked, { has_v2_goals: hasGoals });
      // Without new goals the save-up steps would have nothing to list, so the debt part comes
      // first.
      showModal(hasGoals ? SavingsGoalsMigrateSaveUpIntroScreenRoute : SavingsGoalsMigratePayDownIntroScreenRoute);
      // Cleared only now, so that the flow counts as busy until the step has been opened.
      setIsMigrating(false);
    } catch {
      fail('Something went wrong. Please try again.');
    }
  }

  const [poll] = usePollQueryUntil(SAVINGS_GOAL_MIGRATION_STATUS_QUERY, {
    ...POLL,
    pollUntil: hasEnded,
    onComplete({ savingsGoalMigrationStatus: job }) {
      // `hasEnded` lets only two statuses through, so the `else` stands for a completed job. A
      // failed one without a message of its own shows 'Migration failed'.
      if (job?.status === Status.FAILED) fail(job.errorMessage ?? 'Migration failed');
      else void openFirstStep();
    },
    onTimeoutReached: () => fail('Migration timed out. Please try again.'),
  });

  async function startMigrationFlow() {
    setIsMigrating(true);
    try {
      const { data } = await client.query({ query: SAVINGS_GOAL_MIGRATION_STATUS_QUERY, fetchPolicy: 'network-only' });
      // A job that is already running, say from an earlier start, is joined and not dispatched
      // twice. One that has completed or failed before is dispatched anew.
      if (!data || !isUnderWay(data)) await dispatchUpdate({});
      // Not awaited: the `catch` below answers for the status read and the dispatch, while the
      // poll reports its end through its own callbacks.
      void poll();
    } catch (error) {
      setIsMigrating(false);
      alertFailedWrite(error, { toast, text: 'Something went wrong starting the migration.' });
    }
  }

  return { startMigrationFlow, isMigrating };
}
