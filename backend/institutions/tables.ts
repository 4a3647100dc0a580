import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

/** The parts of a connection that a provider tells by themselves, and "all" of it. */
export type ConnectionPart = 'all' | 'transactions' | 'investments' | 'debts';

/** What can't be read of a connection, with the provider's code for it. */
export type Trouble = Partial<Record<ConnectionPart, { since: string; code: string }>> & {
  /** The day on which its member's consent ends. */
  consentEndsOn?: string;
  /** Whether its institution hasn't been reached for days. */
  isSilent?: boolean;
};

declare module '../frame/tables.ts' {
  interface Tables {
    /** A member's connection to an institution through a data provider. */
    credential: HouseholdRecord & {
      institutionId: string;
      dataProvider: string;
      userId: string | null;
      updateRequired: Generated<boolean>;
      /** Since when no refresh touches its accounts. */
      syncDisabledAt: string | null;
      syncDisabledReason: string | null;
      disconnectedFromDataProviderAt: string | null;
      trouble: ColumnType<Trouble | null, string | null | undefined, string | null>;
      createdAt: string;
    };
    /** What Plaid has told of a real institution. It is the same for every household. */
    plaidInstitution: {
      /** Plaid's own id. */
      id: string;
      name: string;
      url: string | null;
      /** "#rrggbb". */
      color: string | null;
      /** A PNG picture as base64. */
      logo: string | null;
      /** What Plaid can bring from there, by its own names. */
      products: ColumnType<string[], string, string>;
      /** By which Plaid's pages bring it to the top. */
      routingNumber: string | null;
    };
  }
}

export const migrations = {
  credentials: `
    create table credential (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      institutionId text not null,
      dataProvider text not null,
      userId text references user (id) on delete set null,
      updateRequired boolean not null default 0,
      createdAt text not null
    );
    create index credentialByHousehold on credential (householdId);
  `,
  disabledCredentials: `
    alter table credential add column syncDisabledAt text;
    alter table credential add column syncDisabledReason text;
    alter table credential add column disconnectedFromDataProviderAt text;
  `,
  troubledCredentials: `alter table credential add column trouble json_text;`,
  plaidInstitutions: `
    create table plaidInstitution (
      id text primary key,
      name text not null,
      url text,
      color text,
      logo text,
      products json_text not null,
      routingNumber text
    );
  `,
  // These were ended by their institution, and nobody was told why.
  reasonsOfEndings: `
    update credential set syncDisabledAt = disconnectedFromDataProviderAt, syncDisabledReason = 'data_provider'
    where disconnectedFromDataProviderAt is not null and syncDisabledAt is null;
  `,
};
