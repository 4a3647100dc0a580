import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** One request for fresh data, for one account or for all. */
    refresh: HouseholdRecord & { isForAll: boolean; createdAt: string };
    accountRefresh: HouseholdRecord & {
      refreshId: string;
      accountId: string;
      startsAt: string;
      endsAt: string;
      /** Null until the provider has answered. */
      outcome: 'completed' | 'errored' | 'skipped' | null;
      newTransactionCount: Generated<number>;
      updatedTransactionCount: Generated<number>;
    };
  }
}

export const migrations = {
  refreshes: `
    create table refresh (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      isForAll boolean not null,
      createdAt text not null
    );
    create index refreshByHousehold on refresh (householdId);

    create table accountRefresh (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      refreshId text not null references refresh (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      startsAt text not null,
      endsAt text not null,
      outcome text,
      newTransactionCount integer not null default 0,
      updatedTransactionCount integer not null default 0
    );
    create index accountRefreshByOutcome on accountRefresh (householdId, outcome);
  `,
};
