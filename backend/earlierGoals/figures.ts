import { sum } from 'es-toolkit';
import { loadAccount } from '../accounts/accounts.ts';
import { readBalanceCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { loadAllocationsOfGoal, readCents, type Allocation } from './allocations.ts';
import { readContributedCents } from './contributions.ts';
import { isPayingDown, type EarlierGoal } from './earlierGoals.ts';
import { loadPlans, plannedOnwards } from './plans.ts';

const LONGEST_ESTIMATE_MONTHS = 12 * 100;

export async function readCurrentCents(scope: Scope, goal: EarlierGoal) {
  if (goal.archivedAt) return goal.archivedCents ?? 0;
  const allocations = await loadAllocationsOfGoal(scope, goal.id);
  // A debt without accounts isn't paid: nobody has said yet where it is owed.
  if (isPayingDown(goal) && allocations.length === 0) return goal.startingCents ?? 0;
  const shares = await Promise.all(allocations.map((allocation) => readCents(scope, allocation)));
  return sum(shares);
}

/** From 0 to 100: the saved share of the target, or the paid share of what was owed. */
export async function readCompletion(scope: Scope, goal: EarlierGoal) {
  const current = await readCurrentCents(scope, goal);
  const whole = isPayingDown(goal) ? -(goal.startingCents ?? 0) : (goal.targetCents ?? 0);
  const done = isPayingDown(goal) ? current - (goal.startingCents ?? 0) : current;
  return whole > 0 ? Math.min(100, Math.max(0, (100 * done) / whole)) : 0;
}

/** How many months the planned amount still takes; null where that leads nowhere. */
export async function countMonthsLeft(scope: Scope, goal: EarlierGoal) {
  const current = await readCurrentCents(scope, goal);
  const left = isPayingDown(goal) ? -current : (goal.targetCents ?? 0) - current;
  const planned = plannedOnwards(await loadPlans(scope, goal.id), startOfMonth(scope.today())) ?? 0;
  if (goal.archivedAt || planned <= 0 || (!isPayingDown(goal) && !goal.targetCents)) return null;
  const months = Math.max(0, Math.ceil(left / planned));
  return months <= LONGEST_ESTIMATE_MONTHS ? months : null;
}

export async function estimateCompletion(scope: Scope, goal: EarlierGoal) {
  const months = await countMonthsLeft(scope, goal);
  return months === null ? null : addMonths(startOfMonth(scope.today()), months);
}

async function readMonthStartCents(scope: Scope, allocation: Allocation) {
  const { accountId, cents, monthStartCents, changedMonth } = allocation;
  const month = startOfMonth(scope.today());
  if (changedMonth === month) return monthStartCents;
  // A share that nobody has changed since holds this month's contributions already.
  if (cents !== null) return cents - (await readContributedCents(scope, allocation));
  const account = await loadAccount(scope, accountId);
  return account ? readBalanceCents(scope, account, shiftDay(month, { days: -1 })) : 0;
}

export async function readMonthChange(scope: Scope, allocation: Allocation) {
  const [before, now] = [await readMonthStartCents(scope, allocation), await readCents(scope, allocation)];
  return { cents: now - before, percent: before === 0 ? null : (100 * (now - before)) / Math.abs(before) };
}
