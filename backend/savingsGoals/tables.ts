import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { GoalEventType } from '../generated/resolvers.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    savingsGoal: HouseholdRecord & {
      name: string;
      /** One of the objectives in `earlierGoals/goalOptions.ts`. */
      type: string;
      /** 1 comes first. */
      priority: number;
      isSinkingFund: Generated<boolean>;
      targetCents: number | null;
      /** The last day of a month. */
      targetDate: string | null;
      imageStorageProvider: string | null;
      /** As `toStoredPicture` gives it. */
      imageStorageProviderId: string | null;
      archivedAt: string | null;
      createdAt: string;
    };
    /** The ledger: every figure of a goal, and of what an account holds for goals, is a sum of these. */
    savingsGoalEvent: HouseholdRecord & {
      goalId: string;
      /** Where the goal's money lies, whichever account a purchase was paid from. Null once that is gone for good. */
      accountId: string | null;
      /** Null also once the household has deleted its old transactions. */
      transactionId: string | null;
      type: GoalEventType;
      date: string;
      /** Positive for what the goal gains. */
      cents: number;
      includeInBudget: boolean;
      notes: string | null;
      /** What an account brought along when it began to hold the goal's money. */
      isInitial: Generated<boolean>;
      /** Spending that was paid from another account, to which this one owes it until a transfer covers that. */
      isExternal: Generated<boolean>;
      /** Its transaction has been split: the parts' events count, and this one waits for the split to be undone. */
      isSplit: Generated<boolean>;
      /** What the goal lost with its account, and has back once that is restored, reopened or owned again. */
      isWriteOff: Generated<boolean>;
      createdAt: string;
    };
    /** What a rule has chosen for transactions that are still out of sight. */
    savingsGoalArrival: { householdId: Generated<string>; transactionId: string; goalId: string };
    /** An account whose whole balance, with what it gains and loses, belongs to one goal. */
    savingsGoalLink: {
      householdId: Generated<string>;
      accountId: string;
      goalId: string;
      startDay: string;
      /** The last day on which its goal was taken up again: what the account gained until then is of that day. */
      resumedOn: string | null;
      /** The last day of which old transactions were cleared away, so that these no longer say what people put into the account. */
      clearedUntil: string | null;
      includeRebalancesInBudget: boolean;
    };
    /** Planned contributions. A month's own one goes before the latest of those that hold from their month onwards. */
    savingsGoalPlan: {
      householdId: Generated<string>;
      goalId: string;
      /** Null for what may come from anywhere. */
      accountId: string | null;
      /** The month's first day. */
      month: string;
      isOnwards: boolean;
      cents: number;
    };
    /** A transfer out of an account that covers goal spending paid from others. */
    savingsGoalCover: HouseholdRecord & { accountId: string; transactionId: string | null; createdAt: string };
    savingsGoalCoveredEvent: { householdId: Generated<string>; coverId: string; eventId: string; cents: number };
  }
}

export const migrations = {
  savingsGoals: `
    create table savingsGoal (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      type text not null,
      priority integer not null,
      isSinkingFund boolean not null default 0,
      targetCents integer,
      targetDate text,
      imageStorageProvider text,
      imageStorageProviderId text,
      archivedAt text,
      createdAt text not null
    );
    create index savingsGoalByHousehold on savingsGoal (householdId);

    create table savingsGoalEvent (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      transactionId text unique references "transaction" (id) on delete set null,
      type text not null,
      date text not null,
      cents integer not null,
      includeInBudget boolean not null,
      notes text,
      isInitial boolean not null default 0,
      isExternal boolean not null default 0,
      isSplit boolean not null default 0,
      createdAt text not null
    );
    create index savingsGoalEventByGoal
      on savingsGoalEvent (goalId, householdId, isSplit, accountId, type, includeInBudget, date, cents);
    create index savingsGoalEventByAccount on savingsGoalEvent (accountId, householdId, isSplit, goalId, cents);
    create index savingsGoalEventToCover on savingsGoalEvent (accountId, householdId) where isExternal = 1;

    create table savingsGoalLink (
      accountId text primary key references account (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      startDay text not null,
      includeRebalancesInBudget boolean not null
    );
    create index savingsGoalLinkByGoal on savingsGoalLink (goalId);

    create table savingsGoalPlan (
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      accountId text references account (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null
    );
    create unique index savingsGoalPlanByBucket on savingsGoalPlan (goalId, ifnull(accountId, ''), month, isOnwards);
    create index savingsGoalPlanByAccount on savingsGoalPlan (accountId);

    create table savingsGoalCover (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      transactionId text unique references "transaction" (id) on delete set null,
      createdAt text not null
    );
    create index savingsGoalCoverByAccount on savingsGoalCover (accountId);

    create table savingsGoalCoveredEvent (
      coverId text not null references savingsGoalCover (id) on delete cascade,
      eventId text not null references savingsGoalEvent (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      cents integer not null,
      primary key (coverId, eventId)
    ) without rowid;
    create index savingsGoalCoveredEventByEvent on savingsGoalCoveredEvent (eventId);
  `,
  numberedPlans: `
    create table keyed (
      number integer primary key autoincrement,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      accountId text references account (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null
    );
    insert into keyed (householdId, goalId, accountId, month, isOnwards, cents) select householdId, goalId, accountId, month, isOnwards, cents from savingsGoalPlan;
    drop table savingsGoalPlan;
    alter table keyed rename to savingsGoalPlan;
    create unique index savingsGoalPlanByBucket on savingsGoalPlan (goalId, ifnull(accountId, ''), month, isOnwards);
    create index savingsGoalPlanByAccount on savingsGoalPlan (accountId);
  `,
  arrivals: `
    create table savingsGoalArrival (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade
    );
    create index savingsGoalArrivalByGoal on savingsGoalArrival (goalId);
    create index savingsGoalArrivalByHousehold on savingsGoalArrival (householdId);
  `,
  eventsOutliveAccounts: `
    create table lasting (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      goalId text not null references savingsGoal (id) on delete cascade,
      accountId text references account (id) on delete set null,
      transactionId text unique references "transaction" (id) on delete set null,
      type text not null,
      date text not null,
      cents integer not null,
      includeInBudget boolean not null,
      notes text,
      isInitial boolean not null default 0,
      isExternal boolean not null default 0,
      isSplit boolean not null default 0,
      createdAt text not null
    );
    insert into lasting select * from savingsGoalEvent;
    drop table savingsGoalEvent;
    alter table lasting rename to savingsGoalEvent;
    create index savingsGoalEventByGoal
      on savingsGoalEvent (goalId, householdId, isSplit, accountId, type, includeInBudget, date, cents);
    create index savingsGoalEventByAccount on savingsGoalEvent (accountId, householdId, isSplit, goalId, cents);
    create index savingsGoalEventToCover on savingsGoalEvent (accountId, householdId) where isExternal = 1;
  `,
  writeOffs: `
    alter table savingsGoalEvent add column isWriteOff boolean not null default 0;
    update savingsGoalEvent set isWriteOff = 1
    where transactionId is null and type in ('withdrawal', 'transaction_adjustment')
      and createdAt >= (select deletedAt from account where account.id = accountId);
  `,
  resumedLinks: 'alter table savingsGoalLink add column resumedOn text',
  clearedHistories: 'alter table savingsGoalLink add column clearedUntil text',
};
