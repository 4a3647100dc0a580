import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    account: HouseholdRecord & {
      name: string;
      type: string;
      subtype: string;
      isAsset: boolean;
      isManual: boolean;
      credentialId: string | null;
      /** Who brings the figures of an account without a connection, such as "zillow"; null where nobody does. */
      dataProvider: string | null;
      /** What that provider knows the account by. */
      dataProviderAccountId: string | null;
      mask: string | null;
      logoId: string | null;
      ownerUserId: string | null;
      businessEntityId: string | null;
      order: number;
      /** How an investment account gets its balance; null for every other type. */
      trackingMethod: 'balances' | 'holdings' | null;
      includeInNetWorth: Generated<boolean>;
      hideFromList: Generated<boolean>;
      hideInBudget: Generated<boolean>;
      hideTransactionsFromReports: Generated<boolean>;
      excludeFromDebtPaydown: Generated<boolean>;
      invertSyncedBalance: Generated<boolean>;
      useAvailableBalance: Generated<boolean>;
      /** The part of a synced balance that the institution doesn't count as available. */
      heldCents: Generated<number>;
      limitCents: number | null;
      providerLimitCents: number | null;
      minimumPaymentCents: number | null;
      plannedPaymentCents: number | null;
      apr: number | null;
      interestRate: number | null;
      /** What it is expected to gain in a year, in percent. */
      growthRate: number | null;
      /** Whether its money can be set aside for savings goals. */
      includeInGoalContributions: Generated<boolean>;
      /** Since when its institution tells nothing of it any more, though the connection works. */
      dataProviderDeactivatedAt: string | null;
      /** Whether a member has said that it is open all the same. */
      isStillOpen: Generated<boolean>;
      /** The first day on which the account is closed. */
      closedOn: string | null;
      deletedAt: string | null;
      balanceUpdatedAt: string;
      createdAt: string;
      /** The first day on which the household has it, 1970 for always; null if that is the first day of its balances. */
      heldSince: string | null;
      /** Whether a member has said so. Otherwise `backend/beginnings` finds it out, but for what began with its history. */
      isHeldSinceChosen: Generated<boolean>;
      /** When a loan was taken out, if its bank says so. */
      originatedOn: string | null;
      /** The first day of its balances, where a member deleted the earlier ones. */
      balancesKeptFrom: string | null;
    };
    /**
     * The balance of each day, worked out from what was told and from the transactions. Read and written whole, so that ten
     * years of net worth take one row for each account.
     */
    balanceHistory: {
      householdId: Generated<string>;
      accountId: string;
      firstDay: string;
      lastDay: string;
      dailyCents: ColumnType<number[], string, string>;
    };
    /** Balances that a member, a connection or a file gave for an account at one time. A connection's are kept in one row. */
    toldBalance: {
      /** See `GivenBalances`. */
      number: Generated<number>;
      householdId: Generated<string>;
      accountId: string;
      /** See `GivenBalances`. */
      source: string;
      firstDay: string;
      /** Null for the days of which nothing was said. */
      dailyCents: ColumnType<(number | null)[], string, string>;
    };
    /**
     * What still moves an account's balances although its transactions have gone, or come to something else now, while the money
     * hasn't: old history that was cleared away, and what people delete or correct in a linked account.
     */
    keptMove: Pick<Tables['transaction'], 'accountId' | 'toldBefore' | 'cents'> & {
      number: Generated<number>;
      householdId: Generated<string>;
      transactionId: string;
      /** The file that had brought it, or an empty text. Both are taken back together. */
      arrivalId: string;
      inBalanceFrom: string;
      /** The same for all old history that was cleared away at one time; null for what was corrected. */
      goneWith: string | null;
      /**
       * Where a transaction has come in the place of what had gone: the `arrivalId` of that. What both move counts once, so this
       * takes off as much as the new one adds.
       */
      inPlaceOf: string | null;
    };
  }
}

export const migrations = {
  accounts: `
    create table account (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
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
      heldCents integer not null default 0,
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
      householdId text not null references household (id) on delete cascade,
      firstDay text not null,
      lastDay text not null,
      dailyCents json_text not null
    );
    create index balanceHistoryByHousehold on balanceHistory (householdId);
  `,
  milestones: `
    create table milestone (
      id text not null,
      householdId text not null references household (id) on delete cascade,
      eventData json_text not null,
      createdAt text not null,
      primary key (householdId, id)
    );
  `,
  goals: `
    alter table account add column growthRate real;
    alter table account add column includeInGoalContributions boolean not null default 0;
  `,
  providers: `
    alter table account add column dataProvider text;
    alter table account add column dataProviderAccountId text;
  `,
  // They are notifications now, which a household finds again by its history.
  milestonesAreNews: `drop table milestone;`,
  // A bank brings balances of before the account was added, so one whose history begins later has lost some. A day is
  // allowed for the household's own time zone.
  'whole balances': `
    alter table account add column heldSince text;
    alter table account add column balancesKeptFrom text;
    update account set balancesKeptFrom = (select firstDay from balanceHistory where accountId = account.id)
    where not isManual
      and (select firstDay from balanceHistory where accountId = account.id) > date(substr(createdAt, 1, 10), '+1 day');
  `,
  accountsNoLongerTold: `alter table account add column dataProviderDeactivatedAt text;`,
  accountsStillOpen: `alter table account add column isStillOpen boolean not null default 0;`,
  toldBalances: `
    create table toldBalance (
      number integer primary key autoincrement,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      source text not null,
      firstDay text not null,
      dailyCents json_text not null
    );
    create index toldBalanceByHousehold on toldBalance (householdId);
    create index toldBalanceByAccount on toldBalance (accountId);
  `,
  keptMoves: `
    create table keptMove (
      number integer primary key autoincrement,
      householdId text not null references household (id) on delete cascade,
      transactionId text not null,
      accountId text not null references account (id) on delete cascade,
      arrivalId text not null,
      inBalanceFrom text not null,
      toldBefore integer,
      cents integer not null,
      goneWith text,
      inPlaceOf text
    );
    create index keptMoveByHousehold on keptMove (householdId, transactionId);
    create index keptMoveByAccount on keptMove (accountId);
  `,
  beginnings: `
    alter table account add column isHeldSinceChosen boolean not null default 0;
    alter table account add column originatedOn text;
    update account set isHeldSinceChosen = 1 where heldSince > '1970-01-01';
  `,
};
