/*
 * Offers `useFeatureFlag` as components: one passes the treatment to a render function, and the
 * gate builds on it to show or hide children.
 */
import type { ReactNode } from 'react';

import { type FeatureFlagOptions, useFeatureFlag } from './useFeatureFlag';

type FlagProps = FeatureFlagOptions & { name: string; defaultOnTimeout?: string };

export function FeatureFlag({
  name,
  defaultOnTimeout,
  children,
  ...options
}: FlagProps & { children: (treatment: string | undefined) => ReactNode }) {
  return children(useFeatureFlag(name, defaultOnTimeout, options).treatment);
}

/** Draws its children while the flag's treatment is `value`. */
export function FeatureFlagGate({
  value = 'on',
  children,
  ...flag
}: FlagProps & { value?: string; children?: ReactNode }) {
  // The match is exact: with the default "on", a treatment of "control" or none draws nothing.
  return <FeatureFlag {...flag}>{(treatment) => (treatment === value ? children : null)}</FeatureFlag>;
}
