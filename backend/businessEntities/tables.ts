import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    businessEntity: HouseholdRecord & {
      name: string;
      description: string | null;
      notes: string | null;
      color: string | null;
      structure: string | null;
      logoId: string | null;
      createdAt: string;
      updatedAt: string;
    };
  }
}

export const migrations = {
  businesses: `
    create table businessEntity (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      description text,
      notes text,
      color text,
      structure text,
      logoId text references image (id) on delete set null,
      createdAt text not null,
      updatedAt text not null
    );
    create index businessEntityByHousehold on businessEntity (householdId);
  `,
};
