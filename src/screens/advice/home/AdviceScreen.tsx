/*
 * Loads the advice and picks which view of it to show. AdviceScreen calls the data hooks, shows a
 * skeleton until both the advice and the accounts have loaded, and then passes the result to
 * Advice, whose early returns go from blocked to ready. Errors are handed to Screen instead of
 * getting a view of their own here.
 */
import { Screen } from '@/components/kit/layout/Screen';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';
import { PreferencesAISettingsScreenRoute } from '@/screens/aiFeatures/routes';
import { AgenticSource } from '@common/constants/analytics';
import { getStateCardContent, InsightsState } from '../insightsState';
import { useAdvice } from '../useAdvice';
import { AdvicePage } from './AdvicePage';
import { AdviceResults } from './AdviceResults';
import { AdviceStateView } from './AdviceStateView';
import { AiDisabledCard, NoAccountsCard, NoAccountsPlaceholderSection } from './BlockedCards';
import { OnboardingView } from './OnboardingView';

function Advice({ advice, hasAccounts }: { advice: ReturnType<typeof useAdvice>; hasAccounts: boolean }) {
  const { push } = useNavigation();
  const linkAccount = useLinkAccount();
  const { state, insights, reload } = advice;
  const { totalCapturedSavings, remainingPotential, completedCount, activeCount } = advice;
  // Just the four numbers, so that spreading them into a view doesn't pass the rest of advice
  // along.
  const figures = { totalCapturedSavings, remainingPotential, completedCount, activeCount };

  // Comes before the accounts check, so with both missing the user is first asked to enable AI.
  if (!advice.isAiEnabled) {
    return (
      <AdvicePage>
        <AiDisabledCard onEnableFeature={() => push(PreferencesAISettingsScreenRoute)} />
      </AdvicePage>
    );
  }
  if (!hasAccounts) {
    return (
      <AdvicePage>
        <NoAccountsCard onAddAccount={linkAccount} />
        <NoAccountsPlaceholderSection />
      </AdvicePage>
    );
  }
  if (state === InsightsState.Onboarding) {
    return <OnboardingView showDisclaimer isOptingIn={advice.isOptingIn} onStartSaving={advice.startQuietly} />;
  }
  // Asks without the overdue flag, which changes the card that Generating gets but not whether it
  // has one. AllCompleted and HasOpportunities have none and go on to the results.
  if (getStateCardContent(state)) {
    return <AdviceStateView pageState={state} isGeneratingOverdue={advice.isGeneratingOverdue} {...figures} />;
  }
  return <AdviceResults insights={insights} onRefresh={reload} {...figures} />;
}

/** Where the household could save on what it pays regularly, and what it has saved. */
export function AdviceScreen() {
  const advice = useAdvice(AgenticSource.AdviceScreen);
  const [isEmpty] = useShowEmptyState();
  // Whether there are accounts is judged by the empty state above; this hook serves just for its
  // loading flag.
  const { isLoadingInitialData: areAccountsLoading } = useHasAccounts();
  const { isLoading, isAiEnabled, error, reload } = advice;
  // With AI off or no accounts the error is dropped, so the card that tells the user what to set
  // up isn't replaced by it.
  const { screenError } = useScreenRetry({ error: isAiEnabled && !isEmpty && error, retryFn: reload });
  useReloadOn(['advice', 'recurring'], reload);

  return (
    <Screen screenError={screenError}>
      <NavBar title="Advice" />
      {isLoading || areAccountsLoading ? (
        <PageSkeleton shape="overview" />
      ) : (
        <Advice advice={advice} hasAccounts={!isEmpty} />
      )}
    </Screen>
  );
}
