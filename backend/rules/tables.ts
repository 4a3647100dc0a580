import type { ColumnType } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { Definition } from './definition.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    rule: HouseholdRecord & {
      /** Rules act in this order, which is the order of making. */
      position: number;
      definition: ColumnType<Definition, string, string>;
    };
    /** What a rule changed at one time. Those of the last 30 days before the latest are kept. */
    ruleApplication: HouseholdRecord & { ruleId: string; appliedAt: string; count: number };
  }
}

export const migrations = {
  rules: `
    create table rule (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      position integer not null,
      definition json_text not null
    );
    create index ruleByPosition on rule (householdId, position);

    create table ruleApplication (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      ruleId text not null references rule (id) on delete cascade,
      appliedAt text not null,
      count integer not null
    );
    create index ruleApplicationByRule on ruleApplication (ruleId, appliedAt);
  `,
};
