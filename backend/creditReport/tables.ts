import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { CreditScoreTrackingStatus, OnboardingStatus } from '../generated/resolvers.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** A member's access to their credit report. */
    creditReportLink: HouseholdRecord & {
      userId: string;
      status: OnboardingStatus;
      errorMessage: string | null;
      isBillSyncTrackingEnabled: boolean;
      creditScoreTrackingStatus: Generated<CreditScoreTrackingStatus>;
      /** The day of the latest report; null asks for one at the next occasion. */
      reportedOn: string | null;
      createdAt: string;
    };
    /** A member's credit score, one a month. */
    creditScore: HouseholdRecord & {
      linkId: string;
      reportedOn: string;
      score: number;
    };
    /** A card of a credit report. */
    liability: HouseholdRecord & {
      /** Null since its member left: the bills so far stay, and the next report that has the card takes it on. */
      linkId: string | null;
      /** The account whose figures the stand-in reports; null since it went with its connection. */
      cardId: string | null;
      /** By which that card is known again once its bank is linked anew. */
      formerCard: string | null;
      /** The account that the household linked to it, whose payments settle the statements. */
      accountId: string | null;
      createdAt: string;
    };
    liabilityStatement: HouseholdRecord & {
      liabilityId: string;
      closesOn: string;
      dueDate: string;
      /** What was owed when it closed; null until then. */
      reportedCents: number | null;
      /** What a member says that it comes to. */
      changedCents: number | null;
      /** What a member says of its payment, whatever was paid. */
      mark: 'paid' | 'unpaid' | null;
      markedAt: string | null;
    };
  }
}

export const migrations = {
  'links, liabilities and statements': `
    create table creditReportLink (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null unique references user (id) on delete cascade,
      status text not null,
      errorMessage text,
      isBillSyncTrackingEnabled boolean not null,
      creditScoreTrackingStatus text not null default 'disabled',
      reportedOn text,
      createdAt text not null
    );
    create index creditReportLinkByHousehold on creditReportLink (householdId);

    create table liability (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      linkId text not null references creditReportLink (id) on delete cascade,
      cardId text not null unique references account (id) on delete cascade,
      accountId text unique references account (id) on delete set null,
      createdAt text not null
    );
    create index liabilityByHousehold on liability (householdId);
    create index liabilityByLink on liability (linkId);

    create table liabilityStatement (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      liabilityId text not null references liability (id) on delete cascade,
      closesOn text not null,
      dueDate text not null,
      reportedCents integer,
      changedCents integer,
      mark text,
      markedAt text,
      unique (liabilityId, closesOn)
    );
    create index liabilityStatementByHousehold on liabilityStatement (householdId, dueDate);
  `,
  scores: `
    create table creditScore (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      linkId text not null references creditReportLink (id) on delete cascade,
      reportedOn text not null,
      score integer not null,
      unique (linkId, reportedOn)
    );
    create index creditScoreByHousehold on creditScore (householdId);
  `,
  'liabilities outlive their card': `
    create table newLiability (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      linkId text not null references creditReportLink (id) on delete cascade,
      cardId text unique references account (id) on delete set null,
      formerCard text,
      accountId text unique references account (id) on delete set null,
      createdAt text not null
    );
    insert into newLiability (id, householdId, linkId, cardId, accountId, createdAt)
      select id, householdId, linkId, cardId, accountId, createdAt from liability;
    drop table liability;
    alter table newLiability rename to liability;
    create index liabilityByHousehold on liability (householdId);
    create index liabilityByLink on liability (linkId);
  `,
  // What somebody has said of a bill before it was there ends with its amount. Earlier months stay as they were told.
  'open bills are the real ones': `
    update liabilityStatement set mark = null, markedAt = null
      where reportedCents is not null and date(markedAt) <= closesOn and dueDate >= date('now');
  `,
  'liabilities outlive their report': `
    create table newLiability (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      linkId text references creditReportLink (id) on delete cascade,
      cardId text unique references account (id) on delete set null,
      formerCard text,
      accountId text unique references account (id) on delete set null,
      createdAt text not null
    );
    insert into newLiability (id, householdId, linkId, cardId, formerCard, accountId, createdAt)
      select id, householdId, linkId, cardId, formerCard, accountId, createdAt from liability;
    drop table liability;
    alter table newLiability rename to liability;
    create index liabilityByHousehold on liability (householdId);
    create index liabilityByLink on liability (linkId);
  `,
};
