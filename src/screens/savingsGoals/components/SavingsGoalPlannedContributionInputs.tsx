/*
 * Draws one editable row for each planned contribution and gives every row the same total. The
 * amounts belong to the caller: they come in through values, and edits go out through the row's
 * callbacks, which are passed on untouched.
 */
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelView } from '@/components/qel/QelView';
import { sumCurrencyAmounts } from '@common/lib/money';
import type { ContributionValue, PlannedContribution } from '@common/lib/savingsGoals/monthlyPlan';
import { ContributionRowCard, type ContributionRowProps } from './ContributionRowCard';

type Props = Pick<ContributionRowProps, 'onAmountChange' | 'onGrowthRateUpdated'> & {
  contributions: readonly PlannedContribution[];
  /** The amounts entered. A contribution without one shows 0. */
  values: readonly ContributionValue[];
  isLoading?: boolean;
};

/** Edits what is put toward a goal each month, by account. */
export function SavingsGoalPlannedContributionInputs({ contributions, values, isLoading, ...events }: Props) {
  if (isLoading) return <LoadingArea />;
  // A null account id is matched like any other, which serves the contribution tied to no account.
  // If an id occurs twice, the first value counts.
  const getAmount = (accountId: string | null) => values.find((value) => value.accountId === accountId)?.amount ?? 0;
  // Sums the listed contributions, not the values, so an amount entered for an account that is not
  // listed is left out. Two rows with 100 and no entry total 100.
  const total = sumCurrencyAmounts(contributions.map(({ accountId }) => getAmount(accountId)));
  return (
    <QelView className="gap-sm">
      {contributions.map((contribution) => (
        <ContributionRowCard
          key={contribution.accountId ?? 'general'}
          contribution={contribution}
          currentAmount={getAmount(contribution.accountId)}
          totalPlannedAmount={total}
          {...events}
        />
      ))}
    </QelView>
  );
}
