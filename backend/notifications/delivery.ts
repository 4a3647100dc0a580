import { untilMorning } from '../frame/dates.ts';
import { defineJob, type Job, type JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { loadUser } from '../household/members.ts';

const PHONES: Partial<Record<string, string>> = { APPLE: 'iPhone', GOOGLE: 'Android phone' };

/** Stands in for the phone makers' push services: what a phone would get is shown on the mailbox page. */
async function push(scope: JobScope, { id, userId, title, body, action }: Row<'notification'>, to: string) {
  const { db, services, afterCommit } = scope;
  await db.insertInto('sentNotification').values({ id, userId }).execute();
  const phones = await db.selectFrom('pushDevice').select('vendor').where('userId', '=', userId).execute();
  // The app reports by this parameter that the notification was opened.
  const link = `${services.publicUrl()}/${action}${action.includes('?') ? '&' : '?'}notification=${id}`;
  for (const { vendor } of phones) {
    const phone = PHONES[vendor] ?? vendor;
    afterCommit(() => services.mailbox.keep({ to, subject: title, text: body, link, phone }));
  }
}

function mail({ sendMail, services }: JobScope, { title, body, action }: Row<'notification'>, to: string) {
  const text = `${body}\n\nYou can turn these mails off in the app, under Settings and Notifications.`;
  sendMail({ to, subject: title, text, link: `${services.publicUrl()}/${action}` });
}

/** The notifications that wait for their delivery, but for those that were read, or have left the centre, since they were told. */
async function listWaiting({ db }: JobScope, ids: string[]) {
  const waiting = db.selectFrom('notification').selectAll().where(isAmong('id', ids)).where('deliveredAt', 'is', null);
  return (await waiting.where('readAt', 'is', null).execute()).filter(
    // Some are kept out of the centre from the start, and go to phones all the same.
    ({ dismissedAt, createdAt }) => dismissedAt === null || dismissedAt === createdAt,
  );
}

interface Delivery {
  pushed: string[];
  mailed: string[];
}

/**
 * Sends notifications, given by id, to where their members want them besides the app. They wait for the morning also where this
 * job comes late, as after a night in which the server was off.
 */
export const deliverNotifications: Job<Delivery> = defineJob({
  name: 'notifications.deliver',
  run: ({ data, transact }) =>
    transact(async (scope) => {
      const now = scope.now();
      const deliveredAt = now.toISOString();
      for (const notification of await listWaiting(scope, [...data.pushed, ...data.mailed])) {
        const { id, userId } = notification;
        const member = await loadUser(scope, userId);
        if (!member) continue;
        const pushed = data.pushed.filter((each) => each === id);
        const mailed = data.mailed.filter((each) => each === id);
        const dueAt = untilMorning(now, member.timezone);
        if (dueAt > deliveredAt) {
          await scope.schedule(deliverNotifications, { pushed, mailed }, { dueAt });
          continue;
        }
        await scope.db.updateTable('notification').set({ deliveredAt }).where('id', '=', id).execute();
        if (pushed.length > 0) await push(scope, notification, member.email);
        if (mailed.length > 0) mail(scope, notification, member.email);
      }
    }),
});
