import { inPart } from '../frame/connection.ts';
import type { Scope } from '../frame/context.ts';
import { DAY_MS, stampAfter, untilMorning } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import { listMembers } from '../household/members.ts';
import { deliverNotifications } from './delivery.ts';
import { readSettings } from './preferences.ts';
import type { NotificationType } from './types.ts';

/** How long what is told belatedly counts as new. */
const NEW_FOR_MS = 3 * DAY_MS;

/** Its texts are plain ones: no name in them is ever read as Markdown. */
export interface News {
  type: NotificationType;
  title: string;
  body: string;
  /** The path of the app that it opens, such as "recurring". Some need the id of the notification in theirs. */
  url: string | ((id: string) => string);
  /** Names the event, which is then told once however often it is found. */
  key?: string;
  /** Those whom it concerns; absent for every member. */
  userIds?: string[];
  /** Stays on top, with a button of this name, until it is dismissed or `endNotification` is called with its key. */
  actionLabel?: string;
  /** A PNG in base64. */
  logo?: string;
  eventData?: object;
  /** For what is told belatedly: it goes to no phone and no mailbox, and counts as read after some days. */
  happenedAt?: string;
  /** Only noted, so that it isn't told when it is found again. */
  isSilent?: boolean;
}

async function listRecipients(scope: Scope, { key, userIds }: News) {
  const members = (await listMembers(scope)).filter(({ id }) => !userIds || userIds.includes(id));
  if (!key) return members;
  const told = await scope.db.selectFrom('notification').select('userId').where('key', '=', key).execute();
  // Whoever has joined since then isn't told of what the household knows.
  if (!userIds && told.length > 0) return [];
  return members.filter(({ id }) => !told.some(({ userId }) => userId === id));
}

export type KeyedNews = News & { key: string };

const isOld = ({ now }: Scope, stamp: string) => stamp < stampAfter(now(), -NEW_FOR_MS);

async function tell(scope: Scope, news: News) {
  const recipients = await listRecipients(scope, news);
  if (recipients.length === 0) return;
  const settingsOf = await readSettings(scope, news.type);
  const { type, title, body, url, key = null, actionLabel = null, logo = null, happenedAt, isSilent } = news;
  const createdAt = happenedAt ?? scope.now().toISOString();
  const readAt = happenedAt && isOld(scope, happenedAt) ? happenedAt : null;
  const rows = recipients.map(({ id: userId }) => {
    const id = newId();
    return {
      ...{ id, userId, type, title, body, key, actionLabel, logo, createdAt, readAt },
      action: typeof url === 'string' ? url : url(id),
      isPinned: actionLabel !== null,
      eventData: JSON.stringify(news.eventData ?? null),
      seenAt: readAt,
      dismissedAt: isSilent || !settingsOf(userId).inAppEnabled ? createdAt : null,
    };
  });
  await insertMany(scope.db, 'notification', rows);
  if (happenedAt) return;

  const phones = await scope.db.selectFrom('pushDevice').select('userId').distinct().execute();
  for (const { id: userId, timezone } of recipients) {
    const ids = rows.flatMap((row) => (row.userId === userId ? row.id : []));
    const { pushEnabled, emailEnabled } = settingsOf(userId);
    const hasPhone = phones.some((phone) => phone.userId === userId);
    const [pushed, mailed] = [pushEnabled && hasPhone ? ids : [], emailEnabled ? ids : []];
    if (pushed.length + mailed.length === 0) continue;
    await scope.schedule(deliverNotifications, { pushed, mailed }, { dueAt: untilMorning(scope.now(), timezone) });
  }
}

/**
 * Does what notifications take, and never fails: whatever goes wrong with it, what they tell of has happened and must be
 * kept.
 */
export async function apart(work: () => Promise<void>) {
  try {
    await inPart(work);
  } catch (error) {
    console.error('A notification failed:', error);
  }
}

/**
 * Tells members of something that has happened, on the channels that each has on for its type. The centre has it at once, while
 * phones and mailboxes get nothing between midnight and eight:
 *
 *     await notify(scope, {
 *       type: 'RecurringExpenses',
 *       title: 'Tunewell is due soon',
 *       body: 'About $9.99 is due on March 21.',
 *       url: 'recurring',
 *       key: `due ${stream.id} 2026-03-21`,
 *     });
 */
export const notify = (scope: Scope, news: News) => apart(() => tell(scope, news));

/** The same for events that are found again and again, most of which the members know. */
export async function notifyOfNew(scope: Scope, news: KeyedNews[]) {
  const keys = news.map(({ key }) => key);
  const told = await scope.db.selectFrom('notification').select('key').where(isAmong('key', keys)).execute();
  const known = new Set(told.map(({ key }) => key));
  for (const each of news) if (!known.has(each.key)) await notify(scope, each);
}

/** Takes what was told under a key from the centre, because it is over. The same can happen, and be told, again. */
export const endNotification = (scope: Scope, key: string) =>
  apart(async () => {
    const told = scope.db.updateTable('notification').where('key', '=', key);
    await told.set({ key: null, dismissedAt: scope.now().toISOString() }).execute();
  });
