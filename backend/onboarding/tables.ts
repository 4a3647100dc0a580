/*
 * Adds the table of chosen goals to the database's types and creates it; `goalId` has no foreign
 * key, since the goals are a constant in `survey.ts`.
 */
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    chosenFinancialGoal: HouseholdRecord & { userId: string; goalId: string; otherText: string | null };
  }
}

export const migrations = {
  survey: `
    create table chosenFinancialGoal (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      goalId text not null,
      otherText text,
      unique (userId, goalId)
    );
  `,
};
