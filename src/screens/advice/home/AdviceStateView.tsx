/*
 * Shows the card for a state without results: an icon, a title and a description from
 * getStateCardContent, with something below to fill the page. A finished look that found nothing
 * puts the sums there, and the other states with a card the feature cards. The state also decides
 * the disclaimer.
 */
import { QelText } from '@/components/qel/QelText';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { StateIconCircle } from '../components/StateIconCircle';
import { getStateCardContent, InsightsState } from '../insightsState';
import { AdviceFeatureCards } from './AdviceFeatureCards';
import { AdvicePage, PromptCard } from './AdvicePage';
import { AdviceStatsCard, type AdviceFigures } from './AdviceStatsCard';

interface Props extends AdviceFigures {
  pageState: InsightsState;
  isGeneratingOverdue?: boolean;
}

/** While a run goes on, and after one that failed or found nothing. In every other state there is nothing to say. */
export function AdviceStateView({ pageState, isGeneratingOverdue = false, ...figures }: Props) {
  const content = getStateCardContent(pageState, isGeneratingOverdue);
  if (!content) return null;
  const hasLooked = pageState === InsightsState.NoOpportunities;
  // NothingToCheck gets the post-opt-in disclaimer like NoOpportunities, but keeps the feature
  // cards, as hasLooked stays false. Generating and RunFailed get the pre-opt-in text.
  const hasStarted = hasLooked || pageState === InsightsState.NothingToCheck;
  const { DISCLAIMER_POST_OPT_IN, DISCLAIMER_PRE_OPT_IN } = FOUND_MONEY_ADVICE;
  return (
    <AdvicePage disclaimer={hasStarted ? DISCLAIMER_POST_OPT_IN : DISCLAIMER_PRE_OPT_IN}>
      <PromptCard>
        <StateIconCircle icon={content.icon} variant={content.iconVariant} />
        <QelText role="heading" aria-level={2} weight="medium" className="mt-xs text-center">
          {content.title}
        </QelText>
        <QelText size="sm" color="secondary" className="max-w-prompt text-center">
          {content.description}
        </QelText>
      </PromptCard>
      {hasLooked ? <AdviceStatsCard {...figures} /> : <AdviceFeatureCards />}
    </AdvicePage>
  );
}
