import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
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

export function BudgetAmountFields({ categoryId, isGroup, groupType, initialAmount, amounts, date }: Props) {
  const { values, handleChangeField } = useFormContext<MonthAmountValues>();
  const isIncome = groupType === CategoryGroupType.INCOME;
  const subject = { categoryId, isGroup, isIncome };
  const { monthlyAverage } = useCategoryOrGroupHistoricalAmounts(subject);

  const setAmount = handleChangeField('amount');
  // A month of refunds is no amount to plan.
  const takeAmount = (amount: number) => setAmount(Math.max(0, formatBudgetAmount(amount)));
  const actual = `${formatCurrencyNoCents(amounts.actual)} ${getGroupTypeActualAmountLabel(groupType)}`;

  const available = (amounts.available ?? 0) + (values.amount ?? 0) - initialAmount;

  return (
    <>
      <MonthAmountFields date={date}>
        <QelText size="sm" color="secondary" className="tabular-nums">
          {`${actual} · ${formatRemaining(available)}`}
        </QelText>
      </MonthAmountFields>
      <RowGroup isList title="The last 6 months">
        <QelView className="p-default">
          <HistoricalAmountsBarChart {...subject} setAmount={takeAmount} />
        </QelView>
        {monthlyAverage !== null && (
          <IconAmountRow
            title="Monthly average"
            icon="bar-chart"
            amount={monthlyAverage}
            onPress={() => takeAmount(monthlyAverage)}
          />
        )}
      </RowGroup>
    </>
  );
}
