/*
 * Proposes a monthly amount for the goal, lets the user change it, and writes the difference to
 * the budget. Contributions from the plan and the user's own entries are merged on each render
 * into one list of values, which feeds the inputs, the status on the goal's card and the save.
 * Saving compares those values in whole cents with what is stored, writes the ones that differ,
 * reloads the goal and then moves on to the success step.
 */
import { noop } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useState } from 'react';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { useSavingsGoalsFeatureStatus } from '../shared/useSavingsGoalsFeatureStatus';
import { TRY_LATER } from '@common/copy/general';
import { GoalStatus, type GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { roundToNearestCent, sumCurrencyAmounts } from '@common/lib/money';
import type { ContributionValue, PlannedContribution } from '@common/lib/savingsGoals/monthlyPlan';
import { getGoalBudgetBucketKey } from '../budget/goalBudgetBuckets';
import { SavingsGoalPlannedContributionInputs } from '../components/SavingsGoalPlannedContributionInputs';
import { SavingsGoalPreviewCard } from '../components/SavingsGoalPreviewCard';
import { useSavingsGoalsBudgetContributions } from '../components/useSavingsGoalsBudgetContributions';
import { AddSavingsGoalSuccessScreenRoute } from '../routes';
import { AddGoalStep, GOAL_CARD_SKELETON } from './AddGoalStep';

const sumRecommended = (contributions: readonly PlannedContribution[]) =>
  sumCurrencyAmounts(contributions.map(({ recommendedAmount }) => recommendedAmount));

/** What was entered, else what is planned already, else what the target needs. */
function getValues(contributions: readonly PlannedContribution[], entered: readonly ContributionValue[]) {
  // One planned amount decides for the whole list. With 100 and 0 planned and 80 and 40
  // recommended, the values are 100 and 0: the zero is part of the plan and is not filled up with
  // 40. With nothing planned they are 80 and 40.
  const hasPlan = contributions.some(({ plannedAmount }) => plannedAmount > 0);
  // An entry of 0 counts as entered, since ?? passes over null and undefined but not over zero. A
  // user can thus clear an amount without the recommendation coming back.
  return contributions.map(({ accountId, plannedAmount, recommendedAmount }) => ({
    accountId,
    amount:
      entered.find((value) => value.accountId === accountId)?.amount ??
      (hasPlan ? plannedAmount : (recommendedAmount ?? 0)),
  }));
}

/** In whole cents, as they are stored. */
const getAmounts = (values: readonly ContributionValue[]): Partial<Record<string, number>> =>
  Object.fromEntries(
    values.map(({ accountId, amount }) => [getGoalBudgetBucketKey(accountId), roundToNearestCent(amount)]),
  );

/** Only growth makes it matter from which account the money comes. Without it, the general amount covers all. */
const mergeRecommendations = (contributions: readonly PlannedContribution[]) =>
  contributions
    .filter(({ accountId }) => !accountId)
    .map((general) => ({ ...general, recommendedAmount: sumRecommended(contributions) }));

/** How the goal would do with these amounts; null without a target to say it by. */
function getStatus(contributions: readonly PlannedContribution[], values: readonly ContributionValue[]) {
  // This also holds for an empty list, so no status is given while there are no contributions to
  // judge.
  if (contributions.every(({ recommendedAmount }) => recommendedAmount === null)) return null;
  const planned = sumCurrencyAmounts(values.map(({ amount }) => amount));
  // Meeting the recommendation exactly is enough. With 80 and 40 recommended, 100 in all is at
  // risk and 120 is on track. Only the total counts, not how it is spread over the accounts.
  return planned < sumRecommended(contributions) ? GoalStatus.AT_RISK : GoalStatus.ON_TRACK;
}

/**
 * Sits inside the goal step, so it has a goal from its first render on. Its own loading and errors
 * concern the contributions alone.
 */
function Plan({ goal, refetchGoal }: { goal: GoalSummaryFieldsFragment; refetchGoal: () => Promise<unknown> }) {
  const { push } = useNavigation();
  const { isGrowthRatesEnabled } = useSavingsGoalsFeatureStatus();
  const plan = useSavingsGoalsBudgetContributions({ goalId: goal.id, isNewGoal: true });
  // Holds just the accounts that were edited here, with at most one entry for each. The others
  // keep following the plan, so a refetch after a changed growth rate can still move their
  // amounts.
  const [entered, setEntered] = useState<ContributionValue[]>([]);
  const submission = useSubmission<ReturnType<typeof getAmounts>>();
  const { screenError } = useScreenRetry({
    error: plan.contributions.length === 0 && plan.error,
    retryFn: plan.refetch,
  });

  // Everything below must use this list and not the one in the plan. Without growth rates, a
  // general row with 80 recommended and an account row with 40 become a single general row with
  // 120.
  const contributions = isGrowthRatesEnabled ? plan.contributions : mergeRecommendations(plan.contributions);
  const values = getValues(contributions, entered);

  const [isSaving, save] = useLoading(async () => {
    const month = DateTime.now().startOf('month');
    // What the budget held before this save, given to the submission as its last argument in the
    // same shape as the new amounts. A recommendation that was merely accepted differs from a plan
    // of 0, so it does get written.
    const planned = contributions.map(({ accountId, plannedAmount }) => ({ accountId, amount: plannedAmount }));
    const amounts = getAmounts(values);
    await submission.run(
      amounts,
      (stored) => {
        // Both sides go through the same bucket key, which also covers the general row without an
        // account. Comparing rounded amounts keeps a difference of less than a cent from causing a
        // write.
        const changed = values.filter(
          ({ accountId }) => amounts[getGoalBudgetBucketKey(accountId)] !== stored[getGoalBudgetBucketKey(accountId)],
        );
        // The writes run side by side, as each concerns its own account. One failure is enough to
        // reject the whole, though the others may have gone through.
        return Promise.all(changed.map((value) => plan.setBudgetContribution({ ...value, month })));
      },
      getAmounts(planned),
    );
    // The next step shows how the goal does with this plan, and asks again if this fails.
    await refetchGoal().catch(noop);
    // Comes last, so that the success step opens after the writes and the attempt to reload the
    // goal. Unlike a failed write, a failed reload does not hold the user back.
    push(AddSavingsGoalSuccessScreenRoute, { goalId: goal.id });
  });

  // Shown within the goal step, whose bar stays in place, so the user can still leave from here.
  if (screenError) return <ErrorScreen screenError={screenError} />;
  return (
    <>
      <PageBody isHeld={isSaving}>
        <SavingsGoalPreviewCard showEditTargetButton goal={goal} status={getStatus(contributions, values)} />
        <QelView>
          <QelText role="heading" aria-level={1} size="lg" weight="medium">
            How much will you save each month?
          </QelText>
          <QelText size="sm" color="secondary">
            This becomes part of your budget, from this month on.
          </QelText>
        </QelView>
        <SavingsGoalPlannedContributionInputs
          contributions={contributions}
          values={values}
          isLoading={plan.isLoading}
          onAmountChange={(accountId, amount) =>
            setEntered((latest) => [...latest.filter((value) => value.accountId !== accountId), { accountId, amount }])
          }
          onGrowthRateUpdated={() => void plan.refetch()}
        />
      </PageBody>
      <PageFooter>
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isSaving}
          disabled={isSaving || plan.isLoading}
          onPress={() => save().catch((error: unknown) => alertFailedWrite(error, TRY_LATER))}
        >
          Continue
        </QelButton>
      </PageFooter>
    </>
  );
}

/** The fourth step of adding a goal: its share of the budget. */
export const AddSavingsGoalBudgetScreen = ({ goalId }: { goalId: string }) => (
  <AddGoalStep goalId={goalId} skeleton={GOAL_CARD_SKELETON}>
    {(goal, refetch) => <Plan goal={goal} refetchGoal={refetch} />}
  </AddGoalStep>
);
