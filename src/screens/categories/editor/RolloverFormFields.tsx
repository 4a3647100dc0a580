/*
 * Draws the rollover part of the form for a category or a group. The components read the shared
 * form context and name its fields, so they need a form around them and keep none of the entered
 * values themselves. The switch unfolds the starting month and balance, and for a non-monthly
 * category also the due date and target. From those the suggested monthly budget is worked out
 * anew on each render, and offered once its sources differ from what the form opened with.
 */
import { isEqual, pick } from 'es-toolkit';
import { useState } from 'react';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { BudgetRolloverFrequency, BudgetVariability } from '@common/generated/graphql';
import { getRolloverStartMonthOptions } from '@common/lib/budget/rollover';
import { getSuggestedMonthlyBudget, type CategoryFormValues } from './categoryFormValues';
import { HelpText } from './HelpText';
import { useSharedConstants } from '../shared/useSharedConstants';

/**
 * The form values that feed the suggested amount. A change in one of them is what brings up the
 * offer to apply it.
 */
const SUGGESTION_SOURCES = ['rolloverFrequency', 'rolloverTargetAmount', 'rolloverStartingBalance'] as const;

/** When an expense falls due and how much it takes. */
function DueDateFields() {
  const { values, initialValues } = useFormContext<CategoryFormValues>();
  const [{ budgetRolloverFrequencies }, { isLoading }] = useSharedConstants();
  // Monthly is no choice for a non-monthly expense, and getFrequencyFor replaces it with the
  // default as well.
  const frequencies = budgetRolloverFrequencies?.filter(({ value }) => value !== BudgetRolloverFrequency.MONTHLY);
  const suggestion = getSuggestedMonthlyBudget(values);
  // Compared by value, since pick builds new objects. Opening a category that already has a target
  // therefore shows no offer, and typing the old target again hides it.
  const hasChanged = !isEqual(pick(values, SUGGESTION_SOURCES), pick(initialValues, SUGGESTION_SOURCES));

  return (
    <>
      <Field.Picker
        name="rolloverFrequency"
        label="Expense Frequency"
        options={frequencies ?? []}
        loading={isLoading}
      />
      <Field.Currency
        name="rolloverTargetAmount"
        label="Target Amount (optional)"
        placeholder="$0.00"
        allowCents
        allowNullableValues
      />
      <ExpandableView expanded={hasChanged && !!suggestion}>
        <Field.Switch
          name="applyRolloverBudgetToFutureMonths"
          label="Apply budget to all future months"
          description={`That is ${formatCurrencyNoCents(suggestion)} a month.`}
        />
      </ExpandableView>
    </>
  );
}

/** Whether the money that is left in a month stays for the next ones. */
export function RolloverFormFields({ isCategoryGroup = false }) {
  const { values } = useFormContext<CategoryFormValues>();
  // The function itself is passed, so the months are worked out once, when the component mounts.
  const [startMonths] = useState(getRolloverStartMonthOptions);
  // The values of a group have no due date or target, though the context is typed as a category's
  // here.
  const isNonMonthlyCategory = !isCategoryGroup && values.budgetVariability === BudgetVariability.NON_MONTHLY;

  return (
    <RowGroup>
      <Field.Switch
        name="rolloverEnabled"
        label={`Make this ${isCategoryGroup ? 'group' : 'category'} a rollover fund`}
        description={
          <HelpText>Carry over remaining balances or set due dates to better plan for future expenses.</HelpText>
        }
      />
      <ExpandableView expanded={values.rolloverEnabled}>
        <Field.Picker name="rolloverStartMonth" label="Starting month" options={startMonths} />
        <Field.Currency
          name="rolloverStartingBalance"
          label="Starting balance"
          placeholder="$0.00"
          allowCents
          allowNegativeValues
        />
        {isNonMonthlyCategory && <DueDateFields />}
      </ExpandableView>
    </RowGroup>
  );
}
