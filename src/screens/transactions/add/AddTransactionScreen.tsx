import { useState } from 'react';
import { Form } from '@/components/forms/Form';
import { Screen } from '@/components/kit/layout/Screen';
import { getTodayISODate } from '@common/lib/dates';
import { FormBody, FormFooter } from '../fields/FormLayout';
import { AMOUNT_UNIT_DEBIT } from '../transactionAmounts';
import { AddTransactionFields } from './AddTransactionFields';
import { validationSchema, type AddTransactionValues } from './formValues';
import { useAddTransaction } from './useAddTransaction';

type Props = {
  initialValues?: Partial<AddTransactionValues>;
  /** The screen fetches nothing again: refresh lists, sums and balances here. */
  onDone?: (transactionId?: string) => void;
};

export function AddTransactionScreen({ initialValues, onDone }: Props) {
  // Fixed for the visit, or midnight would empty the form.
  const [today] = useState(getTodayISODate);
  const { submit, isOnlyTagsLeft } = useAddTransaction(onDone);

  return (
    <Screen backgroundColor="background-page">
      <Form<AddTransactionValues>
        className="flex-1"
        initialValues={{
          amount: 0,
          amountUnit: AMOUNT_UNIT_DEBIT,
          date: today,
          shouldUpdateBalance: true,
          ...initialValues,
        }}
        enableReinitialize
        overrideValidationSchema={validationSchema}
        submitOnLastFieldReturn={false}
        onSubmit={submit}
      >
        <FormBody>
          <AddTransactionFields isLocked={isOnlyTagsLeft} />
        </FormBody>
        <FormFooter>
          {/* Never disabled: a press shows what is missing. */}
          <Form.Button title={isOnlyTagsLeft ? 'Save Tags' : 'Add Transaction'} disabled={false} />
        </FormFooter>
      </Form>
    </Screen>
  );
}
