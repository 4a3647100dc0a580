/*
 * Loads the budget settings, turns them into form values and saves what the user changed. A
 * skeleton stands in until data arrives, and then EditorForm holds the values while
 * BudgetSettingsFields draws them. On submit, save compares the new values with those the form
 * opened with, both to see whether a rollover is being removed and to work out the changes to
 * send.
 */
import { getChanges } from '@/components/forms/getChanges';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { completeRolloverChanges } from '@common/lib/budget/rollover';
import { getStartOfCurrentMonthISO } from '@common/lib/dates';
import { confirmRolloverRemoval } from '@/screens/categories/shared/confirmRolloverRemoval';
import { BudgetSettingsFields, type BudgetSettingsValues } from './BudgetSettingsFields';
import { useBudgetSettings, type BudgetSettings } from '../useBudgetSettings';

const TOAST_MS = 2000;

/**
 * The API has no on/off flag for the rollover: a period means on, null means off. When off, the
 * month falls back to the current one and the balance to 0, ready for switching it on.
 */
const getInitialValues = (settings: BudgetSettings): BudgetSettingsValues => ({
  budgetSystem: settings.budgetSystem,
  budgetApplyToFutureMonthsDefault: settings.budgetApplyToFutureMonthsDefault,
  rolloverEnabled: Boolean(settings.flexExpenseRolloverPeriod),
  rolloverStartMonth: settings.flexExpenseRolloverPeriod?.startMonth ?? getStartOfCurrentMonthISO(),
  rolloverStartingBalance: settings.flexExpenseRolloverPeriod?.startingBalance ?? 0,
});

export function BudgetSettingsScreen() {
  const { goBack } = useNavigation();
  const { data, error, refetch, updateBudgetSettings } = useBudgetSettings();
  // An error counts only while there is no data, so a failed refresh leaves the form in place.
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: refetch,
    message: 'Sorry, there was an error loading the settings.',
  });
  const { open: openToast } = useToast(QelToast, { timeout: TOAST_MS });

  async function save(values: BudgetSettingsValues, opened: BudgetSettingsValues) {
    // True only when going from on to off; a rollover that was never on needs no question.
    const removesRollover = opened.rolloverEnabled && !values.rolloverEnabled;
    if (removesRollover && !(await confirmRolloverRemoval('your flexible budget'))) return;

    // An emptied balance becomes 0 before the comparison. If it opened at 0 and was cleared,
    // getChanges then sees 0 against 0, not null against 0.
    const input = { ...values, rolloverStartingBalance: values.rolloverStartingBalance ?? 0 };
    await updateBudgetSettings(completeRolloverChanges(input, getChanges(input, opened))).catch(alertUnlessRefused);
    goBack();
    openToast({ title: 'Budget settings updated' });
  }

  return (
    <Screen screenError={screenError}>
      {data ? (
        <EditorForm<BudgetSettingsValues>
          submitTitle="Save"
          initialValues={getInitialValues(data)}
          enableReinitialize
          onSubmit={save}
        >
          <BudgetSettingsFields />
        </EditorForm>
      ) : (
        <PageSkeleton shape="groups" />
      )}
    </Screen>
  );
}
