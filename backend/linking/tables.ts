import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import type { Product } from '../institutions/institutions.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** One visit to a provider's page, to connect an institution or to repair a connection. */
    connectSession: HouseholdRecord & {
      userId: string;
      dataProvider: DataProviderLegacy;
      /** Opens the page. */
      tokenHash: string;
      /** The connection to repair; null for a new one. */
      credentialId: string | null;
      /** Null until somebody has chosen one. */
      institutionId: string | null;
      /** The accounts that the person ticked; null until they went through with it. */
      products: ColumnType<Product[] | null, string | null, string | null>;
      /** What the app exchanges for the accounts, where the provider hands over such a token. */
      publicTokenHash: string | null;
      finishedAt: string | null;
      exchangedAt: string | null;
      /** What the exchange made. */
      linkedCredentialId: string | null;
      createdAt: string;
      expiresAt: string;
    };
    /** An account as a login has it. Several may have the same one, and one may have it twice, as a card that was replaced. */
    accountLogin: {
      householdId: Generated<string>;
      credentialId: string;
      /** The provider's own id. */
      externalId: string;
      accountId: string;
      /** Whether the account is kept up to date from here. */
      isRead: Generated<boolean>;
      /** Whether it is settled that this is the account. Nothing is taken in before. */
      isSure: Generated<boolean>;
      /** Whether the institution still lists it for this login. */
      isTold: Generated<boolean>;
      /** The deleted account that was the same, and has its login back once it is restored. */
      formerAccountId: string | null;
    };
    /** An authorisation code of the Coinbase stand-in. It belongs to no household before its verifier comes with it. */
    coinbaseGrant: {
      codeHash: string;
      clientId: string;
      redirectUri: string;
      codeChallenge: string;
      expiresAt: string;
    };
  }
}

export const migrations = {
  connectSessions: `
    create table connectSession (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      dataProvider text not null,
      tokenHash text not null unique,
      credentialId text references credential (id) on delete cascade,
      institutionId text,
      products json_text,
      publicTokenHash text unique,
      finishedAt text,
      exchangedAt text,
      linkedCredentialId text references credential (id) on delete set null,
      createdAt text not null,
      expiresAt text not null
    );
    create index connectSessionByHousehold on connectSession (householdId);
    create index connectSessionByUser on connectSession (userId);
    create index connectSessionByCredential on connectSession (credentialId);
    create index connectSessionByLinkedCredential on connectSession (linkedCredentialId);

    create table coinbaseGrant (
      codeHash text primary key,
      clientId text not null,
      redirectUri text not null,
      codeChallenge text not null,
      expiresAt text not null
    );
  `,

  accountLogins: `
    create table accountLogin (
      householdId text not null references household (id) on delete cascade,
      credentialId text not null references credential (id) on delete cascade,
      externalId text not null,
      accountId text not null references account (id) on delete cascade,
      isRead boolean not null default 0,
      isSure boolean not null default 1,
      isTold boolean not null default 1,
      primary key (credentialId, externalId)
    ) without rowid;
    create index accountLoginByHousehold on accountLogin (householdId);
    create index accountLoginByAccount on accountLogin (accountId);
  `,
  formerAccounts: `
    alter table accountLogin add column formerAccountId text references account (id) on delete set null;
    create index accountLoginByFormerAccount on accountLogin (formerAccountId);
  `,
};
