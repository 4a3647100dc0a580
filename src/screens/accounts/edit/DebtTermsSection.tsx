/*
 * Shows the terms of a debt: the rate, the minimum and planned payments and, for credit accounts
 * with the flag on, the credit limit. The type in the form, not the saved one, decides which rate
 * is edited, so the section follows a change of type at once.
 */
import { isNil, round } from 'es-toolkit';
import { AccountTypeName } from '@common/constants/accounts';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { PercentageInputField } from '@/components/forms/PercentageInputField';
import { RowGroup } from '@/components/forms/RowGroup';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { CREDIT_LIMIT_FLAG } from '../shared/creditUtilization';
import type { EditAccountValues } from './editAccountForm';

/**
 * Lets an amount be emptied to null, which differs from an amount of zero.
 */
const OPTIONAL_AMOUNT = { allowCents: true, allowNullableValues: true, placeholder: 'Not set' };

export function DebtTermsSection() {
  const { values, handleChangeField } = useFormContext<EditAccountValues>();
  const isCreditLimitEnabled = useIsFeatureFlagOn(CREDIT_LIMIT_FLAG, 'on');
  const isCredit = values.type === AccountTypeName.CREDIT;
  // Credit accounts use apr and the other debts interestRate. The two are separate form values, so
  // switching the type leaves the rate entered under the other name untouched. The name is also
  // the input's key, which mounts a fresh input for the other rate.
  const rateName = isCredit ? 'apr' : 'interestRate';
  // The server keeps rates in percent, and the input speaks in fractions.
  const percent = values[rateName];

  return (
    <RowGroup title="Terms">
      {isCredit && isCreditLimitEnabled && <Field.Currency name="limit" label="Credit limit" {...OPTIONAL_AMOUNT} />}
      <PercentageInputField
        key={rateName}
        label={isCredit ? 'APR' : 'Interest rate'}
        placeholder="Not set"
        precision={isCredit ? 2 : 3}
        value={isNil(percent) ? null : percent / 100}
        onChange={(fraction) => handleChangeField(rateName)(fraction === null ? null : round(fraction * 100, 4))}
      />
      <Field.Currency
        name="minimumPayment"
        label="Minimum payment"
        description={values.subtype === 'mortgage' ? DEBT_PAYDOWN.MORTGAGE_PAYMENT_TOOLTIP : undefined}
        {...OPTIONAL_AMOUNT}
      />
      <Field.Currency name="plannedPayment" label="Planned payment" {...OPTIONAL_AMOUNT} />
    </RowGroup>
  );
}
