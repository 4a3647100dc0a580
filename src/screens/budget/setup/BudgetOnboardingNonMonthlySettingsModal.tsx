/*
 * Edits how a rare category rolls over and what is set aside for it each month. The form mounts
 * once the category is found, starting from its stored rollover and the budget passed in by the
 * caller. Leaving the frequency or target field fills in a suggested monthly budget, which can
 * still be changed by hand. Saving makes two writes in turn: the rollover settings on the
 * category, then this month's budget amount.
 */
import type { PropsWithChildren } from 'react';
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelText } from '@/components/qel/QelText';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useCategories, type Category } from '@/screens/categories/shared/useCategories';
import { BUDGET } from '@common/copy/budget';
import {
  BudgetRolloverFrequency,
  BudgetTimeframeInput,
  Mobile_UpdateNonMonthlyCategoryDocument,
} from '@common/generated/graphql';
import { BudgetRolloverPeriodType, getRolloverSuggestedBudgetAmount } from '@common/lib/budget/rollover';
import { getStartOfCurrentMonthISO } from '@common/lib/dates';
import { formatCategory } from '@common/lib/strings';
import { useSharedConstants } from '@/screens/categories/shared/useSharedConstants';
import { UPDATE_BUDGET_ITEM } from '../documents';

/**
 * The names serve twice: they bind the fields of the form, and all but applyToFuture are spread
 * unchanged into the input of the category update. Renaming one here therefore changes what is
 * sent.
 */
type Values = {
  rolloverFrequency: string;
  rolloverTargetAmount: number | null;
  /** What to set aside each month. */
  rolloverFutureBudgetAllocation: number | null;
  /**
   * Kept out of that spread, because the category update takes it under another name,
   * applyRolloverBudgetToFutureMonths.
   */
  applyToFuture: boolean;
};

type Props = {
  /** The category's. */
  id: string;
  /** What is planned for it this month. */
  budget: number;
  /**
   * Called after the writes and just before the modal goes back.
   */
  onUpdate?: () => void;
};

const { MONTHLY, VARIABLE } = BudgetRolloverFrequency;
const { TOOLTIP_FREQUENCY, TOOLTIP_TARGET_AMOUNT } = BUDGET.ONBOARDING.NON_MONTHLY_EXPENSES;
/**
 * Shared by both amount fields. Nullable values match the null in Values, so a cleared field stays
 * distinct from a typed zero.
 */
const CURRENCY_FIELD = { placeholder: '$0.00', allowCents: true, allowNullableValues: true, contextMenuHidden: true };

const Help = (props: PropsWithChildren) => <QelText size="sm" color="secondary" className="mt-2xs" {...props} />;

/**
 * Reads and changes the form through its context, so it has to be rendered inside EditorForm.
 */
function NonMonthlyFields() {
  const { values, handleChangeField } = useFormContext<Values>();
  const [{ budgetRolloverFrequencies }, { isLoading }] = useSharedConstants();

  // Once a field is left, so that a monthly budget typed by hand stays.
  const suggestMonthlyBudget = useStableCallback(() => {
    // Both values are read when a field is left, so the order in which frequency and target are
    // filled in doesn't matter: the suggestion comes as soon as a target exists.
    const { rolloverFrequency, rolloverTargetAmount: target } = values;
    // An empty or zero target gives nothing to spread over the months, so the monthly budget keeps
    // its present value.
    if (!target) return;
    const suggestion = getRolloverSuggestedBudgetAmount(rolloverFrequency, target);
    // Where the helper has no suggestion, the field is cleared rather than left with an amount
    // that belonged to the earlier frequency or target. The monthly field has no blur handler of
    // its own, so leaving it doesn't overwrite what was typed.
    handleChangeField('rolloverFutureBudgetAllocation')(suggestion ?? null);
  });

  return (
    <>
      <RowGroup>
        <Field.Picker
          name="rolloverFrequency"
          label="Expense Frequency"
          placeholder="Select"
          options={budgetRolloverFrequencies?.filter(({ value }) => value !== MONTHLY) ?? []}
          loading={isLoading}
          description={<Help>{TOOLTIP_FREQUENCY}</Help>}
          onBlur={suggestMonthlyBudget}
        />
        <Field.Currency
          {...CURRENCY_FIELD}
          name="rolloverTargetAmount"
          label="Target Amount"
          description={<Help>{TOOLTIP_TARGET_AMOUNT}</Help>}
          accessoryView={<KeyboardAccessoryView />}
          accessoryViewIdSuffix="target-amount"
          onBlur={suggestMonthlyBudget}
        />
      </RowGroup>
      <RowGroup>
        <Field.Currency
          {...CURRENCY_FIELD}
          name="rolloverFutureBudgetAllocation"
          label="Monthly budget"
          accessoryView={<KeyboardAccessoryView />}
          accessoryViewIdSuffix="monthly-budget"
        />
        <Field.Switch
          name="applyToFuture"
          label="Apply budget to all future months"
          description={<Help>This will override any budgets you have set for future months.</Help>}
        />
      </RowGroup>
    </>
  );
}

