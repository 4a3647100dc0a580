/*
 * Edits the amount condition of a rule: debit or credit, a comparison, and one amount or a range.
 * The parent holds the state, and each change sends it a complete new criterion built from the
 * current one. A new operator goes through `changeAmountOperator`, whose result replaces the whole
 * criterion, while the other edits copy it and override one field.
 */
import { isNil } from 'es-toolkit';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import type { AmountCriterion } from '@common/lib/rules/formValues';
import { AMOUNT_OPERATOR_OPTIONS, changeAmountOperator } from '@common/lib/rules/options';
import { AmountOperator } from '@common/rules/transactionRules';

/**
 * The form stores a boolean and the picker works with strings, so `isExpense` is turned into one
 * of these values and back again.
 */
const SIDES = [
  { value: 'expense', label: 'Debit' },
  { value: 'income', label: 'Credit' },
];

type Props = { amountCriteria: AmountCriterion; onChange: (amountCriteria: AmountCriterion) => void };
/**
 * Null is an amount that was cleared, which is different from 0.
 */
type AmountRowProps = { title: string; value: number | null | undefined; onChange: (amount: number | null) => void };

/**
 * `isNil` and not a plain falsy test decides on focus, because 0 is a filled-in amount.
 */
const AmountRow = (props: AmountRowProps) => (
  <InputRow.Currency
    {...props}
    allowCents
    allowNullableValues
    placeholder="$123"
    autoFocus={isNil(props.value)}
    showDivider
  />
);

export function AmountOptions({ amountCriteria, onChange }: Props) {
  // `Between` reads and writes `valueRange`; the other operators use `value`.
  const { isExpense, operator, value, valueRange } = amountCriteria;
  // Merges one bound into the range, so the other survives: lower 10 and upper 50 with a change of
  // upper to 80 give 10 and 80. A range that is still null or undefined spreads to nothing, so the
  // first edit yields just the bound that was typed.
  const changeRange = (changes: object) => onChange({ ...amountCriteria, valueRange: { ...valueRange, ...changes } });

  return (
    <RowGroup>
      <InputRow.Picker
        title="If a transaction is"
        options={SIDES}
        value={isExpense ? 'expense' : 'income'}
        showDivider
        onChange={(side: string) => onChange({ ...amountCriteria, isExpense: side === 'expense' })}
      />
      <InputRow.Picker
        title="And"
        options={AMOUNT_OPERATOR_OPTIONS}
        value={operator}
        showDivider
        onChange={(newOperator: string) => onChange(changeAmountOperator(amountCriteria, newOperator))}
      />
      {operator === AmountOperator.Between ? (
        <>
          <AmountRow title="Greater than" value={valueRange?.lower} onChange={(lower) => changeRange({ lower })} />
          <AmountRow title="Less than" value={valueRange?.upper} onChange={(upper) => changeRange({ upper })} />
        </>
      ) : (
        <AmountRow title="Amount" value={value} onChange={(amount) => onChange({ ...amountCriteria, value: amount })} />
      )}
    </RowGroup>
  );
}
