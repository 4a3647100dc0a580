import type { ColumnType } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { InsightStatusEnum, RunStatusEnum, RunTriggerEnum } from '../generated/resolvers.ts';
import type { Content, Opportunity } from './opportunity.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** One look through what the household pays regularly. */
    insightRun: HouseholdRecord & {
      status: RunStatusEnum;
      trigger: RunTriggerEnum;
      createdAt: string;
      startedAt: string | null;
      completedAt: string | null;
      errorMessage: string | null;
      /** How many regular payments there were to look through. Null until that is known, and in runs of long ago. */
      expenseCount: number | null;
    };
    /** A way to save that a run has found. A deleted one may be found again, a dismissed one may not. */
    insight: HouseholdRecord & {
      runId: string;
      type: Opportunity['type'];
      merchantId: string | null;
      /** For the time when the merchant is gone. */
      merchantName: string;
      relatedMerchantId: string | null;
      status: InsightStatusEnum;
      /** Of a year, as are all its amounts. */
      lowCents: number;
      highCents: number;
      costCents: number;
      /** What was saved, once it is completed. */
      capturedCents: number | null;
      content: ColumnType<Content, string, string>;
      denialReason: string | null;
      createdAt: string;
      deletedAt: string | null;
    };
  }
}

export const migrations = {
  insights: `
    create table insightRun (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      status text not null,
      trigger text not null,
      createdAt text not null,
      startedAt text,
      completedAt text,
      errorMessage text
    );
    create index insightRunByHousehold on insightRun (householdId, createdAt);

    create table insight (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      runId text not null references insightRun (id) on delete cascade,
      type text not null,
      merchantId text references merchant (id) on delete set null,
      merchantName text not null,
      relatedMerchantId text references merchant (id) on delete set null,
      status text not null,
      lowCents integer not null,
      highCents integer not null,
      costCents integer not null,
      capturedCents integer,
      content json_text not null,
      denialReason text,
      createdAt text not null,
      deletedAt text
    );
    create index insightByHousehold on insight (householdId);
    create index insightByRun on insight (runId);
    create index insightByMerchant on insight (merchantId);
    create index insightByRelatedMerchant on insight (relatedMerchantId);
  `,
  runsOnNothing: `alter table insightRun add column expenseCount integer;`,
};
