import { useFeatureFlag } from './useFeatureFlag';

/** Whether this person gets advice. */
export function useIsFinancialAgentsEnabled() {
  const { treatment } = useFeatureFlag('exp-financial-agents', 'off', { trackImpression: true });
  return treatment === 'on' || treatment === 'VA';
}
