import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { RecurringStreamReviewStatus } from '../generated/resolvers.ts';
import type { Frequency } from './occurrences.ts';
import type { Pause } from './pauses.ts';
import type { EarlierTerms } from './terms.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** Bills or income that come again and again: a merchant's, which may have several, or a credit report's. */
    recurringStream: HouseholdRecord & {
      merchantId: string | null;
      liabilityId: string | null;
      /** The merchant that the bank still names for its payments, where these were given to another one by hand. */
      formerMerchantId: string | null;
      frequency: Frequency;
      /** The usual amount, signed. A liability's are on its statements. */
      cents: number | null;
      baseDate: string;
      /** Null for the day of the base date. */
      dayOfTheMonth: number | null;
      /** False once it is canceled. */
      isActive: Generated<boolean>;
      /** Times in which it was canceled or dismissed, so that nothing was due. */
      pauses: ColumnType<Pause[], string | undefined, string>;
      /** The last day that it held, where the stream of another merchant goes on in its place. */
      endedOn: string | null;
      isApproximate: Generated<boolean>;
      earlierTerms: ColumnType<EarlierTerms[], string | undefined, string>;
      /** Whether a member typed the amount, which no payment changes then. Approving what was found isn't typing. */
      isAmountTyped: Generated<boolean>;
      isDayTyped: Generated<boolean>;
      /** The day on which a member last approved or changed the terms. */
      agreedOn: string | null;
      /** A dismissed one stays to keep the search from finding it again. */
      reviewStatus: RecurringStreamReviewStatus | 'dismissed';
      /** Where a member chose them; otherwise they are those of the latest transaction. */
      categoryId: string | null;
      accountId: string | null;
      /** The latest of its payments that are gone for good, with their account or with old history. */
      lastLostPaymentOn: string | null;
      /**
       * The day on which its merchant became one with another. Earlier payments may have been that one's, so they count
       * only if they come to about what this stream expects.
       */
      mergedOn: string | null;
      /** When it came from another merchant; null for the merchant's own. */
      joinedAt: string | null;
      /** Set when every account that paid it went with its connection: it is out of sight until its merchant is back. */
      leftAt: string | null;
      createdAt: string;
    };
    /** The transaction that completes an occurrence. Of a split, it is the original. */
    recurringMatch: {
      householdId: Generated<string>;
      transactionId: string;
      streamId: string;
      date: string;
    };
    /**
     * Paid due dates, as they were when their merchant became one with another, or when a connection was deleted. They
     * stay paid, whatever else the merchant is paid for, also if a new connection brings the same payment again.
     */
    settledMatch: {
      householdId: Generated<string>;
      streamId: string;
      date: string;
      transactionId: string | null;
      paidOn: string;
      cents: number;
    };
    /** Transactions of which a member said whether they are recurring. */
    recurringChoice: { householdId: Generated<string>; transactionId: string };
    /** The household's latest search for recurring merchants. */
    recurringSearch: {
      householdId: Generated<string>;
      startedAt: string;
      finishedAt: string | null;
      nextAt: string | null;
      createdCount: number | null;
    };
  }
}