/**
 * The picker leaves MONTHLY out, so a category stored with it, or with no frequency, starts on
 * VARIABLE; otherwise the picker would hold a value it doesn't offer. A stored target of 600 is
 * kept, and a missing one becomes null. The monthly amount comes from the caller's budget, not
 * from the rollover period.
 */
function getInitialValues({ rolloverPeriod }: Category, budget: number): Values {
  const frequency = rolloverPeriod?.frequency;
  return {
    rolloverFrequency: frequency && frequency !== String(MONTHLY) ? frequency : VARIABLE,
    rolloverTargetAmount: rolloverPeriod?.targetAmount ?? null,
    rolloverFutureBudgetAllocation: budget,
    applyToFuture: true,
  };
}

/** Plans a rare expense as a rollover: how often it comes, what it takes, and what to set aside each month. */
export function BudgetOnboardingNonMonthlySettingsModal({ id, budget, onUpdate }: Props) {
  const { goBack } = useNavigation();
  const { getCategory, data, error, refetch } = useCategories({
    fetchPolicy: 'cache-first',
    variables: { includeSystemDisabledCategories: true },
  });
  // An error takes over the screen only when there is no data at all. A failed refresh over loaded
  // categories leaves the form, and what was typed into it, in place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  const updateCategory = useWrite(Mobile_UpdateNonMonthlyCategoryDocument);
  const updateBudgetItem = useWrite(UPDATE_BUDGET_ITEM);
  // Undefined until the categories have loaded, and the loading area stands in meanwhile. Mounting
  // the form earlier would leave getInitialValues without a category to read.
  const category = getCategory(id);

  async function save({ applyToFuture, ...rollover }: Values) {
    // Taken once, so that the rollover and the budget amount start in the same month even if the
    // month turns between the two writes.
    const startDate = getStartOfCurrentMonthISO();
    // A cleared monthly budget is written as an amount of 0, while the category update still
    // carries the null itself.
    const amount = rollover.rolloverFutureBudgetAllocation ?? 0;
    try {
      // Awaited before the amount is written, so if this fails the second write is never sent and
      // the month's budget stays as it was.
      await updateCategory({
        input: {
          id,
          ...rollover,
          rolloverEnabled: true,
          rolloverStartMonth: startDate,
          rolloverType: BudgetRolloverPeriodType.NonMonthly,
          applyRolloverBudgetToFutureMonths: applyToFuture,
        },
      });
      await updateBudgetItem(
        { input: { categoryId: id, startDate, amount, applyToFuture, timeframe: BudgetTimeframeInput.MONTH } },
        { orderKey: id },
      );
    } catch (failure) {
      alertUnlessRefused(failure);
    }
    onUpdate?.();
    goBack();
  }

  return (
    <Screen screenError={screenError}>
      {category ? (
        <EditorForm<Values>
          title={formatCategory(category).trim()}
          submitTitle="Save"
          submitOnLastFieldReturn={false}
          initialValues={getInitialValues(category, budget)}
          onSubmit={save}
        >
          <NonMonthlyFields />
        </EditorForm>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
