import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    merchant: HouseholdRecord & { name: string; nameKey: string; createdAt: string };
  }
}

export const migrations = {
  merchants: `
    create table merchant (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      nameKey text not null,
      createdAt text not null
    );
    create unique index merchantByName on merchant (householdId, nameKey);
  `,
};
