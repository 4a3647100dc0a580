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
      linkId: string;
      /** The account whose figures the stand-in reports. */
      cardId: string;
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
};
