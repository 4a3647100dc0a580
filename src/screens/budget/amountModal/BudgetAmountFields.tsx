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

type Props = Omit<BudgetAmountInputModalProps, 'categoryName' | 'initialAmount' | 'onUpdate'>;

export function BudgetAmountFields({ categoryId, isGroup, groupType, amounts, date }: Props) {
  const { handleChangeField } = useFormContext<MonthAmountValues>();
  const isIncome = groupType === CategoryGroupType.INCOME;
  const subject = { categoryId, isGroup, isIncome };
  const { monthlyAverage } = useCategoryOrGroupHistoricalAmounts(subject);

  const setAmount = handleChangeField('amount');
  // A month of refunds is no amount to plan.
  const takeAmount = (amount: number) => setAmount(Math.max(0, formatBudgetAmount(amount)));
  const actual = `${formatCurrencyNoCents(amounts.actual)} ${getGroupTypeActualAmountLabel(groupType)}`;

  return (
    <>
      <MonthAmountFields date={date}>
        <QelText size="sm" color="secondary" className="tabular-nums">
          {`${actual} · ${formatRemaining(amounts.available)}`}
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
