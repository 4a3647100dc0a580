import { uniq } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { planPast } from './correcting.ts';
import { FLEXIBLE_BUCKET, keyOf, ownerOfCategory, ownerOfGroup, selectOwn } from './plans.ts';
import { readSetup, type CommonBudget, type Setup } from './setup.ts';
import { shareOut } from './shares.ts';
import type { Owner } from './tables.ts';
import { readUsual } from './usual.ts';

const LAST_MONTH = '9999-12-01';

/** An owner's own amounts from a month on, or for that month alone. */
interface Change {
  owner: Owner;
  ownIn: (month: string) => number;
}

/** How the household budgeted before somebody changed that, and does by now. */
interface Reorganisation {
  before: Setup;
  after: Setup;
}

function ownerOf({ groups }: Setup, key: string): Owner {
  if (key === keyOf(FLEXIBLE_BUCKET)) return FLEXIBLE_BUCKET;
  return groups.some(({ id }) => id === key) ? ownerOfGroup(key) : ownerOfCategory(key);
}

/** The months from this one on in which any of these plans becomes another. */
const listSteps = ({ plans }: Setup, keys: string[], start: string) =>
  uniq([start, ...keys.flatMap((key) => (plans.get(key) ?? []).flatMap(({ month }) => [month, addMonths(month, 1)]))])
    .filter((month) => month >= start)
    .sort();

/** Writes plans anew from the first of these months on. */
async function saveSteps({ db }: Scope, months: string[], changes: Change[], isOnwards = true) {
  const [start = LAST_MONTH] = months;
  for (const { owner, ownIn } of changes) {
    const [isCategory, isGroup] = selectOwn(owner);
    await db
      .deleteFrom('budgetAmount')
      .where(...isCategory)
      .where(...isGroup)
      .where((eb) => (isOnwards ? eb('month', '>=', start) : eb.and({ month: start, isOnwards: false })))
      .execute();
    const steps = months.map((month) => ({ ...owner, month, isOnwards, cents: ownIn(month) }));
    await insertMany(
      db,
      'budgetAmount',
      steps.filter(({ cents }, index) => index === 0 || cents !== steps[index - 1]?.cents),
    );
  }
}

/**
 * Plans a month, or with `toFuture` every month from it on, whatever those had. Of a common budget, that changes the rest which
 * belongs to none of its parts, and so does what is planned for one of them.
 */
export async function plan(
  scope: Scope,
  owner: Owner,
  month: string,
  cents: number,
  { toFuture = false }: { toFuture?: boolean } = {},
) {
  await planPast(scope, owner, cents, month, toFuture ? LAST_MONTH : month);
  const setup = await readSetup(scope);
  const key = keyOf(owner);
  const whole = setup.wholeOf.get(key);
  const own = { owner, ownIn: (each: string) => cents - setup.plannedIn(key, each) + setup.ownIn(key, each) };
  const rest = whole && {
    owner: ownerOf(setup, whole),
    ownIn: (each: string) => setup.ownIn(whole, each) - cents + setup.plannedIn(key, each),
  };
  const parts = setup.common.find((budget) => budget.key === key)?.parts ?? [];
  const months = toFuture ? listSteps(setup, [key, ...parts, ...(whole ? [whole] : [])], month) : [month];
  await saveSteps(scope, months, rest ? [own, rest] : [own], toFuture);
}

/** Adds to the plans of some categories and groups, from this month on, what others had. */
async function addToPlans(
  scope: Scope,
  { before, after }: Reorganisation,
  givers: string[],
  takers: string[],
  moreIn: (month: string) => number[],
) {
  const start = startOfMonth(scope.today());
  const months = uniq([...listSteps(before, givers, start), ...listSteps(after, takers, start)]).sort();
  const changes = takers.map((key, index) => ({
    owner: ownerOf(after, key),
    ownIn: (month: string) => after.ownIn(key, month) + (moreIn(month)[index] ?? 0),
  }));
  await saveSteps(scope, months, changes);
}

/** What is planned for nobody any more, from this month on. */
const endPlan = (scope: Scope, owner: Owner) =>
  saveSteps(scope, [startOfMonth(scope.today())], [{ owner, ownIn: () => 0 }]);

/**
 * Shares what a common budget had besides its parts' own plans, since it has ended: by what they usually take, among those
 * without a plan, or if all have one, in proportion.
 */
async function shareRest(scope: Scope, change: Reorganisation, { key: ended, parts }: CommonBudget) {
  const { before, after } = change;
  const month = startOfMonth(scope.today());
  const { usualOf, categories } = await readUsual(scope);
  const takers = [...after.categories, ...after.groups].flatMap((item) => {
    if (!parts.includes(item.id)) return [];
    const members = categories.filter(({ id, groupId }) => id === item.id || groupId === item.id);
    const planned = before.plannedIn(item.id, month);
    return [{ id: item.id, planned, usual: planned === 0 ? usualOf(item, members) : 0 }];
  });
  const isForOthers = takers.some(({ usual }) => usual > 0);
  await addToPlans(
    scope,
    change,
    [ended],
    takers.map(({ id }) => id),
    (each) => {
      const rest = before.ownIn(ended, each);
      return shareOut(
        rest,
        takers.map(({ planned, usual }) => (isForOthers && rest > 0 ? usual : planned)),
      );
    },
  );
}

/**
 * Runs a change after which other budgets may pay for what there is. A plan belongs to its category and goes along by itself.
 * Only what a common budget had besides is to be shared when that ends.
 */
export async function keepPlans<T>(scope: Scope, change: () => Promise<T>) {
  const before = await readSetup(scope);
  const result = await change();
  const after = await readSetup(scope);
  const isIn = ({ common }: Setup, { key }: CommonBudget) => common.some((budget) => budget.key === key);
  for (const budget of before.common) {
    if (isIn(after, budget)) continue;
    await shareRest(scope, { before, after }, budget);
    if (budget.owner === FLEXIBLE_BUCKET || after.groups.some(({ id }) => id === budget.key)) {
      await endPlan(scope, budget.owner);
    }
  }
  for (const budget of after.common) {
    // Unless nothing else is planned for them, an earlier release may have left it an amount that holds no more.
    const isPlanned = budget.parts.some((part) => after.plannedIn(part, startOfMonth(scope.today())) !== 0);
    if (isPlanned && !isIn(before, budget)) await endPlan(scope, budget.owner);
  }
  return result;
}

/** Hands on the plan of a category that has given way to another. */
export async function handOnPlan(scope: Scope, before: Setup, categoryId: string, successorId: string) {
  const after = await readSetup(scope);
  await addToPlans(scope, { before, after }, [categoryId], [successorId], (month) => [before.ownIn(categoryId, month)]);
  if (after.categories.some(({ id }) => id === categoryId)) await endPlan(scope, ownerOfCategory(categoryId));
}
