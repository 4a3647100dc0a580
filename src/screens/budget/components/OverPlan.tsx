import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { formatBudgetAmount, getAvailableDisplayAmount, type BudgetAmountType } from '@common/lib/budget/amounts';
import type { Maybe } from '@common/lib/guards';

/** "$40 remaining", or "$24 over" when more came of it than planned. */
export function formatRemaining(available: Maybe<number>) {
  const amount = formatBudgetAmount(available);
  return amount < 0 ? `${formatCurrencyNoCents(-amount)} over` : `${formatCurrencyNoCents(amount)} remaining`;
}

/** Income and contributions never have less than nothing left. This tells what lies behind the $0. */
export function OverPlan({ available, type }: { available: Maybe<number>; type: Maybe<BudgetAmountType> }) {
  if (getAvailableDisplayAmount(available, type) === formatBudgetAmount(available)) return null;
  return (
    <QelText size="2xs" color="secondary" className="pt-3xs tabular-nums">
      {formatRemaining(available)}
    </QelText>
  );
}
