import { useFeatureFlag } from './useFeatureFlag';

/** Whether this person gets advice. Undefined until that is known, when what needs it keeps its place. */
export function useIsFinancialAgentsEnabled() {
  const { treatment, isSplitReady } = useFeatureFlag('exp-financial-agents', 'off', { trackImpression: true });
  return isSplitReady ? treatment === 'on' || treatment === 'VA' : undefined;
}
