/*
 * Turns a fixed list of providers into the lower-case names sent along with institution searches,
 * leaving out those that are switched off or whose feature flag isn't on.
 */
import { compact } from 'es-toolkit';
import { useMemo } from 'react';
import { DataProviderLegacy } from '@common/generated/graphql';
import { useFeatureFlags } from '@/lib/flags/useFeatureFlag';

interface Entry {
  provider: DataProviderLegacy;
  /**
   * Left out means enabled; only an explicit false removes the entry.
   */
  isEnabled?: boolean;
  /**
   * Without a flag the entry doesn't depend on any treatment.
   */
  featureFlag?: string;
}

/**
 * Kept outside the hook so that its identity stays the same between renders, which the memo below
 * relies on.
 */
const ENTRIES: readonly Entry[] = [
  { provider: DataProviderLegacy.PLAID },
  { provider: DataProviderLegacy.FINICITY },
  { provider: DataProviderLegacy.ZILLOW },
  { provider: DataProviderLegacy.APPLE_FINANCE_KIT },
  { provider: DataProviderLegacy.COINBASE },
  { provider: DataProviderLegacy.MX },
];

/** The providers that are on, as the server wants them named. */
function useSupportedDataProvidersCommon(entries: readonly Entry[], useFlags: typeof useFeatureFlags) {
  const flags = useFlags(compact(entries.map(({ featureFlag }) => featureFlag)), 'on');
  return useMemo(
    () =>
      entries
        .filter(({ isEnabled = true }) => isEnabled)
        .filter(({ featureFlag }) => !featureFlag || flags[featureFlag]?.treatment === 'on')
        .map(({ provider }) => provider.toLowerCase()),
    [entries, flags],
  );
}

/** Every search for institutions finds only those that one of these serves. */
export const useSupportedDataProviders = () => useSupportedDataProvidersCommon(ENTRIES, useFeatureFlags);
