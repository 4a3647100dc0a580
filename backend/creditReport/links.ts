import type { Context, Scope } from '../frame/context.ts';
import { HOUR_MS, stampAfter } from '../frame/dates.ts';
import type { References } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { defineJob } from '../frame/jobs.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { startOfMonth } from '../frame/months.ts';
import { found } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import { displayNameOf, listMembers } from '../household/members.ts';
import { notify } from '../notifications/notify.ts';
import { receiveReport } from './report.ts';
import { receiveScore } from './scores.ts';

export type Link = Row<'creditReportLink'>;

/** As long as the credit bureau would take at least. */
const REPORT_TAKES_MS = 1000;

export const loadLink = defineRowLoader(({ db }, ids) =>
  db.selectFrom('creditReportLink').selectAll().where('id', 'in', ids).execute(),
);

/** The signed-in member's own link. */
export const findOwnLink = ({ db, userId }: Scope) =>
  db.selectFrom('creditReportLink').selectAll().where('userId', '=', userId).executeTakeFirst();

const deliverReport = defineJob<{ linkId: string }>({
  name: 'creditReport.deliver',
  run: ({ data, transact }) =>
    transact(async (scope) => {
      const link = await scope.db
        .updateTable('creditReportLink')
        .set({ status: 'active', errorMessage: null })
        .where('id', '=', data.linkId)
        .returningAll()
        .executeTakeFirst();
      if (!link) return;
      await receiveReport(scope, link);
      await receiveScore(scope, link);
    }),
});

/** Scores come on their day, whether or not anybody has the app open. */
const deliverDueScores = defineJob({
  name: 'creditReport.deliverScores',
  everyMs: HOUR_MS,
  run: ({ transact }) =>
    transact(async (scope) => {
      const links = scope.db
        .selectFrom('creditReportLink')
        .selectAll()
        .where('creditScoreTrackingStatus', '=', 'enabled');
      for (const link of await links.execute()) await receiveScore(scope, link);
    }),
});

export const jobs = [deliverReport, deliverDueScores];

type LinkState = Pick<Link, 'status' | 'errorMessage'> &
  Partial<Pick<Link, 'isBillSyncTrackingEnabled' | 'creditScoreTrackingStatus' | 'reportedOn'>>;

/** Makes the member's link, or changes the one that they have. */
export const saveOwnLink = ({ db, userId, now }: Scope, state: LinkState) =>
  db
    .insertInto('creditReportLink')
    .values({ isBillSyncTrackingEnabled: true, ...state, id: newId(), userId, createdAt: now().toISOString() })
    .onConflict((conflict) => conflict.column('userId').doUpdateSet(state))
    .returningAll()
    .executeTakeFirstOrThrow();

/** Asks for the member's credit report, for the first time or again. */
export async function requestReport(scope: Scope, isBillSyncTrackingEnabled = true) {
  const known = await findOwnLink(scope);
  const { id } = await saveOwnLink(scope, {
    status: known?.status === 'active' ? 'active' : 'inactive_ordered',
    errorMessage: null,
    isBillSyncTrackingEnabled,
    reportedOn: null,
  });
  const dueAt = stampAfter(scope.now(), REPORT_TAKES_MS);
  await scope.schedule(deliverReport, { linkId: id }, { key: id, dueAt });
}

export async function toggleBillSync(scope: Scope, isEnabled: boolean, shouldSyncData = true) {
  const { id, status } = found(await findOwnLink(scope), 'credit report');
  const link = await scope.db
    .updateTable('creditReportLink')
    .set({ isBillSyncTrackingEnabled: isEnabled })
    .where('id', '=', id)
    .returningAll()
    .executeTakeFirstOrThrow();
  if (isEnabled && shouldSyncData && status === 'active') await receiveReport(scope, link);
  return link;
}

/** For cards that are new here: the next request brings their bills, and not only the next month. */
export const askAgain = ({ db }: Scope) => db.updateTable('creditReportLink').set({ reportedOn: null }).execute();

