/*
 * Lets the user choose an amount condition, its bounds and a debit or credit direction. Both
 * choices live in local state, seeded from the values passed in, so leaving without applying
 * changes nothing in the form. Applying and clearing go through one submit function, which writes
 * the result to the form and then closes the screen. Applying is blocked while a chosen condition
 * has invalid or reversed bounds.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ClearButton } from '@/components/forms/filters/ClearButton';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { InputRow } from '@/components/forms/InputRow';
import { RadioList } from '@/components/forms/RadioList';
import { Screen } from '@/components/kit/layout/Screen';
import { FilterPage } from '@/components/pages/FilterPage';
import { useNavigation } from '@/navigation/useNavigation';
import {
  AmountFilter,
  AmountTypeFilter,
  isAmountFilterValid,
  type AmountFilterValue,
} from '@common/lib/transactionFilters/amountFilter';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';

type AmountFilterScreenProps = {
  values: TransactionFilterFormValues;
  setValues: (values: TransactionFilterFormValues) => unknown;
};

/**
 * The enum's values serve as both the stored value and the label, so changing one changes the
 * wording here too.
 */
const CONDITIONS = Object.values(AmountFilter).map((value) => ({ value, label: value }));
const DIRECTIONS = [
  { value: AmountTypeFilter.debitsOnly, label: 'Debits only' },
  { value: AmountTypeFilter.creditsOnly, label: 'Credits only' },
];

const GROUP = 'border-b border-divider-primary bg-background-primary px-xl pt-sm pb-2xs';
/**
 * Shared by the minimum and maximum inputs. Null is allowed, so a bound can be emptied instead of
 * falling to zero.
 */
const BOUND_ROW = { allowCents: true, allowNullableValues: true, placeholder: '$0.00', showDivider: true };

/**
 * An empty maximum counts as Infinity and an empty minimum as 0, so a half-filled range shows no
 * error yet. A minimum of 50 with a maximum of 20 is reversed; 50 with 50 passes.
 */
function getBoundsError({ filter, value, betweenValueMax }: AmountFilterValue) {
  const isReversed = filter === AmountFilter.Between && (betweenValueMax ?? Infinity) < (value ?? 0);
  return isReversed ? 'Maximum must not be less than minimum' : undefined;
}

/** Edits a copy of the filter form's amount keys, and hands it back only when it is complete. */
export function AmountFilterScreen({ values, setValues }: AmountFilterScreenProps) {
  const { pop } = useNavigation();
  // Switching the condition keeps the numbers already typed, so a maximum survives a move away
  // from Between and back. The section's clear button drops condition and numbers together.
  const [amounts, setAmounts] = useState<AmountFilterValue>(values.amounts ?? {});
  // The direction enum's values are also the form's key names, so the first key that is set gives
  // the starting choice.
  const [direction, setDirection] = useState(Object.values(AmountTypeFilter).find((key) => values[key]));
  const isBetween = amounts.filter === AmountFilter.Between;
  const error = getBoundsError(amounts);

  // Called without arguments, it clears both the amount and the direction, which is how the clear
  // action uses it.
  function submit(newAmounts?: AmountFilterValue, newDirection?: AmountTypeFilter) {
    // Keys other than these three keep the values the screen was opened with. Amounts without a
    // condition are dropped whole, and `|| undefined` leaves an unchosen direction unset rather
    // than false. Choosing debits, for example, gives debitsOnly true and creditsOnly undefined.
    setValues({
      ...values,
      amounts: newAmounts?.filter ? newAmounts : undefined,
      creditsOnly: newDirection === AmountTypeFilter.creditsOnly || undefined,
      debitsOnly: newDirection === AmountTypeFilter.debitsOnly || undefined,
    });
    pop();
  }

  // With no condition chosen, applying stays possible, so a direction can be set by itself or an
  // earlier amount filter removed.
  return (
    <Screen backgroundColor="background.page">
      <FilterPage
        canClear={Boolean(amounts.filter ?? direction)}
        onClear={submit}
        canApply={!amounts.filter || (isAmountFilterValid(amounts) && !error)}
        onApply={() => submit(amounts, direction)}
      >
        <FilterSectionHeader
          isFirst
          title="Amount"
          right={amounts.filter && <ClearButton onPress={() => setAmounts({})} />}
        />
        <View className={GROUP}>
          <RadioList
            aria-label="Amount"
            options={CONDITIONS}
            value={amounts.filter}
            onChange={(filter) => setAmounts({ ...amounts, filter })}
          />
        </View>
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
        <FilterSectionHeader
          title="Type"
          right={direction && <ClearButton onPress={() => setDirection(undefined)} />}
        />
        <View className={GROUP}>
          <RadioList aria-label="Type" options={DIRECTIONS} value={direction} onChange={setDirection} />
        </View>
      </FilterPage>
    </Screen>
  );
}
