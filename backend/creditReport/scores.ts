import { LONGEST_GAP } from '../../common/rules/creditScores.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { createRandom, type Random } from '../frame/random.ts';
import type { Row } from '../frame/tables.ts';
import { notify } from '../notifications/notify.ts';

const USUAL = { min: 600, max: 800 };
const NOTABLE_POINTS = 20;

/** The scores of every member, the latest first, as the schema's `CreditScoreSnapshot`. */
export const listScores = ({ db }: Scope) =>
  db
    .selectFrom('creditScore')
    .innerJoin('creditReportLink', 'creditReportLink.id', 'linkId')
    .selectAll('creditScore')
    .select('userId')
    .orderBy('reportedOn', 'desc')
    .orderBy('creditScore.id')
    .execute();

export type Score = Awaited<ReturnType<typeof listScores>>[number];

/** A few points from the last one, now and then a step as after a new loan. The higher a score, the likelier it falls. */
function makeUpScore(previous: number | undefined, random: Random) {
  if (previous === undefined) return random.int(680, 780);
  const points = random.chance(0.1) ? random.int(NOTABLE_POINTS, 32) : random.int(0, 9);
  return random.int(USUAL.min, USUAL.max) > previous ? previous + points : previous - points;
}

async function tellOfChange(scope: Scope, userId: string, before: number, now: number) {
  const change = now - before;
  if (Math.abs(change) < NOTABLE_POINTS) return;
  await notify(scope, {
    type: 'CreditScore',
    title: `Your made-up credit score ${change > 0 ? 'rose' : 'fell'} by ${Math.abs(change)} points`,
    body: `It was ${before} last time and is ${now} now.`,
    url: 'dashboard',
    key: `score ${userId} ${scope.today()}`,
    userIds: [userId],
  });
}

/**
 * Stands in for the credit bureau: a member whose score is tracked gets one at once, and the next a month after it. Gives
 * whether one came.
 */
export async function receiveScore(scope: Scope, link: Row<'creditReportLink'>) {
  if (link.creditScoreTrackingStatus !== 'enabled' || link.status !== 'active') return false;
  const { db } = scope;
  const { id: linkId, userId } = link;
  const reportedOn = scope.today();
  const last = await db
    .selectFrom('creditScore')
    .selectAll()
    .where('linkId', '=', linkId)
    .orderBy('reportedOn', 'desc')
    .executeTakeFirst();
  if (last && shiftDay(last.reportedOn, { months: 1 }) > reportedOn) return false;

  const score = makeUpScore(last?.score, createRandom(`${userId} ${last ? reportedOn : ''}`));
  await db.insertInto('creditScore').values({ id: newId(), linkId, reportedOn, score }).execute();
  const isNextMonth = last && shiftDay(last.reportedOn, LONGEST_GAP) >= reportedOn;
  if (isNextMonth) await tellOfChange(scope, userId, last.score, score);
  return true;
}
