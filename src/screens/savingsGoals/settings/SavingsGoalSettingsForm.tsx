/*
 * Gathers what a goal's settings need, fixes the starting values and turns a submit into an
 * update. The feature status and the caller's props decide whether amounts are kept per account,
 * and only then is the contribution plan queried. Amounts typed in the inner form come back as
 * overrides, which feed that query after a pause, so its answers follow the typing. The fields
 * appear only once the first complete answer has set `initialAmounts`. The inner form also raises
 * `isResetting`, which `submit` hands to `toUpdateInput`.
 */
import { useState, type ReactNode } from 'react';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { EditorForm } from '@/components/pages/EditorForm';
import { alertFailedWrite, alertUnlessRefused } from '@/lib/errors/alerts';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import type { ContributionValue } from '@common/lib/savingsGoals/monthlyPlan';
import { useSavingsGoalsBudgetContributions } from '../components/useSavingsGoalsBudgetContributions';
import { UnsplashImagePickerScreenRoute } from '../routes';
import { SavingsGoalSettingsInnerForm } from './SavingsGoalSettingsInnerForm';
import {
  getInitialAmounts,
  getInitialValues,
  getValidationSchema,
  toUpdateInput,
  type SettingsValues,
} from './settingsValues';
import { useUpdateSavingsGoal } from './useUpdateSavingsGoal';

const TYPING_PAUSE_MS = 500;

interface Props {
  goal: GoalSummaryFieldsFragment;
  showGoalOverviewHeader?: boolean;
  showMonthlyContributionField?: boolean;
  submitButtonLabel?: string;
  titleComponent?: ReactNode;
  /**
   * `unknown` lets a caller return a promise, which `submit` awaits, or nothing at all.
   */
  onSubmitSuccess: () => unknown;
}

/** Name, picture, targets and monthly plan of a goal. A new picture is saved as soon as it is picked. */
export function SavingsGoalSettingsForm({
  goal,
  showGoalOverviewHeader = true,
  showMonthlyContributionField = true,
  submitButtonLabel = 'Save',
  titleComponent,
  onSubmitSuccess,
}: Props) {
  const { showModal } = useNavigation();
  const { status, isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  const [overrides, setOverrides] = useState<ContributionValue[]>([]);
  const [isResetting, setIsResetting] = useState(false);
  const hasAmountsByAccount = isGrowthRatesEnabled && showMonthlyContributionField;
  // The debounce holds the overrides back until typing has paused for 500 ms, so a quickly typed
  // 250 does not ask for 2 and 25 first. The query is skipped where no amounts per account are
  // shown.
  const { contributions, error, refetch } = useSavingsGoalsBudgetContributions({
    goalId: goal.id,
    plannedContributionOverrides: useDebounce(overrides, TYPING_PAUSE_MS),
    fetchPolicy: 'network-only',
    skipQuery: !hasAmountsByAccount,
  });
  const updateGoal = useUpdateSavingsGoal(goal);
  // An error is passed on only while there are no contributions. After that, a failed reload must
  // not replace the form, or what has been typed would be lost.
  const { screenError } = useScreenRetry({ error: contributions.length === 0 && error, retryFn: refetch });

  // Later answers to the plan only change what is recommended.
  const [initialAmounts, setInitialAmounts] = useState<ContributionValue[]>();
  // Without amounts per account, a known feature status is enough. With them, at least one
  // contribution must have arrived, because the starting amounts are built from the plan.
  const hasLoaded = status !== 'loading' && (!hasAmountsByAccount || contributions.length > 0);
  // React allows a component to set its own state while rendering if a condition guards it, and
  // then renders again at once. `!initialAmounts` is that guard: it lets this run once, even if
  // the result is an empty array, which is truthy.
  if (hasLoaded && !initialAmounts) setInitialAmounts(getInitialAmounts(goal, contributions));
  // Hooks have to run in the same order on each render, so new ones belong above these early
  // returns.
  if (screenError) return <ErrorScreen screenError={screenError} />;
  if (!initialAmounts) return <LoadingArea />;

  const initialValues = getInitialValues(goal, showMonthlyContributionField, initialAmounts);

  // `opened` is what the values are compared with, so that only changes are sent: 50 a month
  // changed to 60 sends the 60 and no name or target. A rejected update goes to
  // `alertUnlessRefused` first; if that throws, `onSubmitSuccess` is not reached.
  async function submit(values: SettingsValues, opened: SettingsValues) {
    const circumstances = { opened, showMonthlyContributionField, isGrowthRatesEnabled, isResetting };
    await updateGoal(toUpdateInput(values, circumstances)).catch(alertUnlessRefused);
    await onSubmitSuccess();
  }

  // The picture is not one of the form's values, so leaving without saving does not undo it. A
  // failure has no submit to report to and goes to `alertFailedWrite`.
  const changePicture = () =>
    showModal(UnsplashImagePickerScreenRoute, {
      onSelectPhoto: ({ urls }) =>
        void updateGoal({ imageStorageProvider: 'unsplash', imageStorageProviderId: urls.raw }).catch(alertFailedWrite),
    });

  return (
    <EditorForm<SettingsValues>
      submitTitle={submitButtonLabel}
      initialValues={initialValues}
      enableReinitialize
      overrideValidationSchema={getValidationSchema(showMonthlyContributionField)}
      validateOnChange={false}
      validateOnBlur={false}
      submitOnLastFieldReturn={false}
      onSubmit={submit}
    >
      <SavingsGoalSettingsInnerForm
        goal={goal}
        showGoalOverviewHeader={showGoalOverviewHeader}
        showMonthlyContributionField={showMonthlyContributionField}
        titleComponent={titleComponent}
        contributions={contributions}
        refetchContributions={() => void refetch()}
        handleCustomizeImage={changePicture}
        isResettingMonthlyContribution={isResetting}
        onReset={() => setIsResetting(true)}
        onContributionChange={(accountId, amount) =>
          setOverrides((latest) => [...latest.filter((value) => value.accountId !== accountId), { accountId, amount }])
        }
      />
    </EditorForm>
  );
}
