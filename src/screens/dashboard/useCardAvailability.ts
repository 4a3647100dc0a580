/*
 * Gathers the feature flags and household settings that decide which dashboard cards may appear,
 * and returns one function that answers by card name. The hooks run on every render whatever card
 * is asked about; the returned function only reads their results, so it can be called in a loop or
 * a filter.
 */
import { useCallback } from 'react';
import { useIsFinancialAgentsEnabled } from '@/lib/flags/useIsFinancialAgentsEnabled';
import { useAiFeaturesEnabled } from '@/screens/aiFeatures/useAiFeaturesEnabled';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useCreditScoreEnabled } from '@/screens/creditScore/useCreditScoreEnabled';
import { useHasRecap } from '@/screens/recap/useHasRecap';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { DashboardWidgetName } from '@common/constants/dashboard';
import type { CardName } from './widgets';

/** Gives what tells whether a household may have a card. The dashboard and the screen that arranges it both ask this. */
export function useCardAvailability() {
  const hasBusinesses = useAreBusinessesOn();
  // Decides between the two goals cards: exactly one of them is available at a time.
  const { hasEarlierGoals } = useSavingsGoalsFeatureStatus();
  const hasCreditScore = useCreditScoreEnabled();
  const hasAdvice = useIsFinancialAgentsEnabled();
  const { isAiFeaturesEnabled, isLoading } = useAiFeaturesEnabled();
  // A card keeps its room until it is known that there is none.
  const hasAiFeatures = isAiFeaturesEnabled || isLoading;
  // Asked only once AI features are known to be on; the loading state, which counts as on above,
  // doesn't start it.
  const hasRecap = useHasRecap({ skip: !isAiFeaturesEnabled });

  return useCallback(
    (name: CardName) => {
      // Only cards with a condition are listed. A new condition also belongs in the dependency
      // list below, or the answer goes stale.
      const rules: Partial<Record<CardName, boolean>> = {
        [DashboardWidgetName.BUSINESS_ENTITIES]: hasBusinesses,
        [DashboardWidgetName.SAVINGS_GOALS]: !hasEarlierGoals,
        [DashboardWidgetName.GOALS]: hasEarlierGoals,
        [DashboardWidgetName.RECAP]: hasAiFeatures && hasRecap,
        [DashboardWidgetName.CREDIT_SCORE]: hasCreditScore,
        [DashboardWidgetName.FOUND_MONEY]: hasAdvice && hasAiFeatures,
      };
      // A card without a rule is available. `??` replaces only a missing rule, so a false one
      // stays false.
      return rules[name] ?? true;
    },
    [hasBusinesses, hasEarlierGoals, hasAiFeatures, hasRecap, hasCreditScore, hasAdvice],
  );
}
