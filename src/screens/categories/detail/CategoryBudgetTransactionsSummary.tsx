/*
 * Draws one budget as a card: a progress bar with its amounts, then an optional note, then an
 * optional rollover part. It fetches nothing: the detail containers build the `DetailBudget`, and
 * the detail screen adds `isIncome` and renders a card for each one.
 */
import { Card } from '@/components/kit/layout/Card';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { CategoryGroupType } from '@common/generated/graphql';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import type { Maybe } from '@common/lib/guards';
import { BudgetOverviewProgressBar } from '@/screens/budget/components/BudgetOverviewProgressBar';

export interface DetailBudget {
  /**
   * Left out for a budget of one's own, which then reads "Budget". The detail screen also uses it
   * as the React key, so budgets shown together need different titles.
   */
  title?: string;
  amounts: BudgetAmounts;
  /** Why it isn't the category's own. */
  note?: string;
  /**
   * Told in a sentence below the rollover, and left out when it is null or 0.
   */
  rolloverStartingBalance?: Maybe<number>;
  /**
   * Without it there is no button. It has no effect while `amounts.rolloverType` is empty, since
   * the button sits in the rollover part.
   */
  onPressResetRollover?: () => void;
}

/** A budget that a category or group counts against in one month. */
export function CategoryBudgetTransactionsSummary({
  title = 'Budget',
  amounts,
  note,
  isIncome,
  rolloverStartingBalance,
  onPressResetRollover,
}: DetailBudget & { isIncome?: boolean }) {
  // Amounts may be missing, and the bar gets 0 in their place. The rollover part depends on
  // `rolloverType` and not on the amount, so a rollover of 0 is still told.
  const { budgeted, actual, available, rollover, rolloverType, offBudget } = amounts;
  return (
    <Card padding>
      <QelView className="gap-default">
        <BudgetOverviewProgressBar
          type={isIncome ? CategoryGroupType.INCOME : CategoryGroupType.EXPENSE}
          title={title}
          budgeted={budgeted ?? 0}
          actual={actual ?? 0}
          remaining={available ?? 0}
          rollover={rollover ?? 0}
          isRolloverTold={!!rolloverType}
          offBudget={offBudget ?? 0}
        />
        {!!note && (
          <QelText size="sm" color="secondary">
            {note}
          </QelText>
        )}
        {!!rolloverType && (
          <QelView className="flex-row items-center justify-between gap-default border-t border-divider-primary pt-default">
            <QelView className="shrink">
              <QelText size="sm">{`${formatCurrencyNoCents(rollover)} from earlier months`}</QelText>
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
