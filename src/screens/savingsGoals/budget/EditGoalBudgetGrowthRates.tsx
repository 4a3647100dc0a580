/*
 * Shows a goal's plan for one month as a row per contribution and saves the rows that need it. The
 * stored plan comes from the server, while typed amounts and ticked boxes live in local edits laid
 * over it, so total and rows change at once. The entered amounts also go back into the plan query
 * after a short delay, so that its recommendations can follow. Saving sends one request per row;
 * the screen closes when none of them fails and otherwise stays open with the edits kept.
 */
import type { DateTime } from 'luxon';
import { useMemo, useState } from 'react';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useLoading } from '@/lib/hooks/useLoading';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { useBudgetSettings } from '@/screens/budget/useBudgetSettings';
import { GET_SAVINGS_GOAL } from '../shared/documents';
import { TRY_LATER } from '@common/copy/general';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { appliesToFutureAtFirst, getApplyToFutureTitle } from '@common/lib/budget/futureMonths';
import { isoDateToMonthAndYear, toISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';
import { ContributionRowCard } from '../components/ContributionRowCard';
import { SavingsGoalBudgetCard, SavingsGoalBudgetCardSkeleton } from '../components/SavingsGoalBudgetCard';
import { useSavingsGoalsBudgetContributions } from '../components/useSavingsGoalsBudgetContributions';
import {
  buildOverridesFromEdits,
  getGoalBudgetBucketKey,
  getGoalBudgetBuckets,
  shouldSaveGoalBudgetBucket,
  sumBuckets,
  type BucketEdit,
  type BucketEdits,
  type GoalBudgetBucket,
} from './goalBudgetBuckets';
import type { EditGoalBudgetProps } from './EditGoalBudgetScreen';

/**
 * In milliseconds. While someone types, the plan query keeps its former overrides until the edits
 * have rested this long.
 */
const OVERRIDES_DELAY_MS = 300;

/** The goal's plan for a month. The amounts being entered are told to the server, whose advice follows them. */
function useGoalBudgetDraft(goalId: string, month: DateTime) {
  // Holds just what was touched, so a row without an entry here keeps showing the server's amount,
  // also after a refetch.
  const [edits, setEdits] = useState<BucketEdits>({});
  const settledEdits = useDebounce(edits, OVERRIDES_DELAY_MS);
  // Keeps the same array until the settled edits change, so other renders don't hand the query new
  // overrides. An edit that merely ticks a box adds no override.
  const overrides = useMemo(() => buildOverridesFromEdits(settledEdits), [settledEdits]);
  const settings = useBudgetSettings({ fetchPolicy: 'cache-first' });
  const plan = useSavingsGoalsBudgetContributions({ goalId, month, plannedContributionOverrides: overrides });
  const { contributions } = plan;

  // Built from the immediate edits, not the settled ones, or the fields would lag behind the
  // typing. The result has the order and length of the contributions, which the rows below rely on
  // when they look up their bucket by index. The callback decides the box until someone touches
  // it, from the month, the household's preference and the amounts planned for this month and the
  // next.
  const buckets = getGoalBudgetBuckets(contributions, edits, ({ plannedAmount, nextPlannedAmount }) =>
    appliesToFutureAtFirst(month, settings.budgetApplyToFutureMonthsDefault, {
      budgeted: plannedAmount,
      nextBudgeted: nextPlannedAmount,
    }),
  );

  // Works from the latest state rather than the rendered one, so two changes in quick succession
  // both survive.
  const change = (accountId: string | null, changes: BucketEdit) =>
    setEdits((latest) => {
      const key = getGoalBudgetBucketKey(accountId);
      // Merges into the row's earlier edit: entering 80 and then ticking the box gives an amount
      // of 80 with applyToFuture true. Replacing the entry would lose the 80.
      return { ...latest, [key]: { ...latest[key], ...changes } };
    });

  // Also waits for the budget settings, because the boxes start from them. Settings that fail to
  // load don't block the screen.
  return { ...plan, isLoading: plan.isLoading || (!settings.data && !settings.error), buckets, change };
}

/** Plans what goes into a goal in a month, by the account that it comes from. */
export function EditGoalBudgetGrowthRates({ goalId, date, onUpdate }: Omit<EditGoalBudgetProps, 'initialAmount'>) {
  const { goBack } = useNavigation();
  const goalQuery = useQuery(GET_SAVINGS_GOAL, { variables: { id: goalId }, fetchPolicy: 'cache-first' });
  const goal = goalQuery.data?.savingsGoal;
  const draft = useGoalBudgetDraft(goalId, date);
  const { contributions, buckets, change } = draft;
  const total = sumBuckets(buckets);
  // A failed request takes over the screen just when there is nothing to show in its place: no
  // goal, or no contributions. With earlier data at hand the editor stays usable.
  const { screenError } = useScreenRetry({
    error: (!goal && goalQuery.error) || (contributions.length === 0 && draft.error),
    // Asks for both again, whichever of them failed.
    retryFn: () => Promise.all([goalQuery.refetch(), draft.refetch()]),
  });

  const submission = useSubmission<{ changed: GoalBudgetBucket[] }>();
  const [isSaving, save] = useLoading(async () => {
    // A ticked box is enough, even on an untouched row: its unchanged amount still has to reach
    // the later months. A row with neither a tick nor an entered amount is left out.
    const changed = buckets.filter(shouldSaveGoalBudgetBucket);
    // With nothing to send, the screen closes without a request and without calling onUpdate.
    if (changed.length === 0) return goBack();
    // Waits for all writes and collects their results, so one refused account doesn't hide what
    // happened to the others.
    const outcomes = await submission.run({ changed }, () =>
      Promise.allSettled(
        changed.map(({ accountId, amount, applyToFuture }) =>
          draft.setBudgetContribution({ month: date, accountId, amount, applyToFuture }),
        ),
      ),
    );
    const failures = outcomes.flatMap((outcome) => (outcome.status === 'rejected' ? [outcome.reason as unknown] : []));
    // Runs before the failures are considered, since some rows may have been saved although others
    // were not.
    await onUpdate?.();
    if (failures.length === 0) return goBack();
    const failed = pluralize('contribution', failures.length, { inclusive: true });
    // Hands over the first failure whose outcome is unknown, or undefined if there is none,
    // together with the text for the partial failure. The edits aren't cleared, so the entered
    // amounts are still there for another attempt.
    alertFailedWrite(failures.find(isOutcomeUnknown), {
      title: 'Some changes could not be saved',
      text: `${failed} failed to save. Please review and try again.`,
    });
  });

  return (
    <Screen screenError={screenError}>
      <CloseBar title={isoDateToMonthAndYear(toISODate(date))} />
      {draft.isLoading ? (
        <LoadingArea />
      ) : (
        <>
          <PageBody isHeld={isSaving}>
            <QelView className="items-center">
              <QelText size="3xl" weight="medium" className="tabular-nums">
                {formatCurrencyNoCents(total)}
              </QelText>
              <QelText size="sm" color="secondary">
                Total
              </QelText>
            </QelView>
            {goal ? (
              <SavingsGoalBudgetCard goal={goal} totalPlannedAmount={total} />
            ) : (
              <SavingsGoalBudgetCardSkeleton />
            )}
            {contributions.length === 0 && (
              <QelText size="sm" color="secondary" className="text-center">
                {SAVINGS_GOALS.MONTHLY_CONTRIBUTIONS.NO_CONTRIBUTIONS_FOR_MONTH}
              </QelText>
            )}
            {contributions.map((contribution, index) => (
              <ContributionRowCard
                key={getGoalBudgetBucketKey(contribution.accountId)}
                contribution={contribution}
                currentAmount={buckets[index]?.amount ?? 0}
                totalPlannedAmount={total}
                applyToFuture={buckets[index]?.applyToFuture}
                applyToFutureTitle={getApplyToFutureTitle(date)}
                onAmountChange={(accountId, amount) => change(accountId, { amount })}
                onApplyToFutureChange={(accountId, applyToFuture) => change(accountId, { applyToFuture })}
                onGrowthRateUpdated={() => void draft.refetch()}
              />
            ))}
          </PageBody>
          <PageFooter>
            <QelButton
              variant="primary"
              size="lg"
              isLoading={isSaving}
              disabled={isSaving}
              onPress={() => save().catch((error: unknown) => alertFailedWrite(error, TRY_LATER))}
            >
              Save
            </QelButton>
          </PageFooter>
        </>
      )}
    </Screen>
  );
}
