import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { found } from '../frame/refusal.ts';
import type { QueryGoalRecommendedMonthlyContributionsArgs } from '../generated/resolvers.ts';
import { loadFigures } from './figures.ts';
import { neededMonthlyCents } from './forecast.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import type { Bucket } from './plans.ts';

const DOLLAR = 100;

/** Shares an amount in whole dollars. Who comes first gets what is left over. */
function share(cents: number, count: number, position: number) {
  const dollars = Math.ceil(cents / DOLLAR);
  return DOLLAR * (Math.floor(dollars / count) + (position < dollars % count ? 1 : 0));
}

/**
 * What to plan for each bucket so that the goal is reached in time. The accounts share it; without any, or where the
 * caller has set all of theirs, the general bucket takes it. A bucket's own amount never changes what is advised for it.
 */
export async function recommendContributions(
  scope: Scope,
  { savingsGoalId, recommendationType, overrides }: QueryGoalRecommendedMonthlyContributionsArgs,
) {
  const figures = found(await loadFigures(scope, savingsGoalId), 'goal');
  const { targetCents, targetDate, createdAt } = figures.goal;
  if (!targetCents || !targetDate || figures.progress >= 1) return [];

  const today = scope.today();
  const month = startOfMonth(today);
  const hasContributed =
    recommendationType === 'existing_goal' && figures.currentBudget.some(({ contributed }) => contributed > 0);
  // Who begins a goal late in a month has mostly put that month's money aside already.
  const isBegunLate = scope.dayOf(createdAt) > shiftDay(month, { days: 14 }) && startOfMonth(targetDate) > month;
  const firstMonth = hasContributed || isBegunLate ? addMonths(month, 1) : month;
  const target = { targetCents, targetDate };
  const needed = neededMonthlyCents(await figures.readBuckets(), target, { today, firstMonth });
  if (needed === undefined) return [];

  const chosen = new Map<Bucket, number>(
    overrides.map(({ accountId, amount }) => [accountId ?? null, toCents(amount, 'amount')]),
  );
  const buckets = figures.currentBudget.map(({ accountId }) => accountId);
  return buckets.map((bucket) => {
    const others = [...chosen].filter(([accountId]) => accountId !== bucket);
    const left = Math.max(
      0,
      others.reduce((rest, [, cents]) => rest - cents, needed),
    );
    const free = buckets.filter((accountId) => accountId === bucket || !chosen.has(accountId));
    const sharing = free.some((accountId) => accountId) ? free.filter((accountId) => accountId) : free;
    const position = sharing.indexOf(bucket);
    return {
      accountId: bucket,
      recommendedMonthlyAmount: fromCents(position < 0 ? 0 : share(left, sharing.length, position)),
    };
  });
}
