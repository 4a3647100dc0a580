import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

/** Whose budget a row belongs to: a category, a group that is budgeted as a whole or, with neither, the flexible bucket. */
export interface Owner {
  categoryId: string | null;
  categoryGroupId: string | null;
}

declare module '../frame/tables.ts' {
  interface Tables {
    /** What each category had in a month that is over. What it carries on is worked out from that and its purchases. */
    pastBudget: {
      householdId: Generated<string>;
      categoryId: string;
      month: string;
      plannedCents: number;
      /** Whether what is left goes on into the next month. */
      goesOn: boolean;
      /** Whether the category's fund lies beside a common budget then, out of sight. */
      isBeside: boolean;
      /** What the next month begins with besides, such as a fund's starting balance. */
      nextCents: number;
    };
    /** Transactions of earlier months that count, or don't, otherwise than when the last month ended. What was paid stays paid. */
    formerPayment: { householdId: Generated<string>; transactionId: string; wasPaid: boolean };
    /** The same for those that are gone for good, as a sum. */
    formerSpending: {
      householdId: Generated<string>;
      categoryId: string;
      month: string;
      /** An empty text, or the two accounts that have both paid this, as long as only one of them counts. */
      source: string;
      cents: number;
    };
    /** Planned amounts. A month's own one goes before the latest of those that hold from their month onwards. */
    budgetAmount: Owner & {
      householdId: Generated<string>;
      /** The key of a common budget that has ended, and gets this back if it begins again; an empty text for one's own. */
      lender: Generated<string>;
      /** The month's first day. */
      month: string;
      isOnwards: boolean;
      cents: number;
    };
    /** The months through which an owner's remaining money is carried on. Those of one owner never overlap. */
    budgetRollover: HouseholdRecord &
      Owner & {
        startMonth: string;
        /** The first month that is no longer part of it; null while it is open. */
        endMonth: string | null;
        startingCents: number;
        targetCents: number | null;
        frequency: string;
        type: string;
        /** Whether it began by itself, with the flexible budget, and nobody has changed it since. */
        isAutomatic: Generated<boolean>;
      };
  }
}

