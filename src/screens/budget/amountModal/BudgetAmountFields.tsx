/*
 * Fills the amount form with the month's own fields and, below them, the history an amount can be
 * taken from. Typing goes through MonthAmountFields. A pressed bar or the average row goes through
 * takeAmount into the same form field, so the remaining amount follows either way. Nothing is
 * saved here, since the form's onSubmit does that.
 */
import { memo } from 'react';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelView } from '@/components/qel/QelView';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { CategoryGroupType } from '@common/generated/graphql';
import { formatBudgetAmount } from '@common/lib/budget/amounts';
import { ActualAndRemaining } from '../components/ActualAndRemaining';
import { MonthAmountFields, type MonthAmountValues } from '../components/MonthAmountFields';
import type { BudgetAmountInputModalProps } from './BudgetAmountInputModal';
import { HistoricalAmountsBarChart } from './HistoricalAmountsBarChart';
import { IconAmountRow } from './IconAmountRow';
import { useCategoryOrGroupHistoricalAmounts } from './useCategoryOrGroupHistoricalAmounts';

type Props = Omit<BudgetAmountInputModalProps, 'categoryName' | 'onUpdate'>;

interface HistoryProps {
  categoryId: string;
  isGroup: boolean;
  isIncome: boolean;
  onTakeAmount: (amount: number) => void;
}

/** Drawn once, and not with every key that is pressed in the form. */
const History = memo(function History({ onTakeAmount, ...subject }: HistoryProps) {
  // The chart below calls the same hook with the same subject, so the average and the bars rest on
  // the same months. An average of 0 still gets its row, and only null leaves it out.
  const { monthlyAverage } = useCategoryOrGroupHistoricalAmounts(subject);
  return (
    <RowGroup isList title="The last 6 months">
      <QelView className="p-default">
        <HistoricalAmountsBarChart {...subject} setAmount={onTakeAmount} />
      </QelView>
      {monthlyAverage !== null && (
        <IconAmountRow
          title="Monthly average"
          icon="bar-chart"
          amount={monthlyAverage}
          onPress={() => onTakeAmount(monthlyAverage)}
        />
      )}
    </RowGroup>
  );
});

export function BudgetAmountFields({ categoryId, isGroup, groupType, initialAmount, amounts, date }: Props) {
  // The other props of History are strings and booleans, so a new function on each render would be
  // enough to defeat its memo. A month of -30 is taken over as 0.
  const { handleChangeField } = useFormContext<MonthAmountValues>();
  // A month of refunds is no amount to plan.
  const takeAmount = useStableCallback((amount: number) =>
    handleChangeField('amount')(Math.max(0, formatBudgetAmount(amount))),
  );

  return (
    <>
      <MonthAmountFields date={date} amounts={amounts}>
        <ActualAndRemaining type={groupType} amounts={amounts} initialAmount={initialAmount} />
      </MonthAmountFields>
      <History
        categoryId={categoryId}
        isGroup={isGroup}
        isIncome={groupType === CategoryGroupType.INCOME}
        onTakeAmount={takeAmount}
      />
    </>
  );
}
