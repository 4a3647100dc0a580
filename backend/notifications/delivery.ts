import { defineJob, type JobScope } from '../frame/jobs.ts';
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

/** Sends notifications, given by id, to where their members want them besides the app. */
export const deliverNotifications = defineJob<{ pushed: string[]; mailed: string[] }>({
  name: 'notifications.deliver',
  run: ({ data: { pushed, mailed }, transact }) =>
    transact(async (scope) => {
      const undelivered = await scope.db
        .updateTable('notification')
        .set({ deliveredAt: scope.now().toISOString() })
        .where(isAmong('id', [...pushed, ...mailed]))
        .where('deliveredAt', 'is', null)
        .returningAll()
        .execute();
      for (const notification of undelivered) {
        const member = await loadUser(scope, notification.userId);
        if (!member) continue;
        if (pushed.includes(notification.id)) await push(scope, notification, member.email);
        if (mailed.includes(notification.id)) mail(scope, notification, member.email);
      }
    }),
});
