import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** A goal of the kind that came before savings goals. */
    earlierGoal: HouseholdRecord & {
      name: string;
      /** One of the objectives in `goalOptions.ts`, which also decides whether it saves up or pays down. */
      objective: string;
      /** 1 comes first. */
      priority: number;
      targetCents: number | null;
      /** For one that pays down: what was owed when it began, so never above zero. */
      startingCents: number | null;
      plannedPretaxCents: number | null;
      imageStorageProvider: string | null;
      imageStorageProviderId: string | null;
      completedAt: string | null;
      archivedAt: string | null;
      /** What it had when it was archived, which freed its accounts. */
      archivedCents: number | null;
      /** The savings goal that the update made of it. */
      newGoalId: string | null;
      createdAt: string;
    };
    /** An account, or a part of one, that counts for an earlier goal. */
    earlierGoalAllocation: HouseholdRecord & {
      goalId: string;
      accountId: string;
      /** Null where the whole balance counts. */
      cents: number | null;
      /** What it was when the month of its last change began. */
      monthStartCents: Generated<number>;
      changedMonth: string;
    };
    /** Planned contributions. A month's own one goes before the latest of those that hold from their month onwards. */
    earlierGoalPlan: {
      householdId: Generated<string>;
      goalId: string;
      month: string;
      isOnwards: boolean;
      cents: number;
    };
    /** A household that began with earlier goals, and how far it has come with the update to savings goals. */
    goalsUpdate: {
      householdId: Generated<string>;
      status: 'pending' | 'in_progress' | 'completed' | 'failed' | null;
      errorMessage: string | null;
      /** When it went over to savings goals for good. */
      completedAt: string | null;
    };
  }
}

export const migrations = {
  earlierGoals: `
    create table earlierGoal (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      objective text not null,
      priority integer not null,
      targetCents integer,
      startingCents integer,
      plannedPretaxCents integer,
      imageStorageProvider text,
      imageStorageProviderId text,
      completedAt text,
      archivedAt text,
      archivedCents integer,
      newGoalId text references savingsGoal (id) on delete set null,
      createdAt text not null
    );
    create index earlierGoalByHousehold on earlierGoal (householdId);
    create index earlierGoalByNewGoal on earlierGoal (newGoalId) where newGoalId is not null;

    create table earlierGoalAllocation (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references earlierGoal (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      cents integer,
      monthStartCents integer not null default 0,
      changedMonth text not null,
      unique (goalId, accountId)
    );
    create index earlierGoalAllocationByAccount on earlierGoalAllocation (accountId);

    create table earlierGoalPlan (
      householdId text not null references household (id) on delete cascade,
      goalId text not null references earlierGoal (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null,
      primary key (goalId, month, isOnwards)
    ) without rowid;

    create table goalsUpdate (
      householdId text primary key references household (id) on delete cascade,
      status text,
      errorMessage text,
      completedAt text
    ) without rowid;

    alter table "transaction" add column earlierGoalId text references earlierGoal (id) on delete set null;
    create index transactionByEarlierGoal on "transaction" (earlierGoalId) where earlierGoalId is not null;
  `,
};
