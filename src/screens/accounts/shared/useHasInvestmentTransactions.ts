import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';

/** Whether every investment account has transactions, also one that is tracked by its holdings. */
export const useHasInvestmentTransactions = () => useIsFeatureFlagOn('investment-transactions-enabled', 'on');
