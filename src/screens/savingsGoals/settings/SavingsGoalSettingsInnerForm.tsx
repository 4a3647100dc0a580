/*
 * Draws the fields of a goal's settings within a form that a parent provides, reading and writing
 * values through the form context. Changing the picture and resetting the plan reach beyond those
 * values, so they are passed up as callbacks. The monthly plan has two shapes: inputs per account
 * if growth rates are enabled, otherwise a single amount. A change to an account's amount goes two
 * ways, into the form for saving and up to the parent, which queries the plan with it.
 */
import { Info } from 'luxon';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { GoalImage } from '../shared/GoalImage';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import type { GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { getTargetDateFieldProps, type PlannedContribution } from '@common/lib/savingsGoals/monthlyPlan';
import { MAX_GOAL_NAME_LENGTH } from '@common/rules/limits';
import { CustomContributionsCallout } from '../components/CustomContributionsCallout';
import { SavingsGoalPlannedContributionInputs } from '../components/SavingsGoalPlannedContributionInputs';
import { SavingsGoalStatusPill } from '../shared/SavingsGoalStatusPill';
import type { SettingsValues } from './settingsValues';

/** As far ahead as a goal is forecast. */
const YEARS_AHEAD = 60;

const NO_DATE = { value: '', label: 'None' };
/**
 * Luxon lists the months from January on, so adding 1 to the index gives the usual numbers. They
 * are strings because the form keeps its dates that way: February is '2'.
 */
const MONTHS = Info.months().map((label, index) => ({ value: String(index + 1), label }));

/**
 * Offers 60 years from the current one: in 2026 that is 2026 to 2085. A chosen year outside that
 * range, such as 2020, is put in front, since the picker would otherwise have no option for the
 * saved value. A year within the range is not added twice.
 */
const getYears = (chosen: string) => {
  const first = new Date().getFullYear();
  const years = Array.from({ length: YEARS_AHEAD }, (_, index) => String(first + index));
  const all = !chosen || years.includes(chosen) ? years : [chosen, ...years];
  return all.map((year) => ({ value: year, label: year }));
};

interface Props {
  goal: GoalSummaryFieldsFragment;
  showGoalOverviewHeader: boolean;
  showMonthlyContributionField: boolean;
  titleComponent?: ReactNode;
  contributions: readonly PlannedContribution[];
  refetchContributions: () => void;
  handleCustomizeImage: () => void;
  /** Saving will replace the amounts of all later months. */
  isResettingMonthlyContribution: boolean;
  onReset: () => void;
  /**
   * `null` is a valid `accountId`, for an amount that belongs to no account. Compare it strictly
   * and do not treat it as missing.
   */
  onContributionChange: (accountId: string | null, amount: number) => void;
}

/**
 * `showGoalOverviewHeader` hides only the saved sum and the status; the picture and its button
 * stay.
 */
function Overview({ goal, showGoalOverviewHeader, handleCustomizeImage }: Props) {
  return (
    <View className="flex-row items-center gap-default">
      <GoalImage {...goal} size="medium" showGradient={false} className="size-20 rounded-lg bg-background-secondary" />
      <View className="flex-1 items-start gap-xs">
        {showGoalOverviewHeader && (
          <View className="flex-row flex-wrap items-center gap-xs">
            <QelText weight="medium" className="tabular-nums">
              {`${formatCurrency(goal.netContribution)} saved`}
            </QelText>
            <SavingsGoalStatusPill goal={goal} />
          </View>
        )}
        <QelButton size="sm" onPress={handleCustomizeImage}>
          Change picture
        </QelButton>
      </View>
    </View>
  );
}

/**
 * The callout needs later months that differ from the current one and no reset under way. Since a
 * reset raises the parent's flag, the callout disappears at once, before anything is saved.
 */
function MonthlyPlan(props: Props) {
  const { goal, contributions, refetchContributions, onReset, onContributionChange } = props;
  const { values, setFieldValue } = useFormContext<SettingsValues>();
  const { isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();

  // Replaces the account's entry, so each account has one at most. The new entry moves to the end:
  // setting A to 25 in [A 20, B 30] gives [B 30, A 25]. Find entries by `accountId`, not by
  // position.
  function changeAmount(accountId: string | null, amount: number) {
    const others = values.accountBudgetAmounts.filter((value) => value.accountId !== accountId);
    void setFieldValue('accountBudgetAmounts', [...others, { accountId, amount }]);
    onContributionChange(accountId, amount);
  }

  // Nothing is sent yet: the reset takes effect when the form is saved. It clears the single
  // amount as well as those per account, so it works for both shapes of the plan. Accounts stay in
  // the list with 0, so 20 and 30 become 0 and 0, because a save after a reset sends each of them.
  function resetMonthlyContribution() {
    onReset();
    void setFieldValue('budgetToApplyToFutureMonths', null);
    const amounts = values.accountBudgetAmounts.map(({ accountId }) => ({ accountId, amount: 0 }));
    void setFieldValue('accountBudgetAmounts', amounts);
    // The parent keeps its overrides apart from the form's values, so it has to hear of each zero,
    // or the plan would still be queried with the old amounts. It builds on its latest state, so
    // several calls in a row do not overwrite each other.
    for (const { accountId } of amounts) onContributionChange(accountId, 0);
  }

  return (
    <View className="gap-sm">
      <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-default">
        Monthly contribution
      </QelText>
      {goal.hasFutureBudgetDifferentFromCurrentMonth && !props.isResettingMonthlyContribution && (
        <View className="rounded-lg bg-background-primary p-default shadow-sm">
          <CustomContributionsCallout onReset={resetMonthlyContribution} />
        </View>
      )}
      {isGrowthRatesEnabled ? (
        <SavingsGoalPlannedContributionInputs
          contributions={contributions}
          values={values.accountBudgetAmounts}
          onAmountChange={changeAmount}
          onGrowthRateUpdated={refetchContributions}
        />
      ) : (
        <RowGroup>
          <Field.Currency name="budgetToApplyToFutureMonths" label="Each month" allowCents />
        </RowGroup>
      )}
    </View>
  );
}

/** The fields of a goal's settings. */
export function SavingsGoalSettingsInnerForm(props: Props) {
  const { goal, showMonthlyContributionField, titleComponent } = props;
  const { values } = useFormContext<SettingsValues>();
  const { isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  // Both the month and the year picker receive these props, so they are enabled or disabled
  // together.
  const date = getTargetDateFieldProps({ goal, values, isGrowthRatesEnabled });
  // Without a choice, a disabled field shows why it has none.
  const noDate = date.disabled ? [] : [NO_DATE];

  return (
    <>
      {titleComponent}
      <Overview {...props} />
      <RowGroup>
        <Field.Text name="name" label="Name" required hideRequiredIndicator maxLength={MAX_GOAL_NAME_LENGTH} />
      </RowGroup>
      <RowGroup title="Target">
        <Field.Currency name="targetAmount" label="Amount" allowCents allowNullableValues placeholder="No target" />
        <Field.Picker name="targetDateMonth" label="Month" options={[...noDate, ...MONTHS]} {...date} />
        <Field.Picker
          name="targetDateYear"
          label="Year"
          options={[...noDate, ...getYears(values.targetDateYear)]}
          {...date}
        />
      </RowGroup>
      <RowGroup>
        <Field.Switch
          name="isSinkingFund"
          label="Save and spend"
          description="For costs that come back, such as repairs: what you spend then has to be saved again."
        />
      </RowGroup>
      {showMonthlyContributionField && <MonthlyPlan {...props} />}
    </>
  );
}
