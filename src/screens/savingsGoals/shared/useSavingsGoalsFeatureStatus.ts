import { useFeatureFlag, useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useLegacyGoalsState } from './useLegacyGoalsState';

type SavingsGoalsStatus = 'loading' | 'on' | 'requires-migration' | 'on-not-migrated' | 'off';

/** Which kind of goals the household sees, and which optional parts are live. Screens ask here, not the flags. */
export function useSavingsGoalsFeatureStatus() {
  const { loading, hasMigrated, error, refetch } = useLegacyGoalsState({ fetchPolicy: 'cache-first' });
  const { isOn: featureFlagOn, isSplitReady } = useFeatureFlag('feat-goals-v3-web_mobile', 'on');
  const isMigrationRequired = useIsFeatureFlagOn('feat-savings-goals-require-migration', 'off');
  const isTransactionLinkingFlagOn = useIsFeatureFlagOn('feat-savings-goals-transaction-linking', 'on');
  const isGrowthRatesFlagOn = useIsFeatureFlagOn('feat-savings-goals-growth-rates', 'on');
  const isBulkLinkingFlagOn = useIsFeatureFlagOn('feat-savings-goals-bulk-linking', 'off');
  const isDebtPaydownInBudgetFlagOn = useIsFeatureFlagOn('feat-savings-goals-debt-paydown-in-budget', 'off');

  function getStatus(): SavingsGoalsStatus {
    if (!isSplitReady || loading) return 'loading';
    if (!featureFlagOn) return 'off';
    if (hasMigrated) return 'on';
    return isMigrationRequired ? 'requires-migration' : 'on-not-migrated';
  }

  const status = getStatus();
  const isOn = status === 'on';

  return {
    featureFlagOn,
    status,
    /** Why it is still loading, with the way to ask again at once. */
    error,
    refetch,
    isOn,
    isOff: status === 'off',
    /** The household still has the goals that came before savings goals. */
    hasEarlierGoals: !isOn && status !== 'loading',
    isOnNotMigrated: status === 'on-not-migrated',
    requiresMigration: status === 'requires-migration',
    isTransactionLinkingEnabled: isOn && isTransactionLinkingFlagOn,
    isBulkLinkingEnabled: isOn && isBulkLinkingFlagOn,
    isGrowthRatesEnabled: isOn && isGrowthRatesFlagOn,
    isDebtPaydownInBudgetEnabled: isOn && isDebtPaydownInBudgetFlagOn,
    // The flags alone are for the screens that update a household, which run before its status is "on".
    isTransactionLinkingFlagOn,
    isBulkLinkingFlagOn,
    isGrowthRatesFlagOn,
    isDebtPaydownInBudgetFlagOn,
  };
}
