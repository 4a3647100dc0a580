import { useReloadOn } from '@/navigation/useReloadOn';
import { useSavingsGoalsFeatureStatus } from './shared/useSavingsGoalsFeatureStatus';

/**
 * Every screen reads from the cache which kind of goals the household has. It is asked at the start, so that none has to
 * wait, and again for as long as the earlier kind can still end.
 */
export function useFreshGoalsStatus() {
  const { hasEarlierGoals, refetch } = useSavingsGoalsFeatureStatus();
  useReloadOn(['goals'], () => hasEarlierGoals && refetch());
}