export const migrations = {
  streams: `
    create table recurringStream (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      merchantId text unique references merchant (id) on delete cascade,
      liabilityId text unique references liability (id) on delete cascade,
      frequency text not null,
      cents integer,
      baseDate text not null,
      dayOfTheMonth integer,
      isActive boolean not null default 1,
      isApproximate boolean not null default 0,
      reviewStatus text not null,
      categoryId text references category (id) on delete set null,
      accountId text references account (id) on delete set null,
      createdAt text not null,
      check ((merchantId is null) <> (liabilityId is null))
    );
    create index recurringStreamByHousehold on recurringStream (householdId);

    create table recurringMatch (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      streamId text not null references recurringStream (id) on delete cascade,
      date text not null,
      unique (streamId, date)
    );
    create index recurringMatchByHousehold on recurringMatch (householdId, date);

    create table recurringChoice (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade
    );

    create table recurringSearch (
      householdId text primary key references household (id) on delete cascade,
      startedAt text not null,
      finishedAt text,
      nextAt text,
      createdCount integer
    );
  `,
  // Whoever was here before gets the search that a first import brings.
  'a first search': `
    insert into job (id, householdId, name, key, data, dueAt)
      select 'first search ' || id, id, 'recurring.searchMerchants', 'latest', '{"isAutomatic":true}', createdAt
      from household where id is not null
      on conflict do nothing;
  `,
  'lost payments': `
    alter table recurringStream add column lastLostPaymentOn text;
    alter table recurringStream add column leftAt text;
  `,
  // Nobody knows any more which amounts were typed, so all of them follow the payments.
  'terms over time': `
    alter table recurringStream add column earlierTerms json_text not null default '[]';
    alter table recurringStream add column isAmountTyped boolean not null default 0;
    alter table recurringStream add column isDayTyped boolean not null default 0;
    alter table recurringStream add column agreedOn text;
    insert into job (id, householdId, name, data, dueAt)
      select 'late lessons ' || id, id, 'recurring.learnAll', '{}', createdAt from household where id is not null;
  `,
  'former merchants': `
    alter table recurringStream add column formerMerchantId text references merchant (id) on delete set null;
  `,
  // Two merchants that become one may each have a bill.
  'several streams of a merchant': `
    create table newStream (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      merchantId text references merchant (id) on delete cascade,
      liabilityId text unique references liability (id) on delete cascade,
      formerMerchantId text references merchant (id) on delete set null,
      frequency text not null,
      cents integer,
      baseDate text not null,
      dayOfTheMonth integer,
      isActive boolean not null default 1,
      endedOn text,
      isApproximate boolean not null default 0,
      earlierTerms json_text not null default '[]',
      isAmountTyped boolean not null default 0,
      isDayTyped boolean not null default 0,
      agreedOn text,
      reviewStatus text not null,
      categoryId text references category (id) on delete set null,
      accountId text references account (id) on delete set null,
      lastLostPaymentOn text,
      mergedOn text,
      leftAt text,
      createdAt text not null,
      check ((merchantId is null) <> (liabilityId is null))
    );
    insert into newStream (
        id, householdId, merchantId, liabilityId, formerMerchantId, frequency, cents, baseDate, dayOfTheMonth, isActive,
        isApproximate, earlierTerms, isAmountTyped, isDayTyped, agreedOn, reviewStatus, categoryId, accountId,
        lastLostPaymentOn, leftAt, createdAt
      )
      select
        id, householdId, merchantId, liabilityId, formerMerchantId, frequency, cents, baseDate, dayOfTheMonth, isActive,
        isApproximate, earlierTerms, isAmountTyped, isDayTyped, agreedOn, reviewStatus, categoryId, accountId,
        lastLostPaymentOn, leftAt, createdAt
      from recurringStream;
    drop table recurringStream;
    alter table newStream rename to recurringStream;
    create index recurringStreamByHousehold on recurringStream (householdId);
    create index recurringStreamByMerchant on recurringStream (merchantId);

    create table settledMatch (
      householdId text not null references household (id) on delete cascade,
      streamId text not null references recurringStream (id) on delete cascade,
      date text not null,
      transactionId text unique references "transaction" (id) on delete set null,
      paidOn text not null,
      cents integer not null,
      primary key (streamId, date)
    );
  `,
  'own streams before others': 'alter table recurringStream add column joinedAt text;',
  // What waits for its review since an earlier release may have the wrong rhythm.
  'another search': `
    insert into job (id, householdId, name, key, data, dueAt)
      select 'another search ' || id, id, 'recurring.searchMerchants', 'latest', '{"isAutomatic":true}', createdAt
      from household where id is not null
      on conflict do nothing;
  `,
  // An earlier release may have called bills missed that were paid.
  'bills paired anew': `
    insert into job (id, householdId, name, data, dueAt)
      select 'bills paired anew ' || id, id, 'recurring.learnAll', '{}', createdAt from household where id is not null;
  `,
  pauses: `
    alter table recurringStream add column pauses json_text not null default '[]';
    update recurringStream
      set pauses = json_array(json_object('from', (
        select coalesce(max(date), recurringStream.baseDate) from recurringMatch where streamId = recurringStream.id
      ), 'until', null, 'beganOn', ''))
      where not isActive or reviewStatus = 'dismissed';
  `,
};
