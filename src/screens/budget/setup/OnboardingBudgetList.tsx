/*
 * Draws one card for each group of a step, or a loading area or retry while there are none to
 * draw.
 */
import type { DateTime } from 'luxon';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelText } from '@/components/qel/QelText';
import type { DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import { OnboardingBudgetCard } from './OnboardingBudgetCard';

type Props = {
  /** Nothing until they have loaded. */
  groups?: readonly DisplayBudgetGroup[];
  /**
   * Handed to each card, and from there to the editor as the month being changed.
   */
  thisMonth: DateTime;
  error?: unknown;
  refetch: () => unknown;
};

/** The groups of a step, with what is planned for each. */
export function OnboardingBudgetList({ groups, thisMonth, error, refetch }: Props) {
  // Only missing groups count as not loaded. Once they exist an error is ignored and the cards
  // stay, and an empty list shows just the heading.
  if (!groups) return error ? <InlineError onRetry={refetch} /> : <LoadingArea />;
  return (
    <>
      <QelText size="xs" weight="medium" color="secondary" className="-mb-xs px-sm text-right">
        Monthly Budget
      </QelText>
      {groups.map((group) => (
        <OnboardingBudgetCard key={group.id} group={group} date={thisMonth} />
      ))}
    </>
  );
}
