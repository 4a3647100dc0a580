import { sumBy } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import type { Row } from '../frame/tables.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { MAX_YEARS } from './rollovers.ts';
import type { Budget, MonthlyRow, Setup } from './setup.ts';
import { readSpending } from './spending.ts';

export type PastMonth = Omit<Row<'pastBudget'>, 'householdId'>;

const NOTHING: MonthlyRow = { plannedCents: 0, goesOn: false, isBeside: false, nextCents: 0 };

export const NEVER = '0001-01-01';

/** The last month that is written down: who changes a plan or a fund up to there changes what is written. */
export async function readLastWritten({ db }: Scope) {
  const { month } = await db
    .selectFrom('pastBudget')
    .select(({ fn }) => fn.max<string | null>('month').as('month'))
    .executeTakeFirstOrThrow();
  return month ?? NEVER;
}

/** The first month that isn't written down. It reads as planned, and so do those after it. */
export async function readOpenMonth(scope: Scope, { plans, rollovers }: Setup) {
  const lastWritten = await readLastWritten(scope);
  if (lastWritten !== NEVER) return addMonths(lastWritten, 1);
  const thisMonth = startOfMonth(scope.today());
  const firsts = [
    ...[...plans.values()].map(([amount]) => amount?.month ?? thisMonth),
    ...[...rollovers.values()].map(([period]) => addMonths(period?.startMonth ?? thisMonth, -1)),
  ];
  const earliest = shiftDay(thisMonth, { years: -MAX_YEARS });
  return [thisMonth, ...firsts].map((month) => (month < earliest ? earliest : month)).sort()[0] ?? thisMonth;
}

/** Gives what each budget has in the months of a span, and what earlier ones have carried into it. */
async function readRows(scope: Scope, setup: Setup, first: string) {
  const openMonth = await readOpenMonth(scope, setup);
  const written = await scope.db
    .selectFrom('pastBudget')
    .select(['categoryId', 'month', 'plannedCents', 'goesOn', 'isBeside', 'nextCents'])
    .where(({ or, eb }) =>
      or([eb('month', '>=', addMonths(first, -1)), eb('goesOn', '=', true), eb('nextCents', '!=', 0)]),
    )
    .execute();
  const rows = new Map<string, MonthlyRow>(written.map((row) => [`${row.categoryId} ${row.month}`, row]));
  const rowOf = (id: string, month: string) =>
    month < openMonth ? (rows.get(`${id} ${month}`) ?? NOTHING) : setup.rowOf(id, month);
  return { openMonth, rowOf };
}

/** Steps through the months of one budget. Each begins with what the one before has left for it. */
function stepThrough(
  months: string[],
  rowIn: (month: string) => MonthlyRow,
  paidIn: (month: string) => number,
  begin: number,
) {
  let [carriedCents, hasComeOn] = [begin, false];
  return months.map((month) => {
    const row = rowIn(month);
    const step = {
      ...row,
      month,
      carriedCents,
      leftCents: row.plannedCents + carriedCents - paidIn(month),
      isFund: carriedCents !== 0 || hasComeOn || row.goesOn || row.isBeside,
    };
    [carriedCents, hasComeOn] = [row.nextCents + (row.goesOn ? step.leftCents : 0), row.goesOn];
    return step;
  });
}

export type Step = ReturnType<typeof stepThrough>[number];

/**
 * Works out what each budget had, has spent and carries on in the months of a span, by what is written of those that are over and
 * what is planned for the others. `only` leaves out all categories but these.
 */
export async function followMonths(
  scope: Scope,
  setup: Setup,
  { first, last, only }: { first: string; last: string; only?: string[] },
) {
  const { openMonth, rowOf } = await readRows(scope, setup, first);
  const categories = setup.categories.filter(({ id }) => only?.includes(id) ?? true);
  // Of the months before, only what is carried on matters.
  const known = first < openMonth ? first : openMonth;
  const begins = new Map(
    categories.map(({ id }) => {
      let begin = known;
      while (rowOf(id, addMonths(begin, -1)).goesOn) begin = addMonths(begin, -1);
      return [id, begin];
    }),
  );
  const carrying = [...begins].flatMap(([id, begin]) => (begin < known ? id : []));
  const [start = known] = [...begins.values()].sort();
  const spending = await readSpending(scope, [
    ...(start < known ? [{ startDate: start, endDate: endOfMonth(addMonths(known, -1)), categories: carrying }] : []),
    { startDate: known, endDate: endOfMonth(last), categories: only },
  ]);
  const months = listPeriods('month', start, last);
  const steps = new Map(
    categories.map((category) => {
      const { id } = category;
      const begin = begins.get(id) ?? known;
      const own = stepThrough(
        months.filter((month) => month >= begin),
        (month) => rowOf(id, month),
        (month) => spending.paidIn([category], month),
        rowOf(id, addMonths(begin, -1)).nextCents,
      );
      return [id, own];
    }),
  );

  /** Months that are over are the sum of what the categories had. From there on, they go on together. */
  function followTogether({ key, members }: Budget) {
    const stepsIn = (month: string) =>
      members.flatMap(({ id }) => steps.get(id)?.find((step) => step.month === month) ?? []);
    // What funds have beside a common budget is no part of it, unless it is one of them itself.
    const isPart = ({ month, isBeside }: Step) => !isBeside || !!setup.periodIn(key, month);
    const carriedInto = (month: string) => sumBy(stepsIn(month).filter(isPart), (step) => step.carriedCents);
    const paidIn = (month: string) => spending.paidIn(members, month);
    const past = months.filter((month) => month >= known && month < openMonth);
    const open = listPeriods('month', openMonth, last);
    const sumUp = (month: string): MonthlyRow => ({
      plannedCents: sumBy(stepsIn(month), (step) => step.plannedCents),
      goesOn: false,
      isBeside: stepsIn(month).some((step) => step.isBeside && isPart(step)),
      nextCents: 0,
    });
    return [
      ...past.flatMap((month) => stepThrough([month], sumUp, paidIn, carriedInto(month))),
      ...stepThrough(open, (month) => setup.rowOf(key, month), paidIn, carriedInto(openMonth)),
    ];
  }
  return {
    ...spending,
    /** The first month that isn't over. */
    openMonth,
    rowOf,
    /** What a budget shows as planned. A part of the flexible one shows its own plan, and nothing of what they share. */
    shownOf: (key: string, { month, plannedCents }: Step) =>
      setup.isAlone(key, month) ? plannedCents : setup.plannedIn(key, month),
    /** A budget's months. Those of a category may begin before the span. */
    stepsOf(key: string) {
      const budget = setup.common.find((each) => each.key === key);
      return budget ? followTogether(budget) : (steps.get(key) ?? []);
    },
  };
}
