/*
 * Turns a list of flag names into treatments and parsed configs, taken from the user's or the
 * device's snapshot in `SplitContext`. Overrides from the store are laid over the answers, and the
 * names and the snapshot they were read from go to `onEvaluate` after rendering.
 */
import { mapValues } from 'es-toolkit';
import { useContext, useEffect, useMemo } from 'react';

import { getFeatureFlagOverrides } from '@/state/employee/selectors';
import { useSelector } from '@/state/hooks';

import { type ServiceTreatment, SplitContext } from './SplitContext';

/** The treatment that stands for "no answer". */
export const DEFAULT_SPLIT_TREATMENT_VALUE = 'control';

type FlagResult = { treatment: string; config?: unknown };

const NO_ANSWER = { treatment: DEFAULT_SPLIT_TREATMENT_VALUE };

function parseConfig(text: ServiceTreatment['config']): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}

function parseFlagsFromSplit(
  results: Record<string, ServiceTreatment>,
  overrides: Partial<Record<string, string>> = {},
): Record<string, FlagResult> {
  // An empty override counts as none. The config stays the service's own even where the treatment
  // is overridden.
  return mapValues(results, ({ treatment, config }, name) => ({
    treatment: overrides[name] || treatment,
    config: parseConfig(config),
  }));
}

/** The named flags as the service and the employee's overrides have them; "control" until it has answered. */
export function useSplitTreatments(names: readonly string[], isAnonymous = false) {
  const { user, anonymous, onEvaluate } = useContext(SplitContext);
  const overrides = useSelector(getFeatureFlagOverrides);
  const isAnonymousClientReady = !isAnonymous || anonymous.status !== 'initializing';
  const { status } = isAnonymous ? anonymous : user;
  // While the anonymous client starts, flags come from the user's snapshot, yet `isReady` stays
  // false because `status` is still the anonymous one.
  const source = isAnonymous && isAnonymousClientReady ? anonymous : user;

  // Callers write the list in place, so it is compared by content.
  const namesKey = names.join();
  // Splitting an empty text would give one nameless flag, hence the check. A name must not contain
  // a comma.
  const asked = useMemo(() => (namesKey ? namesKey.split(',') : []), [namesKey]);
  const flags = useMemo(() => {
    const entries = asked.map((name) => [name, source.treatments[name] ?? NO_ANSWER] as const);
    // Until the source has answered, overrides are held back too.
    const hasAnswered = source.status !== 'initializing';
    return parseFlagsFromSplit(Object.fromEntries(entries), hasAnswered ? overrides : undefined);
  }, [asked, source, overrides]);

  useEffect(() => onEvaluate?.(asked, source), [onEvaluate, asked, source]);

  return {
    flags,
    isReady: status === 'ready',
    hasTimedout: status === 'timedOut',
    isAnonymousClientReady,
  };
}
