/*
 * Fills a sample household with one active link for each of its two members, the report that
 * belongs to it, and monthly scores counted back from a few days before today.
 */
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { saveOwnLink } from './links.ts';
import { receiveReport } from './report.ts';

/** A year of scores, the latest first. */
const OWNER_SCORES = [752, 744, 741, 736, 728, 731, 719, 712, 715, 706, 699, 702];
const PARTNER_SCORES = [803, 799, 801, 794, 789, 791, 786, 779, 783, 781, 774, 776];
const DAYS_SINCE_LATEST = 9;

/** Both members let the household follow the bills of their cards, and their credit scores. */
export async function addSampleLinks(scope: Scope, { ownerId, partnerId, from, today }: Sample) {
  const latest = shiftDay(today, { days: -DAYS_SINCE_LATEST });
  for (const [userId, scores] of [
    [ownerId, OWNER_SCORES],
    [partnerId, PARTNER_SCORES],
  ] as const) {
    // The scope is copied with the member's id, so that each link is saved as that member's own.
    const link = await saveOwnLink(
      { ...scope, userId },
      { status: 'active', errorMessage: null, creditScoreTrackingStatus: 'enabled' },
    );
    await receiveReport(scope, link);
    const rows = scores.map((score, index) => ({
      ...{ id: newId(), linkId: link.id, score },
      reportedOn: shiftDay(latest, { months: -index }),
    }));
    // The sample begins at `from`, so scores from before that day are dropped.
    await insertMany(
      scope.db,
      'creditScore',
      rows.filter(({ reportedOn }) => reportedOn >= from),
    );
  }
}