export const migrations = {
  budget: `
    create table budgetAmount (
      householdId text not null references household (id) on delete cascade,
      categoryId text references category (id) on delete cascade,
      categoryGroupId text references categoryGroup (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null
    );
    create unique index budgetAmountByOwner
      on budgetAmount (householdId, ifnull(categoryId, ''), ifnull(categoryGroupId, ''), month, isOnwards);
    create index budgetAmountByCategory on budgetAmount (categoryId);
    create index budgetAmountByGroup on budgetAmount (categoryGroupId);

    create table budgetRollover (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      categoryId text references category (id) on delete cascade,
      categoryGroupId text references categoryGroup (id) on delete cascade,
      startMonth text not null,
      endMonth text,
      startingCents integer not null,
      targetCents integer,
      frequency text not null,
      type text not null
    );
    create index budgetRolloverByHousehold on budgetRollover (householdId);
    create index budgetRolloverByCategory on budgetRollover (categoryId);
    create index budgetRolloverByGroup on budgetRollover (categoryGroupId);
  `,
  numberedAmounts: `
    create table keyed (
      number integer primary key autoincrement,
      householdId text not null references household (id) on delete cascade,
      categoryId text references category (id) on delete cascade,
      categoryGroupId text references categoryGroup (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null
    );
    insert into keyed (householdId, categoryId, categoryGroupId, month, isOnwards, cents) select householdId, categoryId, categoryGroupId, month, isOnwards, cents from budgetAmount;
    drop table budgetAmount;
    alter table keyed rename to budgetAmount;
    create unique index budgetAmountByOwner
      on budgetAmount (householdId, ifnull(categoryId, ''), ifnull(categoryGroupId, ''), month, isOnwards);
    create index budgetAmountByCategory on budgetAmount (categoryId);
    create index budgetAmountByGroup on budgetAmount (categoryGroupId);
  `,
  goneAmounts: 'alter table budgetAmount add column goneCents integer not null default 0;',
  // For who planned rare expenses before such plans began to roll over by themselves.
  nonMonthly: `
    insert into job (id, householdId, name, data, dueAt)
      select 'nonMonthly ' || id, id, 'budget.keepNonMonthly', 'null', createdAt from household where id is not null;
  `,
  // Nobody noted who began the earlier ones, so they count as somebody's choice.
  automaticRollovers: 'alter table budgetRollover add column isAutomatic boolean not null default 0;',
  pastBudgets: `
    create table pastBudget (
      householdId text not null references household (id) on delete cascade,
      categoryId text not null references category (id) on delete cascade,
      month text not null,
      plannedCents integer not null,
      rest text not null,
      nextCents integer not null,
      primary key (categoryId, month)
    ) without rowid;
    create index pastBudgetByMonth on pastBudget (householdId, month);
    create table formerSpending (
      householdId text not null references household (id) on delete cascade,
      categoryId text not null references category (id) on delete cascade,
      month text not null,
      source text not null,
      cents integer not null,
      primary key (categoryId, month, source)
    ) without rowid;
    create index formerSpendingByHousehold on formerSpending (householdId);
  `,
  // `comingOver.ts` does the rest of the update. What may come back was paid already.
  formerPlans: `
    alter table budgetAmount add column lender text not null default '';
    update budgetAmount set lender = 'former';
    drop index budgetAmountByOwner;
    create unique index budgetAmountByOwner
      on budgetAmount (householdId, ifnull(categoryId, ''), ifnull(categoryGroupId, ''), lender, month, isOnwards);
    insert into budgetAmount (householdId, categoryId, categoryGroupId, month, isOnwards, cents, lender)
      select householdId, categoryId, categoryGroupId, month, isOnwards, min(goneCents, cents), 'gone'
        from budgetAmount where goneCents > 0 and cents > 0;
    alter table budgetAmount drop column goneCents;
    update "transaction" set wasUnknown = 1 from account, household
      where account.id = accountId and household.id = account.householdId and date < substr(datetime('now'), 1, 7) and (
        deletedAt is not null or hideTransactionsFromReports
          or (preferences ->> 'excludeBusinessFromBudget' and "transaction".businessEntityId is not null)
      );
  `,
  // Until then there were sums alone, by account. What they had beside its transactions stays as it is.
  formerPayments: `
    create table formerPayment (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      wasPaid boolean not null
    ) without rowid;
    create index formerPaymentByHousehold on formerPayment (householdId);
    insert into formerPayment (transactionId, householdId, wasPaid)
      select distinct t.id, t.householdId, 1 from formerSpending as f
        join "transaction" as t on t.categoryId = f.categoryId and substr(t.date, 1, 7) || '-01' = f.month
          and (f.source = t.accountId
            or f.source = 'business ' || t.accountId and (t.businessEntityId is not null or t.wasBusiness))
        where not t.hasSplits and not t.hideFromReports and not t.wasUnknown;
    insert into formerSpending (householdId, categoryId, month, source, cents)
      select householdId, categoryId, month, '', sum(cents) from (
        select householdId, categoryId, month, cents from formerSpending where source <> '' and source not like 'both %'
        union all
        select t.householdId, t.categoryId, substr(t.date, 1, 7) || '-01', -t.cents
          from formerPayment join "transaction" as t on t.id = transactionId
      ) where true group by householdId, categoryId, month having sum(cents) <> 0
      on conflict do update set cents = formerSpending.cents + excluded.cents;
    delete from formerSpending where source <> '' and source not like 'both %';
  `,
  // Where a rest went, and where it lay, was one word before.
  fundsBeside: `
    alter table pastBudget add column goesOn boolean not null default 0;
    alter table pastBudget add column isBeside boolean not null default 0;
    update pastBudget set goesOn = rest <> 'ends', isBeside = rest = 'beside';
    alter table pastBudget drop column rest;
  `,
  lateHistories: `
    insert into job (id, householdId, name, data, dueAt)
      select 'lateHistories ' || id, id, 'budget.payForLate', 'null', createdAt from household where id is not null;
  `,
};
