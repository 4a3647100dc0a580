import type { ColumnType, Generated } from 'kysely';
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
    /** A real security that a household holds, as its institutions tell of it. */
    heldSecurity: {
      householdId: Generated<string>;
      id: string;
      ticker: string;
      name: string;
      type: string;
      /** The price in cents on each day on which an institution told it, the earliest first. */
      prices: ColumnType<[day: number, cents: number][], string, string>;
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
  heldSecurities: `
    create table heldSecurity (
      householdId text not null references household (id) on delete cascade,
      id text not null,
      ticker text not null,
      name text not null,
      type text not null,
      prices json_text not null,
      primary key (householdId, id)
    );
  `,
};
