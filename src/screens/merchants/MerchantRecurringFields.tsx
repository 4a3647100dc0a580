/*
 * Renders the recurring part of the merchant form: a switch, and below it the details while the
 * switch is on. It holds no state of its own but reads and writes the surrounding form through its
 * context, so it has to be rendered inside one. The names of the fields must match the keys of
 * EditMerchantValues.
 */
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { getFrequencyOptions } from '@common/lib/recurring/frequencies';
import {
  RECURRING_STATUS_OPTIONS,
  RECURRING_TYPE_OPTIONS,
  RecurringStatusFormValues,
} from '@common/lib/recurring/streams';
import type { EditMerchantValues } from './editMerchantValues';

/**
 * Built once when the module loads, so each render passes the same list.
 */
const FREQUENCY_OPTIONS = getFrequencyOptions();
/**
 * Marks a field as required without showing the indicator. The form's schema does the checking.
 */
const REQUIRED = { required: true, hideRequiredIndicator: true } as const;

/** Whether a merchant's transactions come again, and when. */
export function MerchantRecurringFields() {
  const { values, setFieldValue } = useFormContext<EditMerchantValues>();
  // The details are shown under the same condition that makes the schema require frequency, date
  // and amount, so a hidden field can't block a save. The amount is entered without a sign and the
  // type supplies it: 45 as an expense is saved as -45. Switching on also sets the status to
  // active, while switching off leaves the status as it was.
  return (
    <>
      <RowGroup>
        <Field.Switch
          name="isRecurring"
          label="Mark merchant as recurring"
          description="This merchant will show on the Recurring section with expected upcoming transactions."
          // A canceled one would stay away from there.
          onValueChange={(isOn) => isOn && void setFieldValue('isActive', RecurringStatusFormValues.Active)}
        />
      </RowGroup>
      {values.isRecurring && (
        <RowGroup>
          <Field.Picker
            {...REQUIRED}
            name="frequency"
            label="Recurring frequency"
            placeholder="Select"
            options={FREQUENCY_OPTIONS}
            alwaysShowChevron
          />
          <Field.Picker
            {...REQUIRED}
            name="type"
            label="Recurring type"
            options={RECURRING_TYPE_OPTIONS}
            alwaysShowChevron
          />
          <Field.Date {...REQUIRED} name="baseDate" label="Starting date" placeholder="Change date..." />
          <Field.Currency
            {...REQUIRED}
            name="amount"
            label="Amount"
            placeholder="$0.00"
            allowCents
            allowNullableValues
          />
          <Field.Picker
            {...REQUIRED}
            name="isActive"
            label="Recurring status"
            options={RECURRING_STATUS_OPTIONS}
            alwaysShowChevron
          />
        </RowGroup>
      )}
    </>
  );
}
