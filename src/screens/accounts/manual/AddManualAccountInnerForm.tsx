/*
 * Draws the fields and the submit button for one new manual account, on top of values that the
 * enclosing form holds. The account type decides which fields appear, and for an investment
 * account the tracking method picked in the form has a say too. Nothing is saved here:
 * ManualAccountCreationScreen wraps this in its form and does the saving.
 */
import { View } from 'react-native';
import { MANUAL_INVESTMENT_ACCOUNT_TRACK_OPTIONS } from '@common/constants/accounts';
import { isInvestmentAccount, isManualHoldingsAccount } from '@common/lib/accounts/accountKinds';
import { Field } from '@/components/forms/Field';
import { FormButton } from '@/components/forms/FormButton';
import { useFormContext } from '@/components/forms/FormContext';
import { useTheme } from '@/theme/useTheme';
import { AccountRows } from '../shared/AccountRows';
import type { ManualAccountFormValues } from './manualAccountForm';
import type { AccountTypeOption } from './useCachedAccountTypeOptions';

interface Props {
  accountTypeOption: AccountTypeOption;
  /** A plain text is both value and label. */
  subtypeChoices?: readonly (AccountTypeOption | string)[];
  /** With a property's or a vehicle's id, the balance is its valuation and can't be edited. */
  zpid?: string;
  vin?: string;
}

/**
 * Spread last into the fields below, so it wins over a prop of the same name that a field sets
 * before it.
 */
const REQUIRED = { required: true, hideRequiredIndicator: true };

export function AddManualAccountInnerForm({ accountTypeOption: type, subtypeChoices = [], zpid, vin }: Props) {
  const { color } = useTheme().variables;
  const { values } = useFormContext<ManualAccountFormValues>();
  // Taken from the live form values, so a new pick under "Track" swaps the balance field and the
  // button's title. The screen's submit handler repeats this test; if the two differed, "Add
  // holding" would not lead to the security search.
  const hasHoldings = isManualHoldingsAccount(type.value, values.investmentsTrackingMethod);
  const subtypes = subtypeChoices.map((choice) =>
    typeof choice === 'string' ? { value: choice, label: choice } : choice,
  );

  return (
    <View className="gap-xl">
      <AccountRows>
        <Field.Text name="name" placeholder={`My ${type.label} Account`} autoFocus {...REQUIRED} />
        {subtypes.length > 0 && <Field.Picker name="subtype" label="Type" options={subtypes} {...REQUIRED} />}
        {isInvestmentAccount(type.value) && (
          <Field.Picker
            name="investmentsTrackingMethod"
            label="Track"
            options={MANUAL_INVESTMENT_ACCOUNT_TRACK_OPTIONS}
            {...REQUIRED}
          />
        )}
        {!hasHoldings && (
          <Field.Currency
            name="value"
            label="Balance"
            allowCents
            disabled={!!zpid || !!vin}
            valueStyle={{ color: color.content.success }}
            {...REQUIRED}
          />
        )}
      </AccountRows>
      <FormButton title={hasHoldings ? 'Add holding' : 'Add account'} />
    </View>
  );
}
