import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { Product } from '../institutions/institutions.ts';
import type { Role } from '../transactions/sample/habits.ts';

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
    /** What the stand-in for the providers knows of an account. A real provider keeps that by itself. */
    standInAccount: {
      householdId: Generated<string>;
      accountId: string;
      /** The kind of account, which has a plain life; null for one of which there is nothing to tell. */
      product: Product | null;
      /** The part that it plays in the sample household's life. */
      role: Role | null;
      /** Whether its bank tells of each transaction, and not just of the balance. */
      isItemized: boolean;
      /** The last day of which the household has heard. */
      toldUntil: string;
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
  standInAccounts: `
    create table standInAccount (
      accountId text primary key references account (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      product text,
      role text,
      isItemized boolean not null,
      toldUntil text not null
    );
    create index standInAccountByHousehold on standInAccount (householdId);
  `,
};
