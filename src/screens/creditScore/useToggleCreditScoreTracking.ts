import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import type { CreditScoreEnableSource } from '@common/generated/graphql';
import { GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS, MUTATION_TOGGLE_CREDIT_SCORE_TRACKING } from './documents';

/** Turns the member's tracking on, or pauses it. It is busy until the new status and its scores are there. */
export function useToggleCreditScoreTracking({ source }: { source: CreditScoreEnableSource }) {
  const send = useWrite(MUTATION_TOGGLE_CREDIT_SCORE_TRACKING, {
    refetchQueries: [GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS],
    awaitRefetchQueries: true,
  });
  const [isToggling, toggleCreditScoreTracking] = useLoading((isEnabled: boolean) =>
    send({ isEnabled, source }).catch(alertFailedWrite),
  );
  return { toggleCreditScoreTracking, isToggling };
}
