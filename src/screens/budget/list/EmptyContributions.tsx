/*
 * Fills a contributions section that has no rows with a short text and one way onward. Goals get a
 * button that opens a modal to start one, and debts get a link to a help article. It draws from
 * its two props alone and holds no state.
 */
import { InlineLink } from '@/components/kit/text/InlineLink';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { openURL } from '@/lib/links/openURL';
import { useNavigation } from '@/navigation/useNavigation';
import { HELP_CENTER_DEBT_PAYDOWN_ARTICLE_URL } from '@common/constants/urls';

/** Stands in the section of the goals, or of the debts, while there are none. */
export function EmptyContributions({
  isGoals,
  isSavingsGoalsEnabled,
}: {
  /**
   * Decides on the text and on which of the two, button or link, is shown.
   */
  isGoals: boolean;
  /**
   * Matters only together with isGoals, where it picks the modal that the button opens.
   */
  isSavingsGoalsEnabled: boolean;
}) {
  const { showModalByName } = useNavigation();

  return (
    <QelView className="items-center gap-default border-t border-divider-primary p-xl">
      <QelText size="sm" color="secondary" className="text-center">
        {isGoals
          ? 'Put your savings to work and start saving up for something great.'
          : 'None of your liability accounts are included in the budget. '}
        {!isGoals && (
          <InlineLink onPress={() => void openURL(HELP_CENTER_DEBT_PAYDOWN_ARTICLE_URL)}>Learn more</InlineLink>
        )}
      </QelText>
      {isGoals && (
        <QelButton
          variant="default"
          size="sm"
          onPress={() => showModalByName(isSavingsGoalsEnabled ? 'AddSavingsGoalSelect' : 'SelectGoalsScreen')}
        >
          Start a goal
        </QelButton>
      )}
    </QelView>
  );
}
