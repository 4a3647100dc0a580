import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    holding: HouseholdRecord & {
      accountId: string;
      securityId: string;
      /** The security's type, unless the household has chosen another. */
      type: string;
      quantity: number;
      /** What the whole position cost. */
      costBasisCents: number | null;
      isManual: boolean;
    };
  }
}

export const migrations = {
  holdings: `
    create table holding (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      securityId text not null,
      type text not null,
      quantity real not null,
      costBasisCents integer,
      isManual boolean not null
    );
    create index holdingByAccount on holding (householdId, accountId);
  `,
};
