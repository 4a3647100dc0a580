import { memo } from 'react';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { CategoryGroupType } from '@common/generated/graphql';
import { formatBudgetAmount, getGroupTypeActualAmountLabel } from '@common/lib/budget/amounts';
import { MonthAmountFields, type MonthAmountValues } from '../components/MonthAmountFields';
import { formatRemaining } from '../components/OverPlan';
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
  const { values, handleChangeField } = useFormContext<MonthAmountValues>();
  // A month of refunds is no amount to plan.
  const takeAmount = useStableCallback((amount: number) =>
    handleChangeField('amount')(Math.max(0, formatBudgetAmount(amount))),
  );
  const actual = `${formatCurrencyNoCents(amounts.actual)} ${getGroupTypeActualAmountLabel(groupType)}`;
  const available = (amounts.available ?? 0) + (values.amount ?? 0) - initialAmount;

  return (
    <>
      <MonthAmountFields date={date}>
        <QelText size="sm" color="secondary" className="tabular-nums">
          {`${actual} · ${formatRemaining(available)}`}
        </QelText>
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
