import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    merchant: HouseholdRecord & {
      name: string;
      nameKey: string;
      createdAt: string;
      logoId: string | null;
      /** Set for one that nothing shows any more, but that transactions of a deleted account still name. */
      deletedAt: string | null;
    };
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
  merchantSettings: `
    alter table merchant add column logoId text references image (id) on delete set null;
    alter table merchant add column deletedAt text;
    create index merchantByLogo on merchant (logoId) where logoId is not null;
  `,
};
