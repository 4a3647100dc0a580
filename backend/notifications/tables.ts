import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { NotificationType } from './types.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** Hangs on the session, so that a phone hears nothing more once its member has signed out. */
    pushDevice: { token: string; vendor: string; householdId: Generated<string>; userId: string; sessionId: string };
    /** One member's notification, as plain text. Its row outlasts its place in the centre, so that nothing is told twice. */
    notification: HouseholdRecord & {
      userId: string;
      type: NotificationType;
      title: string;
      body: string;
      /** The path that it opens. */
      action: string;
      actionLabel: string | null;
      isPinned: boolean;
      /** A PNG in base64. */
      logo: string | null;
      eventData: ColumnType<unknown, string, string>;
      /** Names the event. An event that is over lets go of it, and can come again. */
      key: string | null;
      createdAt: string;
      /** When it went to phones and mailboxes. */
      deliveredAt: string | null;
      /** When its member looked into the centre, and when at the notification itself. */
      seenAt: string | null;
      readAt: string | null;
      /** When it left the centre, or its event was over. One that is kept out of the centre has its creation here until then. */
      dismissedAt: string | null;
    };
    /** What went to a member's phones. It has the id of its notification. */
    sentNotification: HouseholdRecord & { userId: string; seenAt: string | null; openedAt: string | null };
    /** Null, or an absent amount, stands for the type's default. */
    notificationPreference: {
      householdId: Generated<string>;
      userId: string;
      type: NotificationType;
      inAppEnabled: boolean | null;
      emailEnabled: boolean | null;
      pushEnabled: boolean | null;
      amounts: ColumnType<Record<string, number>, string | undefined, string | undefined>;
    };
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
  centre: `
    create table notification (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      type text not null,
      title text not null,
      body text not null,
      action text not null,
      actionLabel text,
      isPinned boolean not null,
      logo text,
      eventData json_text not null,
      key text,
      createdAt text not null,
      deliveredAt text,
      seenAt text,
      readAt text,
      dismissedAt text,
      unique (householdId, key, userId)
    );
    create index notificationInCentre on notification (userId, isPinned, createdAt, id) where dismissedAt is null;
    create index notificationUnseen on notification (userId) where seenAt is null and dismissedAt is null;

    create table notificationPreference (
      userId text not null references user (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      type text not null,
      inAppEnabled boolean,
      emailEnabled boolean,
      pushEnabled boolean,
      amounts json_text not null default '{}',
      primary key (userId, type)
    );
  `,
};
