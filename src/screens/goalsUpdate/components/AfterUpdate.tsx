import { useState, type PropsWithChildren } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useLegacyGoalsState } from '@/screens/savingsGoals/shared/useLegacyGoalsState';
import { SavingsGoalMigrationStatus } from '@common/generated/graphql';
import { GoalsAnnouncementScreen } from '../announcement/GoalsAnnouncementScreen';
import { SAVINGS_GOAL_MIGRATION_STATUS_QUERY } from '../useGoalsMigrationFlow';

/**
 * The steps look over what the update has made. Whoever comes to one by a link before that starts with the update, and
 * whoever comes after the end hears that it is done.
 */
export function AfterUpdate({ children }: PropsWithChildren) {
  const { data, error, refetch } = useQuery(SAVINGS_GOAL_MIGRATION_STATUS_QUERY, { fetchPolicy: 'cache-first' });
  const goals = useLegacyGoalsState({ fetchPolicy: 'cache-first' });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // A step that is open stays as it is while the last one ends the update.
  const [isOpen, setIsOpen] = useState(false);

  const isMade = data?.savingsGoalMigrationStatus?.status === SavingsGoalMigrationStatus.COMPLETED;
  const isUnderReview = isMade && !goals.loading && !goals.hasMigrated && !goals.hasActiveSavingsGoals;
  if (isUnderReview && !isOpen) setIsOpen(true);

  if (isOpen) return children;
  if (data && !goals.loading) return <GoalsAnnouncementScreen />;
  return (
    <Screen screenError={screenError}>
      <LoadingArea />
    </Screen>
  );
}
