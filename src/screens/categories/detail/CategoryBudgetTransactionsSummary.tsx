import { Card } from '@/components/kit/layout/Card';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { BudgetOverviewProgressBar } from '@/screens/budget/components/BudgetOverviewProgressBar';

interface Props {
  plannedAmount: number;
  actualAmount: number;
  remainingAmount: number;
  isIncome?: boolean;
  /** What the months before have left over, or overspent. Only with the rollover on. */
  rolloverAmount?: Maybe<number>;
  rolloverStartingBalance?: Maybe<number>;
  onPressResetRollover?: () => void;
}

/** The budget of one category or group in one month. */
export function CategoryBudgetTransactionsSummary({
  plannedAmount,
  actualAmount,
  remainingAmount,
  isIncome,
  rolloverAmount,
  rolloverStartingBalance,
  onPressResetRollover,
}: Props) {
  return (
    <Card padding>
      <QelView className="gap-default">
        <BudgetOverviewProgressBar
          type={isIncome ? CategoryGroupType.INCOME : CategoryGroupType.EXPENSE}
          title="Budget"
          budgeted={plannedAmount}
          actual={actualAmount}
          remaining={remainingAmount}
          rollover={rolloverAmount ?? 0}
        />
        {typeof rolloverAmount === 'number' && (
          <QelView className="flex-row items-center justify-between gap-default border-t border-divider-primary pt-default">
            <QelView className="shrink">
              <QelText size="sm">{`${formatCurrencyNoCents(rolloverAmount)} from earlier months`}</QelText>
              {!!rolloverStartingBalance && (
                <QelText size="sm" color="secondary">
                  {`It started with ${formatCurrencyNoCents(rolloverStartingBalance)}.`}
                </QelText>
              )}
            </QelView>
            {onPressResetRollover && (
              <QelButton size="sm" onPress={onPressResetRollover}>
                Reset rollover
              </QelButton>
            )}
          </QelView>
        )}
      </QelView>
    </Card>
  );
}
