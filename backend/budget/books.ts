import { isEqual, sortBy, sumBy, uniq } from 'es-toolkit';
import { isWithinRollover } from '../../common/rules/rollovers.ts';
import type { Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { addMonths } from '../frame/months.ts';
import type { Rewriting } from '../frame/rewriting.ts';
import { handOver, type Share, type Successors } from './handover.ts';
import { readLedger, type Ledger } from './ledger.ts';
import { findAmount, ownerOfCategory, plannedInSteps, savePlans, type Step } from './plans.ts';
import { saveRollovers, type Rollover } from './rollovers.ts';
import type { Owner } from './tables.ts';
import { readUsual } from './usual.ts';

interface Options extends Rewriting {
  /** Given where categories may have another place in the budget afterwards. */
  successors?: Successors;
}

/** Lets a balance begin anew in a month of its rollover. */
const beginAnew = (periods: Rollover[], month: string, startingCents: number) =>
  periods.flatMap((period) => {
    if (!isWithinRollover(period, month)) return [period];
    if (period.startMonth === month) return [{ ...period, startingCents }];
    return [
      { ...period, endMonth: month },
      { ...period, id: newId(), startMonth: month, startingCents },
    ];
  });

interface Figures {
  /** The balance that a month is to begin with. Absent for whatever it comes to. */
  carriedInto: (month: string) => number | undefined;
  plannedIn: (month: string) => number;
  spentIn: (month: string) => number;
  /** Up to this month the books are closed, and no correction of an earlier one reaches it. */
  closedUntil: string | undefined;
}

/** Begins a rollover anew in each month whose balance would be another one than it was. */
function keepBalances(periods: Rollover[], months: string[], figures: Figures) {
  const { carriedInto, plannedIn, spentIn, closedUntil } = figures;
  let kept = periods;
  let left = 0;
  for (const month of months) {
    const period = kept.find((each) => isWithinRollover(each, month));
    if (!period) continue;
    const comingTo = period.startMonth === month ? period.startingCents : left;
    const carried = carriedInto(month) ?? comingTo;
    if (carried !== comingTo || month === closedUntil) kept = beginAnew(kept, month, carried);
    left = plannedIn(month) + carried - spentIn(month);
  }
  return kept;
}

/**
 * Lets the plan of a past month stand only for what is still known of its spending, or it would seem to be left over. What
 * comes back has its plan again. Before the first month to keep there is none.
 */
function followTransactions(before: Ledger, after: Ledger, firstKeptMonth: string, openSince = after.month) {
  const plans = new Map<string, Step[]>();
  for (const [key, { members }] of after.budgets) {
    const amounts = after.plans.get(key);
    if (!amounts) continue;
    const [spentBefore, spent] = [before.actualOf(members), after.actualOf(members)];
    const goneIn = (month: string) => (month < openSince ? spentBefore(month) - spent(month) : 0);
    const toStep = (month: string): Step => {
      const { cents, goneCents } = findAmount(amounts, month) ?? { cents: 0, goneCents: 0 };
      if (month < firstKeptMonth) return { month, cents: 0 };
      return { month, cents, goneCents: cents > 0 ? goneCents + goneIn(month) : 0 };
    };
    const months = uniq([...before.months, ...after.months, ...after.changesOf([key])]).sort();
    if (months.some((month) => month < firstKeptMonth || goneIn(month) !== 0)) plans.set(key, months.map(toStep));
  }
  return plans;
}

interface Settlement {
  before: Ledger;
  after: Ledger;
  shares: ReadonlyMap<string, Share[]>;
  sources: ReadonlySet<string>;
  /** Whether a budget still has the money that it had, besides what comes to it. */
  keepsOwn: (key: string) => boolean;
  /** The balance that a budget is to take over from the month before. Absent for whatever it comes to. */
  carriedInto: (key: string, into: string) => number | undefined;
  openSince: string | undefined;
  firstKeptMonth: string;
}

/** What each budget is to go on with, by the books of before a change and of after it. */
function settle(before: Ledger, after: Ledger, usualOf: (category: Category) => number, options: Options): Settlement {
  const { successors = new Map<string, string>(), openSince, isForgotten } = options;
  const { shares, sources } = handOver(before, after, successors, usualOf);
  const keepsOwn = (key: string) =>
    before.budgets.has(key) && !sources.has(key) && before.payers.has(key) === after.payers.has(key);

  function carriedInto(key: string, into: string) {
    const given = shares.get(key);
    if (openSince && into > openSince) return undefined;
    if (!given && !before.budgets.has(key)) return undefined;
    const own = !given || keepsOwn(key) ? before.carriedInto(key, into) : 0;
    return own + sumBy(given ?? [], (share) => share.carriedInto(into));
  }
  const firstKeptMonth = isForgotten ? after.firstMonth : '';
  return { before, after, shares, sources, keepsOwn, carriedInto, openSince, firstKeptMonth };
}

/** Adds the plans of the budgets to which money comes, and ends those of the ones whose money has gone. */
function sharePlans({ before, after, shares, sources, keepsOwn }: Settlement, plans: Map<string, Step[]>) {
  const { month } = after;
  for (const [key, given] of shares) {
    const toStep = (from: string) => {
      const own = keepsOwn(key) ? before.plannedIn(key, from) : 0;
      return { month: from, cents: own + sumBy(given, (share) => share.plannedIn(from)) };
    };
    const changes = [...before.changesOf([key]), ...given.flatMap((share) => share.months)];
    const months = [...changes, ...before.months, addMonths(month, 1)];
    const steps = uniq(months).sort().map(toStep);
    // A group or the flexible bucket that nothing comes to begins with the plan that it may still have from earlier.
    const isEmpty = steps.every(({ cents }) => cents === 0);
    if (!isEmpty || before.budgets.has(key) || after.categories.has(key)) plans.set(key, steps);
  }
  // A category keeps its plan as the measure of its share in a common budget, but doesn't take it out of there.
  const leaving = [...before.payerOf].flatMap(([id, payer]) => (id === payer || after.payerOf.has(id) ? [] : [id]));
  for (const key of [...sources, ...leaving]) {
    if (!after.budgets.has(key) && !after.payerOf.has(key)) plans.set(key, []);
  }
}

/**
 * What comes to a budget that doesn't roll over stays in the months that had it, and goes no further. It is no part of their
 * plans, or this month's income would seem to have to pay for it.
 */
function holdBalances({ before, after, shares, carriedInto }: Settlement, key: string, owner: Owner): Rollover[] {
  const periods = after.rollovers.get(key) ?? [];
  if (!shares.has(key)) return periods;
  const held = before.months.flatMap((month) => {
    const startingCents = carriedInto(key, month) ?? 0;
    if (startingCents === 0 || periods.some((period) => isWithinRollover(period, month))) return [];
    const span = { startMonth: month, endMonth: addMonths(month, 1) };
    const kind = { targetCents: null, frequency: 'monthly', type: 'monthly', isAutomatic: false };
    return [{ ...owner, ...span, ...kind, startingCents, id: newId(), householdId: '' }];
  });
  return sortBy([...periods, ...held], ['startMonth']);
}

/** The rollovers in which some month now begins with a balance of its own. */
function settleRollovers(settlement: Settlement, plans: ReadonlyMap<string, Step[]>) {
  const { before, after, carriedInto, openSince, firstKeptMonth } = settlement;
  return [...after.budgets].flatMap(([key, { owner, members }]) => {
    const periods = holdBalances(settlement, key, owner);
    if (periods.length === 0) return [];
    const steps = plans.get(key);
    const [spentBefore, spent] = [before.actualOf(members), after.actualOf(members)];
    const lastChanged = after.months.findLast((month) => month < after.month && spentBefore(month) !== spent(month));
    const kept = keepBalances(periods, after.months, {
      carriedInto: (into) => carriedInto(key, into),
      plannedIn: (during) => (steps ? plannedInSteps(steps, during) : after.plannedIn(key, during)),
      spentIn: spent,
      closedUntil: lastChanged && !openSince ? addMonths(lastChanged, 1) : undefined,
    }).filter(({ endMonth }) => !endMonth || endMonth > firstKeptMonth);
    const stored = after.rollovers.get(key) ?? [];
    return isEqual(kept, stored) ? [] : { before: stored, after: kept };
  });
}

/** Whether there was a budget by that day: before the first one, no balance and no plan depends on what was spent. */
async function hadBudget({ db }: Scope, day: string) {
  const plan = db.selectFrom('budgetAmount').select('month').where('month', '<=', day).limit(1);
  const rollover = db.selectFrom('budgetRollover').select('startMonth').where('startMonth', '<=', day).limit(1);
  return !!((await plan.executeTakeFirst()) ?? (await rollover.executeTakeFirst()));
}

/** The whole books before an arrival comes into sight and with it. Both are told from one reading, which takes long. */
async function readAroundArrival<T>(scope: Scope, show: () => Promise<T>, arrivalId: string) {
  const result = await show();
  const after = await readLedger(scope, { isWhole: true, arrivalId });
  const before = await readLedger(scope, { isWhole: true, actual: after.withoutArrival });
  return { before, result, after };
}

async function readAround<T>(scope: Scope, change: () => Promise<T>, isWhole: boolean) {
  const before = await readLedger(scope, { isWhole });
  const result = await change();
  return { before, result, after: await readLedger(scope, { isWhole }) };
}

/**
 * Closes the books around a change that at once clears away or moves what budgets have carried on: each goes on with the
 * balance that it had. Where another budget pays for a category afterwards, the money follows it, to the cent.
 */
export async function keepBooks<T>(scope: Scope, change: () => Promise<T>, options: Options = {}) {
  const { successors, openSince, isMove = !!successors, until, arrivalId } = options;
  if (until && !(await hadBudget(scope, until))) return change();
  // Read beforehand, since a category that goes hands on its transactions too.
  const usual = successors && (await readUsual(scope));
  const { before, result, after } = await (arrivalId
    ? readAroundArrival(scope, change, arrivalId)
    : readAround(scope, change, !isMove));
  const usualOf = (category: Category) => usual?.usualOf(category, [category]) ?? 0;
  const settlement = settle(before, after, usualOf, options);

  const plans = isMove
    ? new Map<string, Step[]>()
    : followTransactions(before, after, settlement.firstKeptMonth, openSince);
  sharePlans(settlement, plans);
  await savePlans(
    scope,
    [...plans].map(([key, steps]) => {
      const { owner } = after.budgets.get(key) ?? before.budgets.get(key) ?? { owner: ownerOfCategory(key) };
      return { owner, steps };
    }),
  );
  await saveRollovers(scope, settleRollovers(settlement, plans));
  return result;
}

/** The same for a change of categories or of the system, after which other budgets may pay for what there is. */
export const keepMoney = <T>(scope: Scope, change: () => Promise<T>, successors: Successors = new Map()) =>
  keepBooks(scope, change, { successors });
