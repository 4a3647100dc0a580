import { mapValues } from 'es-toolkit';
import { useCallback, useEffect, useMemo } from 'react';

import { track } from '@/lib/analytics/analytics';
import { AnalyticsEventNames } from '@common/constants/analytics';

import { useSplitTreatments } from './useSplitTreatments';

export type FeatureFlagOptions = {
  /** Records that the user was shown this treatment, as experiments need. */
  trackImpression?: boolean;
  /** Asks for the device rather than the user, so the answer stays the same over a sign-up. */
  isAnonymous?: boolean;
};

/** A flag's treatment: "control" until the service answers, `defaultOnTimeout` if it doesn't in time. */
export function useFeatureFlag(
  name: string,
  defaultOnTimeout?: string,
  { trackImpression, isAnonymous }: FeatureFlagOptions = {},
) {
  const { flags, isReady, hasTimedout, isAnonymousClientReady } = useSplitTreatments([name], isAnonymous);
  const { treatment: evaluated, config } = flags[name] ?? {};
  const treatment = hasTimedout ? defaultOnTimeout : evaluated;

  const trackFeatureFlagImpression = useCallback(
    () => track(AnalyticsEventNames.FeatureFlagImpression, { split: name, treatment: evaluated }),
    [name, evaluated],
  );
  useEffect(() => {
    if (trackImpression && isReady) trackFeatureFlagImpression();
  }, [trackImpression, isReady, trackFeatureFlagImpression]);

  return {
    treatment,
    config,
    isOn: treatment === 'on',
    isOff: treatment === 'off',
    isSplitReady: isReady || hasTimedout,
    hasTimedout,
    isAnonymousClientReady,
    trackFeatureFlagImpression,
  };
}

export const useIsFeatureFlagOn = (...flag: Parameters<typeof useFeatureFlag>) => useFeatureFlag(...flag).isOn;

export function useFeatureFlags(names: readonly string[], defaultOnTimeout: string, isAnonymous?: boolean) {
  const { flags, hasTimedout } = useSplitTreatments(names, isAnonymous);
  return useMemo(
    () => (hasTimedout ? mapValues(flags, (flag) => ({ ...flag, treatment: defaultOnTimeout })) : flags),
    [flags, hasTimedout, defaultOnTimeout],
  );
}
