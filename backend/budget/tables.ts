import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

/** Whose budget a row belongs to: a category, a group that is budgeted as a whole or, with neither, the flexible bucket. */
export interface Owner {
  categoryId: string | null;
  categoryGroupId: string | null;
}

/** Where what is left of a month goes: nowhere, into the next one, or there out of sight, beside a common budget. */
export type Rest = 'ends' | 'goesOn' | 'beside';

declare module '../frame/tables.ts' {
  interface Tables {
    /** What each category had in a month that is over. What it carries on is worked out from that and its purchases. */
    pastBudget: {
      householdId: Generated<string>;
      categoryId: string;
      month: string;
      plannedCents: number;
      rest: Rest;
      /** What the next month begins with besides, such as a fund's starting balance. */
      nextCents: number;
    };
    /** What was spent in months that are over by what no longer counts, so that it stays paid. */
    formerSpending: {
      householdId: Generated<string>;
      categoryId: string;
      month: string;
      /** The account that may bring it back, or `business`; an empty text for what is gone for good. */
      source: string;
      cents: number;
    };
    /** Planned amounts. A month's own one goes before the latest of those that hold from their month onwards. */
    budgetAmount: Owner & {
      householdId: Generated<string>;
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
  // Until then, the plan of a month was lower by what had gone. What may come back is told apart from the rest.
  plansAsTyped: `
    create table member as
      select *, ifnull(iif(isFlexible and isFlexBudget, '', wholeId), categoryId) as payer from (
        select category.householdId, category.id as categoryId, type, type = 'expense' and 'flexible' = ifnull(
            iif(groupLevelBudgetingEnabled, categoryGroup.budgetVariability, category.budgetVariability), 'flexible'
          ) as isFlexible, iif(groupLevelBudgetingEnabled, groupId, null) as wholeId,
          preferences ->> 'budgetSystem' = 'fixed_and_flex' as isFlexBudget
          from category join categoryGroup on categoryGroup.id = groupId
            join household on household.id = category.householdId
          where type <> 'transfer' and not excludeFromBudget and not isDisabled
      );
    create table gone as
      select householdId, ifnull(categoryId, ifnull(categoryGroupId, '')) as owner, month, min(goneCents, cents) as cents
        from budgetAmount where goneCents > 0 and cents > 0;
    create table cleared as
      select "transaction".householdId, categoryId, substr(date, 1, 7) || '-01' as month, sum(cents) as cents,
          iif(deletedAt is null and not hideTransactionsFromReports, 'business ', '') || accountId as source
        from "transaction" join account on account.id = accountId join household on household.id = account.householdId
        where not hasSplits and not hideFromReports and not wasUnknown
          and date < substr(ifnull(deletedAt, datetime('now')), 1, 7) and (
            deletedAt is not null or hideTransactionsFromReports
              or (preferences ->> 'excludeBusinessFromBudget' and "transaction".businessEntityId is not null)
          )
        group by categoryId, month, source;
    insert into formerSpending
      select householdId, categoryId, month, source, sum(cents) from (
        select householdId, categoryId, month, '' as source, iif(type = 'expense', -1, 1) * cents as cents from (
          select gone.householdId, categoryId, type, month, cents from gone join member on categoryId = owner
          -- What a common budget lacks, the first of its categories lacks besides.
          union all select gone.householdId, min(categoryId), type, month, cents
            from gone join member on member.householdId = gone.householdId and payer = owner and categoryId <> owner
            group by gone.householdId, owner, month
          union all select gone.householdId, (
                select min(categoryId) from member where member.householdId = gone.householdId and payer = part.payer
              ), type, month, -cents
            from gone join member as part on categoryId = owner and payer <> owner
        )
        union all select householdId, categoryId, month, source, cents from cleared
        union all select householdId, categoryId, month, '', -cents from cleared
        union all select householdId, categoryId, substr(date, 1, 7) || '-01', '', cents
          from "transaction" where wasUnknown and not hasSplits and not hideFromReports
      ) group by categoryId, month, source having sum(cents) <> 0;
    drop table cleared;
    drop table gone;
    alter table budgetAmount drop column goneCents;
  `,
  // Until then, a common budget's amount was all that it had. Now it is what none of its parts has.
  restsOfPlans: `
    create table part as
      select distinct householdId, wholeId as whole, categoryId as part from member where wholeId is not null
      union all select distinct householdId, '', ifnull(wholeId, categoryId) from member where payer = '';
    create table amount as
      select *, ifnull(categoryId, ifnull(categoryGroupId, '')) as owner from budgetAmount;
    create index amountByOwner on amount (householdId, owner, month);
    create table step as
      select distinct part.householdId, whole, iif(isNext, date(month, '+1 month'), month) as month
        from part join amount on amount.householdId = part.householdId and owner in (whole, part)
          join (select 0 as isNext union all select 1);
    create view planned as
      select step.*, owner, ifnull(
          (select cents from amount where amount.householdId = step.householdId and amount.owner = each.owner
            and amount.month = step.month and not isOnwards),
          (select cents from amount where amount.householdId = step.householdId and amount.owner = each.owner
            and amount.month <= step.month and isOnwards order by amount.month desc limit 1)
        ) as cents
        from step join (
          select householdId, whole, whole as owner from part union select householdId, whole, part from part
        ) as each using (householdId, whole);
    create table rest as
      select householdId, whole, month, sum(iif(owner = whole, 1, -1) * ifnull(cents, 0)) as cents
        from planned group by householdId, whole, month;
    delete from budgetAmount where categoryId is null
      and (householdId, ifnull(categoryGroupId, '')) in (select householdId, whole from part);
    insert into budgetAmount (householdId, categoryGroupId, month, isOnwards, cents)
      select householdId, nullif(whole, ''), month, 1, cents from rest;
    drop view planned;
    drop table rest;
    drop table step;
    drop table amount;
    drop table part;
    drop table member;
  `,
};
