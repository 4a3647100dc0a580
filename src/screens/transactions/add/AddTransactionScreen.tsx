/*
 * Renders the form for a new transaction and hands its values to `useAddTransaction`. The flag
 * that comes back from the hook renames the button and locks the other fields once only the tags
 * are left to save, so one form serves both the first submission and the repeat.
 */
import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { getTodayISODate } from '@common/lib/dates';
import { AMOUNT_UNIT_DEBIT } from '../transactionAmounts';
import { AddTransactionFields } from './AddTransactionFields';
import { validationSchema, type AddTransactionValues } from './formValues';
import { useAddTransaction } from './useAddTransaction';

type Props = {
  /**
   * Spread over the defaults, so a key that is present but undefined replaces its default too.
   */
  initialValues?: Partial<AddTransactionValues>;
  onDone?: (transactionId?: string) => void;
};

export function AddTransactionScreen({ initialValues, onDone }: Props) {
  // Fixed for the visit, or midnight would empty the form.
  const [today] = useState(getTodayISODate);
  const { submit, isOnlyTagsLeft } = useAddTransaction(onDone);

  return (
    <Screen backgroundColor="background.page">
      <EditorForm<AddTransactionValues>
        submitTitle={isOnlyTagsLeft ? 'Save Tags' : 'Add Transaction'}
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
        <AddTransactionFields isLocked={isOnlyTagsLeft} />
      </EditorForm>
    </Screen>
  );
}