/** Whoever has no link gets one that brings scores alone. Switched off, the scores so far are kept. */
export async function toggleScoreTracking(scope: Scope, isEnabled: boolean) {
  const known = await findOwnLink(scope);
  if (!isEnabled) found(known, 'credit report');
  const { status = 'active', errorMessage = null, isBillSyncTrackingEnabled = false } = known ?? {};
  const link = await saveOwnLink(scope, {
    ...{ status, errorMessage, isBillSyncTrackingEnabled },
    creditScoreTrackingStatus: isEnabled ? 'enabled' : 'paused',
  });
  if (!isEnabled) return link;
  if (status === 'active') await receiveScore(scope, link);
  else await requestReport(scope, isBillSyncTrackingEnabled);
  return found(await findOwnLink(scope), 'credit report');
}

/** Gives cards of a member's report to another's that has them too, with their bills as they are; tells whether one is. */
async function handOverCards({ db }: Scope, userId: string, which: 'all' | 'shared') {
  const links = db.selectFrom('creditReportLink').select('id');
  const heir = await links
    .where('userId', '!=', userId)
    .where('status', '=', 'active')
    .where('isBillSyncTrackingEnabled', '=', true)
    .executeTakeFirst();
  if (!heir) return false;
  const shared = db.selectFrom('account').select('account.id').where('ownerUserId', 'is', null);
  await db
    .updateTable('liability')
    .set({ linkId: heir.id })
    .where('linkId', 'in', links.where('userId', '=', userId))
    .$if(which === 'shared', (liability) => liability.where('cardId', 'in', shared))
    .execute();
  return true;
}

/** The bills of the member's own cards go with the link, and so do their scores. */
export async function disconnect(scope: Scope) {
  const { id } = found(await findOwnLink(scope), 'credit report');
  await handOverCards(scope, scope.userId, 'shared');
  await scope.db.deleteFrom('creditReportLink').where('id', '=', id).execute();
  await askAgain(scope);
}

/** Without a report, the household keeps the bills so far. No more come, of which nobody would be reminded. */
async function endBills(scope: Scope, userId: string) {
  const { db } = scope;
  const followed = db
    .selectFrom('creditReportLink')
    .select('id')
    .where('userId', '=', userId)
    .where('isBillSyncTrackingEnabled', '=', true);
  const ended = await db
    .updateTable('liability')
    .set({ linkId: null })
    .where('linkId', 'in', followed)
    .returning('id')
    .execute();
  if (ended.length === 0) return;
  await db
    .deleteFrom('liabilityStatement')
    .where(
      'liabilityId',
      'in',
      ended.map(({ id }) => id),
    )
    .where('reportedCents', 'is', null)
    .execute();
  const members = await listMembers(scope);
  const leaving = found(
    members.find(({ id }) => id === userId),
    'member',
  );
  await notify(scope, {
    type: 'RecurringExpenses',
    title: 'Your credit card bills are no longer synced',
    body: `They came with ${displayNameOf(leaving)}’s credit report. Set up bill sync to see the next ones.`,
    url: 'recurring/bill-sync',
    userIds: members.flatMap(({ id }) => (id === userId ? [] : id)),
  });
}

/** Whoever leaves the household takes their link along. */
export const userReferences: References = {
  count: () => Promise.resolve(0),
  async move(scope, userId) {
    // Their cards stay as shared ones.
    if (!(await handOverCards(scope, userId, 'all'))) await endBills(scope, userId);
    await scope.db.deleteFrom('creditReportLink').where('userId', '=', userId).execute();
    await askAgain(scope);
  },
};

/** Reports change with the month. */
export async function receiveDueReports(scope: Context) {
  const due = await scope.db
    .selectFrom('creditReportLink')
    .selectAll()
    .where('status', '=', 'active')
    .where(({ eb, or }) => or([eb('reportedOn', 'is', null), eb('reportedOn', '<', startOfMonth(scope.today()))]))
    .execute();
  for (const link of due) await receiveReport(scope, link);
}
