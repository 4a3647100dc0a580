import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** Hangs on the session, so that a phone hears nothing more once its member has signed out. */
    pushDevice: { token: string; vendor: string; householdId: Generated<string>; userId: string; sessionId: string };
    sentNotification: HouseholdRecord & { userId: string; seenAt: string | null; openedAt: string | null };
  }
}

export const migrations = {
  notifications: `
    create table pushDevice (
      token text primary key,
      vendor text not null,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      sessionId text not null references session (id) on delete cascade
    );

    create table sentNotification (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      seenAt text,
      openedAt text
    );
    create index sentNotificationByUser on sentNotification (userId);
  `,
};
