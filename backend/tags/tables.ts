import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** `order` counts from 0 without gaps. */
    tag: HouseholdRecord & { name: string; color: string; order: number };
    transactionTag: { householdId: Generated<string>; transactionId: string; tagId: string };
  }
}

export const migrations = {
  tags: `
    create table tag (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      color text not null,
      "order" integer not null
    );
    create index tagByHousehold on tag (householdId);

    create table transactionTag (
      transactionId text not null references "transaction" (id) on delete cascade,
      tagId text not null references tag (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      primary key (transactionId, tagId)
    ) without rowid;
    create index transactionTagByTag on transactionTag (tagId, householdId);
  `,
};
