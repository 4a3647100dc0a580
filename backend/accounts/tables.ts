import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** A member's connection to an institution through a data provider. */
    credential: HouseholdRecord & {
      institutionId: string;
      dataProvider: string;
      userId: string | null;
      updateRequired: Generated<boolean>;
      createdAt: string;
    };
    account: HouseholdRecord & {
      name: string;
      type: string;
      subtype: string;
      isAsset: boolean;
      isManual: boolean;
      credentialId: string | null;
      mask: string | null;
      logoId: string | null;
      ownerUserId: string | null;
      businessEntityId: string | null;
      order: number;
      /** How a manual investment account gets its balance. */
      trackingMethod: 'balances' | 'holdings' | null;
      includeInNetWorth: Generated<boolean>;
      hideFromList: Generated<boolean>;
      hideInBudget: Generated<boolean>;
      hideTransactionsFromReports: Generated<boolean>;
      excludeFromDebtPaydown: Generated<boolean>;
      invertSyncedBalance: Generated<boolean>;
      useAvailableBalance: Generated<boolean>;
      limitCents: number | null;
      providerLimitCents: number | null;
      minimumPaymentCents: number | null;
      plannedPaymentCents: number | null;
      apr: number | null;
      interestRate: number | null;
      /** The first day on which the account is closed. */
      closedOn: string | null;
      deletedAt: string | null;
      balanceUpdatedAt: string;
      createdAt: string;
    };
    /** Read and written whole, so that ten years of net worth take one row for each account. */
    balanceHistory: {
      householdId: Generated<string>;
      accountId: string;
      firstDay: string;
      dailyCents: ColumnType<number[], string, string>;
    };
    refresh: HouseholdRecord & { isForAll: boolean; createdAt: string };
    accountRefresh: HouseholdRecord & {
      refreshId: string;
      accountId: string;
      startsAt: string;
      endsAt: string;
      /** Null until the provider has answered. */
      outcome: 'completed' | 'errored' | null;
      newTransactionCount: Generated<number>;
    };
    milestone: HouseholdRecord & { kind: string; accountId: string | null; cents: number; createdAt: string };
  }
}

const HOUSEHOLD = 'householdId text not null references household (id) on delete cascade';

export const migrations = {
  accounts: `
    create table credential (
      id text primary key,
      ${HOUSEHOLD},
      institutionId text not null,
      dataProvider text not null,
      userId text references user (id) on delete set null,
      updateRequired boolean not null default 0,
      createdAt text not null
    );
    create index credentialByHousehold on credential (householdId);

    create table account (
      id text primary key,
      ${HOUSEHOLD},
      name text not null,
      type text not null,
      subtype text not null,
      isAsset boolean not null,
      isManual boolean not null,
      credentialId text references credential (id) on delete set null,
      mask text,
      logoId text references image (id) on delete set null,
      ownerUserId text references user (id) on delete set null,
      businessEntityId text references businessEntity (id) on delete set null,
      "order" integer not null,
      trackingMethod text,
      includeInNetWorth boolean not null default 1,
      hideFromList boolean not null default 0,
      hideInBudget boolean not null default 0,
      hideTransactionsFromReports boolean not null default 0,
      excludeFromDebtPaydown boolean not null default 0,
      invertSyncedBalance boolean not null default 0,
      useAvailableBalance boolean not null default 0,
      limitCents integer,
      providerLimitCents integer,
      minimumPaymentCents integer,
      plannedPaymentCents integer,
      apr real,
      interestRate real,
      closedOn text,
      deletedAt text,
      balanceUpdatedAt text not null,
      createdAt text not null
    );
    create index accountByHousehold on account (householdId);

    create table balanceHistory (
      accountId text primary key references account (id) on delete cascade,
      ${HOUSEHOLD},
      firstDay text not null,
      dailyCents json_text not null
    );
    create index balanceHistoryByHousehold on balanceHistory (householdId);
  `,
  refreshes: `
    create table refresh (
      id text primary key,
      ${HOUSEHOLD},
      isForAll boolean not null,
      createdAt text not null
    );
    create index refreshByHousehold on refresh (householdId, createdAt);

    create table accountRefresh (
      id text primary key,
      ${HOUSEHOLD},
      refreshId text not null references refresh (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      startsAt text not null,
      endsAt text not null,
      outcome text,
      newTransactionCount integer not null default 0
    );
    create index accountRefreshByOutcome on accountRefresh (householdId, outcome);
  `,
  milestones: `
    create table milestone (
      id text primary key,
      ${HOUSEHOLD},
      kind text not null,
      accountId text references account (id) on delete cascade,
      cents integer not null,
      createdAt text not null
    );
    create index milestoneByHousehold on milestone (householdId);
  `,
};
