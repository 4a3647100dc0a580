import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { CategoryGroupType } from '@common/generated/graphql';
import {
  formatBudgetAmount,
  getAvailableDisplayAmount,
  getGroupTypeActualAmountLabel,
} from '@common/lib/budget/amounts';
import { isoDateToMonthAndYear, toISODate } from '@common/lib/dates';
import { PlannedAmountField } from '../components/PlannedAmountField';
import { BudgetChangesInfoModalRoute } from '../routes';
import { useBudgetSettings } from '../useBudgetSettings';
import type { BudgetAmountInputModalProps } from './BudgetAmountInputModal';
import { HistoricalAmountsBarChart } from './HistoricalAmountsBarChart';
import { IconAmountRow } from './IconAmountRow';
import { useCategoryOrGroupHistoricalAmounts } from './useCategoryOrGroupHistoricalAmounts';

export type BudgetAmountValues = {
  amount: number | null;
  /** Unset until the switch has been pressed. */
  applyToFuture?: boolean;
};

type Props = Omit<BudgetAmountInputModalProps, 'categoryName' | 'initialAmount' | 'onUpdate'>;

export function BudgetAmountFields({ categoryId, isGroup, groupType, amounts, date }: Props) {
  const { showModal } = useNavigation();
  const { values, handleChangeField, handleSubmitField } = useFormContext<BudgetAmountValues>();
  const { budgetApplyToFutureMonthsDefault } = useBudgetSettings({ fetchPolicy: 'cache-first' });
  const isIncome = groupType === CategoryGroupType.INCOME;
  const subject = { categoryId, isGroup, isIncome };
  const { monthlyAverage } = useCategoryOrGroupHistoricalAmounts(subject);

  const setAmount = handleChangeField('amount');
  // A month of refunds is no amount to plan.
  const takeAmount = (amount: number) => setAmount(Math.max(0, formatBudgetAmount(amount)));
  const actual = `${formatCurrencyNoCents(amounts.actual)} ${getGroupTypeActualAmountLabel(groupType)}`;
  const remaining = `${formatCurrencyNoCents(getAvailableDisplayAmount(amounts.available, groupType))} remaining`;

  return (
    <>
      <RowGroup>
        <QelView className="items-center gap-2xs p-default pb-lg">
          <QelText size="sm" color="secondary">
            {`Budget for ${isoDateToMonthAndYear(toISODate(date))}`}
          </QelText>
          <PlannedAmountField
            value={values.amount}
            onChange={setAmount}
            onSubmitEditing={handleSubmitField('amount')}
          />
          <QelText size="sm" color="secondary" className="tabular-nums">
            {`${actual} · ${remaining}`}
          </QelText>
        </QelView>
      </RowGroup>
      <RowGroup>
        <InputRow.Switch
          title={
            <QelView className="shrink flex-row items-center gap-xs">
              <QelText size="sm" weight="medium" className="shrink">
                Apply to all future months
              </QelText>
              <Icon
                name="info"
                size={16}
                color="content.secondary"
                touchableProps={{ 'aria-label': 'About future months' }}
                onPress={() => showModal(BudgetChangesInfoModalRoute)}
              />
            </QelView>
          }
          aria-label="Apply to all future months"
          value={values.applyToFuture ?? budgetApplyToFutureMonthsDefault}
          onChange={handleChangeField('applyToFuture')}
        />
      </RowGroup>
      <RowGroup title="The last 6 months">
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
