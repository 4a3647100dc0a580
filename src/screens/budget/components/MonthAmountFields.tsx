/*
 * Renders the planned amount of a month and a switch for carrying it into later months. Both
 * fields read and write the surrounding form context, so this must be rendered inside a form whose
 * values have the shape of MonthAmountValues; nothing is saved here. The month's existing amounts
 * serve only to work out where the switch starts.
 */
import type { DateTime } from 'luxon';
import type { ReactNode } from 'react';
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import type { BudgetAmounts } from '@common/lib/budget/amounts';
import { appliesToFutureAtFirst, getApplyToFutureTitle } from '@common/lib/budget/futureMonths';
import { isoDateToMonthAndYear, toISODate } from '@common/lib/dates';
import { BudgetChangesInfoModalRoute } from '../routes';
import { useBudgetSettings } from '../useBudgetSettings';
import { PlannedAmountField } from './PlannedAmountField';

export interface MonthAmountValues {
  /**
   * Can be null as well as 0, and is passed to the field as it is.
   */
  amount: number | null;
  /** Unset until the switch has been pressed. */
  applyToFuture?: boolean;
}

interface Props {
  date: DateTime;
  /** What the month has by now. */
  amounts?: BudgetAmounts;
  /**
   * Passed to getApplyToFutureTitle along with the date, so the wording shown is that function's
   * result.
   */
  applyToFutureTitle?: string;
  /** Before the amount's dollar sign. */
  amountPrefix?: string;
  /** Under the amount. */
  children?: ReactNode;
}

/** An amount of the budget for a month, and whether it holds from then on. */
export function MonthAmountFields({ date, amounts, applyToFutureTitle, amountPrefix, children }: Props) {
  const { showModal } = useNavigation();
  // The switch's starting position is worked out while rendering and is not written to the form.
  // Until it is pressed, values.applyToFuture stays undefined, so code that submits the form has
  // to apply the same default itself. Once pressed, an explicit false is kept, because ?? falls
  // back only on null or undefined.
  const { values, handleChangeField, handleSubmitField } = useFormContext<MonthAmountValues>();
  // Cached settings are used when they are there, and the network is asked only when they are
  // missing, so opening the form needn't wait for a request.
  const { budgetApplyToFutureMonthsDefault } = useBudgetSettings({ fetchPolicy: 'cache-first' });
  // Used twice: as the visible text, and as the switch's spoken label, which is needed because the
  // title slot holds an element with an icon and not a plain string.
  const title = getApplyToFutureTitle(date, applyToFutureTitle);

  return (
    <>
      <RowGroup>
        <QelView className="items-center gap-2xs p-default pb-lg">
          <QelText size="sm" color="secondary">
            {`Budget for ${isoDateToMonthAndYear(toISODate(date))}`}
          </QelText>
          <PlannedAmountField
            prefix={amountPrefix}
            value={values.amount}
            onChange={handleChangeField('amount')}
            onSubmitEditing={handleSubmitField('amount')}
          />
          {children}
        </QelView>
      </RowGroup>
      <RowGroup>
        <InputRow.Switch
          title={
            <QelView className="shrink flex-row items-center gap-xs">
              <QelText size="sm" weight="medium" className="shrink">
                {title}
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
          aria-label={title}
          value={values.applyToFuture ?? appliesToFutureAtFirst(date, budgetApplyToFutureMonthsDefault, amounts)}
          onChange={handleChangeField('applyToFuture')}
        />
      </RowGroup>
    </>
  );
}
