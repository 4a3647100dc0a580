import { uniq } from 'es-toolkit';
import type { Insertable, Kysely } from 'kysely';
import { insertMany } from './insertMany.ts';
import { addMonths } from './months.ts';
import type { Db, Tables } from './tables.ts';

/** A month's own amount goes before the latest of those that hold from their month onwards. */
export interface PlannedAmount {
  /** The month's first day. */
  month: string;
  isOnwards: boolean;
  cents: number;
}

/** What amounts, in the order of their months, plan for a month. */
export const plannedIn = (amounts: readonly PlannedAmount[], month: string) =>
  (
    amounts.find((amount) => amount.month === month && !amount.isOnwards) ??
    amounts.findLast((amount) => amount.month <= month && amount.isOnwards)
  )?.cents ?? 0;

/** The months from this one on in which any of these plans becomes another. */
export const listSteps = (plans: readonly (readonly PlannedAmount[])[], start: string) =>
  uniq([start, ...plans.flat().flatMap(({ month }) => [month, addMonths(month, 1)])])
    .filter((month) => month >= start)
    .sort();

/** The tables of such amounts. Their other columns say whose an amount is. */
type PlanTable = { [Table in keyof Tables]: Tables[Table] extends PlannedAmount ? Table : never }[keyof Tables];

type Owner<Table extends PlanTable> = Required<Omit<Insertable<Tables[Table]>, keyof PlannedAmount | 'householdId'>>;

/** Plans anew, whatever there was: from the first of these months on, each up to the next, or for that month alone. */
export async function savePlan<Table extends PlanTable>(
  db: Db,
  table: Table,
  owner: Owner<Table>,
  months: string[],
  centsIn: (month: string) => number,
  isOnwards = true,
) {
  const [start] = months;
  if (!start) return;
  let outdated = (db as unknown as Kysely<Record<string, PlannedAmount & Record<string, unknown>>>)
    .deleteFrom(table as string)
    .where((eb) => (isOnwards ? eb('month', '>=', start) : eb.and({ month: start, isOnwards })));
  for (const [column, id] of Object.entries(owner)) outdated = outdated.where(column, 'is', id);
  await outdated.execute();
  const steps = months.map((month) => ({ ...owner, month, isOnwards, cents: centsIn(month) }));
  await insertMany(
    db,
    table,
    steps.filter(({ cents }, index) => cents !== steps[index - 1]?.cents) as unknown as Insertable<Tables[Table]>[],
  );
}
