import type { PropsWithChildren } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { SavingsGoalMigrationStatus } from '@common/generated/graphql';
import { GoalsAnnouncementScreen } from '../announcement/GoalsAnnouncementScreen';
import { SAVINGS_GOAL_MIGRATION_STATUS_QUERY } from '../useGoalsMigrationFlow';

/** The steps look over what the update has made. Whoever comes to one by a link before that starts with the update. */
export function AfterUpdate({ children }: PropsWithChildren) {
  const { data, error, refetch } = useQuery(SAVINGS_GOAL_MIGRATION_STATUS_QUERY, { fetchPolicy: 'cache-first' });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  if (!data) {
    return (
      <Screen screenError={screenError}>
        <LoadingArea />
      </Screen>
    );
  }
  const isMade = data.savingsGoalMigrationStatus?.status === SavingsGoalMigrationStatus.COMPLETED;
  return isMade ? children : <GoalsAnnouncementScreen />;
}
