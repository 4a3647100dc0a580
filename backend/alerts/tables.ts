import type { ColumnType, Generated } from 'kysely';

declare module '../frame/tables.ts' {
  interface Tables {
    /** The net worth at which a household was last looked for milestones. */
    netWorthMark: {
      householdId: Generated<string>;
      /** In cents, by account. */
      balances: ColumnType<Record<string, number>, string, string>;
      highestCents: number;
    };
  }
}

export const migrations = {
  marks: `
    create table netWorthMark (
      householdId text primary key references household (id) on delete cascade,
      balances json_text not null,
      highestCents integer not null
    );
  `,
  // Whoever was here before finds what lately happened in the centre, and hears only of what is new from then on.
  recall: `
    insert into job (id, householdId, name, data, dueAt)
      select 'recall ' || id, id, 'alerts.recall', 'null', createdAt from household where id is not null;
  `,
  // Nobody was told of connections that had come to their end.
  needsOfConnections: `
    insert into job (id, householdId, name, data, dueAt)
      select 'needs ' || householdId, householdId, 'alerts.recallNeeds', 'null', min(createdAt)
      from credential group by householdId;
  `,
};
