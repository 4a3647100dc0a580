import { useState } from 'react';
import { ClearButton } from '@/components/forms/filters/ClearButton';
import { InputRow } from '@/components/forms/InputRow';
import { RadioWithHeader } from '@/components/forms/RadioWithHeader';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { useNavigation } from '@/navigation/useNavigation';
import {
  AmountFilter,
  AmountTypeFilter,
  isAmountFilterValid,
  type AmountFilterValue,
} from '@common/lib/transactionFilters/amountFilter';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { ClearAndApplyFooter } from './ClearAndApplyFooter';

type AmountFilterScreenProps = {
  values: TransactionFilterFormValues;
  setValues: (values: TransactionFilterFormValues) => unknown;
};

const CONDITIONS = Object.values(AmountFilter).map((value) => ({ value, label: value }));
const DIRECTIONS = [
  { value: AmountTypeFilter.debitsOnly, label: 'Debits only' },
  { value: AmountTypeFilter.creditsOnly, label: 'Credits only' },
];

const BOUND_ROW = { allowCents: true, allowNullableValues: true, placeholder: '$0.00', showDivider: true };

function getBoundsError({ filter, value, betweenValueMax }: AmountFilterValue) {
  const isReversed = filter === AmountFilter.Between && (betweenValueMax ?? Infinity) < (value ?? 0);
  return isReversed ? 'Maximum must not be less than minimum' : undefined;
}

/** Edits a copy of the filter form's amount keys, and hands it back only when it is complete. */
export function AmountFilterScreen({ values, setValues }: AmountFilterScreenProps) {
  const { pop } = useNavigation();
  const [amounts, setAmounts] = useState<AmountFilterValue>(values.amounts ?? {});
  const [direction, setDirection] = useState(Object.values(AmountTypeFilter).find((key) => values[key]));
  const isBetween = amounts.filter === AmountFilter.Between;
  const error = getBoundsError(amounts);

  function submit(newAmounts?: AmountFilterValue, newDirection?: AmountTypeFilter) {
    setValues({
      ...values,
      amounts: newAmounts?.filter ? newAmounts : undefined,
      creditsOnly: newDirection === AmountTypeFilter.creditsOnly || undefined,
      debitsOnly: newDirection === AmountTypeFilter.debitsOnly || undefined,
    });
    pop();
  }

  return (
    <Screen backgroundColor="background-page">
      <ScrollView avoidKeyboard keyboardShouldPersistTaps="handled">
        <RadioWithHeader
          title="Amount"
          options={CONDITIONS}
          value={amounts.filter}
          onChange={(filter) => setAmounts({ ...amounts, filter })}
          headerRight={amounts.filter && <ClearButton onPress={() => setAmounts({})} />}
        />
        {amounts.filter && (
          <InputRow.Currency
            {...BOUND_ROW}
            title={isBetween ? 'Minimum' : 'Amount'}
            value={amounts.value}
            onChange={(value) => setAmounts({ ...amounts, value })}
          />
        )}
        {isBetween && (
          <InputRow.Currency
            {...BOUND_ROW}
            title="Maximum"
            error={error}
            value={amounts.betweenValueMax}
            onChange={(betweenValueMax) => setAmounts({ ...amounts, betweenValueMax })}
          />
        )}
        <RadioWithHeader
          title="Type"
          options={DIRECTIONS}
          value={direction}
          onChange={setDirection}
          headerRight={direction && <ClearButton onPress={() => setDirection(undefined)} />}
        />
      </ScrollView>
      <ClearAndApplyFooter
        canClear={Boolean(amounts.filter ?? direction)}
        onClear={submit}
        canApply={!amounts.filter || (isAmountFilterValid(amounts) && !error)}
        onApply={() => submit(amounts, direction)}
      />
    </Screen>
  );
}
