import type { Scope } from '../frame/context.ts';
import { defineLoader } from '../frame/loaders.ts';
import type { Row } from '../frame/tables.ts';
import type { BudgetRolloverFrequency } from '../generated/resolvers.ts';
import { keyOf } from './plans.ts';

export type Rollover = Row<'budgetRollover'>;

/** How often an expense can fall due, in the order offered. */
export const FREQUENCIES: Record<BudgetRolloverFrequency, string> = {
  monthly: 'Monthly',
  variable: 'Variable',
  every_2_months: 'Every 2 months',
  every_3_months: 'Every 3 months',
  every_6_months: 'Every 6 months',
  every_12_months: 'Every 12 months',
};

/** Every month since a period's start is worked out whenever the budget is shown. */
export const MAX_YEARS = 20;

/** Every rollover period, by its owner and in the order of time. */
export const readRollovers = async ({ db }: Scope) =>
  Map.groupBy(await db.selectFrom('budgetRollover').selectAll().orderBy('startMonth').execute(), keyOf);

/** The period that an owner's money rolls over in now, by the owner's key. */
export const loadOpenRollover = defineLoader(async ({ db }) => {
  const open = await db.selectFrom('budgetRollover').selectAll().where('endMonth', 'is', null).execute();
  return new Map(open.map((rollover) => [keyOf(rollover), rollover]));
});
