import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { getStartOfCurrentMonthISO } from '@common/lib/dates';
import { confirmRolloverRemoval } from '@/screens/categories/shared/confirmRolloverRemoval';
import { BudgetSettingsFields, type BudgetSettingsValues } from './BudgetSettingsFields';
import { useBudgetSettings, type BudgetSettings } from '../useBudgetSettings';

const TOAST_MS = 2000;

const getInitialValues = (settings: BudgetSettings): BudgetSettingsValues => ({
  budgetSystem: settings.budgetSystem,
  budgetApplyToFutureMonthsDefault: settings.budgetApplyToFutureMonthsDefault,
  rolloverEnabled: Boolean(settings.flexExpenseRolloverPeriod),
  rolloverStartMonth: settings.flexExpenseRolloverPeriod?.startMonth ?? getStartOfCurrentMonthISO(),
  rolloverStartingBalance: settings.flexExpenseRolloverPeriod?.startingBalance ?? 0,
});

export function BudgetSettingsScreen() {
  const { goBack } = useNavigation();
  const { data, error, refetch, updateBudgetSettings, updateLoading } = useBudgetSettings();
  const { screenError } = useScreenRetry({
    error: !data && error,
    retryFn: refetch,
    message: 'Sorry, there was an error loading the settings.',
  });
  const { open: openToast } = useToast(QelToast, { timeout: TOAST_MS });

  async function save(values: BudgetSettingsValues) {
    const removesRollover = !!data?.flexExpenseRolloverPeriod && !values.rolloverEnabled;
    if (removesRollover && !(await confirmRolloverRemoval('your flexible budget'))) return;

    const rolloverStartingBalance = values.rolloverStartingBalance ?? 0;
    await updateBudgetSettings({ ...values, rolloverStartingBalance }).catch(alertUnlessRefused);
    goBack();
    openToast({ title: 'Budget settings updated' });
  }

  return (
    <Screen screenError={screenError}>
      {data ? (
        <EditorForm<BudgetSettingsValues>
          submitTitle="Save"
          initialValues={getInitialValues(data)}
          // The expected answer changes the loaded settings, and a failure must leave the form as it was filled in.
          enableReinitialize={!updateLoading}
          onSubmit={save}
        >
          <BudgetSettingsFields />
        </EditorForm>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
