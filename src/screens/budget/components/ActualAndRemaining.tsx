/*
 * Shows what was spent or earned in the month and what would remain with the amount now in the
 * form, so it changes while the user types.
 */
import { useFormContext } from '@/components/forms/FormContext';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { getGroupTypeActualAmountLabel, type BudgetAmounts, type BudgetAmountType } from '@common/lib/budget/amounts';
import type { MonthAmountValues } from './MonthAmountFields';
import { formatRemaining } from './OverPlan';

type Props = { type: BudgetAmountType; amounts: BudgetAmounts; initialAmount: number };

/** "$40 spent · $80 remaining", by the amount that is being typed. */
export function ActualAndRemaining({ type, amounts: { actual, available }, initialAmount }: Props) {
  const { values } = useFormContext<MonthAmountValues>();
  // The available amount already contains the initial one, so only the difference counts: 60 + 120
  // - 100 = 80. An emptied field counts as 0.
  const remaining = (available ?? 0) + (values.amount ?? 0) - initialAmount;
  return (
    <QelText size="sm" color="secondary" className="tabular-nums">
      {`${formatCurrencyNoCents(actual ?? 0)} ${getGroupTypeActualAmountLabel(type)} · ${formatRemaining(remaining)}`}
    </QelText>
  );
}
