/*
 * Declares the columns of categoryGroup and category for typed queries, and holds the SQL that
 * creates them. The declarations merge into the shared Tables interface, so queries elsewhere know
 * these columns too. The compiler does not compare them with the SQL text, so a new column has to
 * be added in both places. The steps build on one another: the tables, then the renumbering of
 * places, then the link to a successor.
 */
import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { BudgetVariability, CategoryGroupType } from '../generated/resolvers.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    categoryGroup: HouseholdRecord & {
      name: string;
      type: CategoryGroupType;
      /** The place among the groups of its type, from 1. */
      order: number;
      color: string | null;
      /**
       * Stands for all the group's categories while groupLevelBudgetingEnabled is true; their own
       * values are then passed over.
       */
      budgetVariability: BudgetVariability | null;
      /**
       * Generated, as the database fills in 0: an insert may leave it out.
       */
      groupLevelBudgetingEnabled: Generated<boolean>;
      createdAt: string;
      updatedAt: string;
    };
    category: HouseholdRecord & {
      groupId: string;
      name: string;
      icon: string;
      /** The place within its group, from 0, disabled ones included. */
      order: number;
      /** The lasting key of a default category, whatever the household calls it. */
      systemCategory: string | null;
      budgetVariability: BudgetVariability | null;
      excludeFromBudget: Generated<boolean>;
      isDisabled: Generated<boolean>;
      /** The one that took its place when it was disabled. */
      successorId: string | null;
      createdAt: string;
      updatedAt: string;
    };
  }
}

/**
 * The renumbering closes gaps and parts equal places by id: 2, 2, 5 becomes 1, 2, 3 among groups
 * of one type, but 0, 1, 2 among categories of one group. The unique index admits a systemCategory
 * once per household, yet any number of nulls, since SQLite holds nulls to be distinct.
 */
export const migrations = {
  categories: `
    create table categoryGroup (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      type text not null,
      "order" integer not null,
      color text,
      budgetVariability text,
      groupLevelBudgetingEnabled boolean not null default 0,
      createdAt text not null,
      updatedAt text not null
    );
    create index categoryGroupByHousehold on categoryGroup (householdId);

    create table category (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      groupId text not null references categoryGroup (id),
      name text not null,
      icon text not null,
      "order" integer not null,
      systemCategory text,
      budgetVariability text,
      excludeFromBudget boolean not null default 0,
      isDisabled boolean not null default 0,
      createdAt text not null,
      updatedAt text not null
    );
    create unique index categoryByKey on category (householdId, systemCategory);
  `,
  'places without gaps': `
    update categoryGroup set "order" = place
      from (
        select id, row_number() over (partition by householdId, type order by "order", id) as place from categoryGroup
      ) as placed
      where placed.id = categoryGroup.id;
    update category set "order" = place - 1
      from (select id, row_number() over (partition by groupId order by "order", id) as place from category) as placed
      where placed.id = category.id;
  `,
  successors: `
    alter table category add column successorId text references category (id) on delete set null;
    create index categoryBySuccessor on category (successorId);
  `,
};
