/*
 * Works out what the credit score screens show from a plain list of snapshots: their order, their
 * bands, the latest change, whether a score is overdue, and whose they are. The functions about
 * the latest score sort the list first, so callers needn't. The types are taken from the generated
 * query and follow its fields.
 */
import { groupBy, keyBy, orderBy } from 'es-toolkit';
import { DateTime } from 'luxon';
import type { Common_GetSpinwheelCreditScoreSnapshotsQuery } from '@common/generated/graphql';
import { isoDateToMonthAbbreviationAndDayWithToday, parseISODate } from '@common/lib/dates';
import { findSegment, LONGEST_GAP } from '@common/rules/creditScores';

export type CreditScoreAnswer = Common_GetSpinwheelCreditScoreSnapshotsQuery;
export type CreditScoreSnapshot = NonNullable<CreditScoreAnswer['creditScoreSnapshots']>[number];
export type CreditScoreUser = CreditScoreAnswer['myHousehold']['users'][number];

/**
 * Returns a new array and leaves the caller's alone. ISO dates compare correctly as text, and in
 * descending order a snapshot without a date goes last.
 */
export const sortByDate = (snapshots: readonly CreditScoreSnapshot[], order: 'asc' | 'desc') =>
  orderBy(snapshots, [({ reportedDate }) => reportedDate ?? ''], [order]);

/** Newest first, each with its band. */
export const getSnapshotSegments = (snapshots: readonly CreditScoreSnapshot[]) =>
  sortByDate(snapshots, 'desc').map((snapshot) => ({ ...snapshot, segment: findSegment(snapshot.score ?? 0) }));

/** The change since the snapshot before it, if there is one, and the day in words. */
export const getTrend = ({ score, reportedDate }: CreditScoreSnapshot, previous?: CreditScoreSnapshot) => ({
  diff: previous && (score ?? 0) - (previous.score ?? 0),
  end: isoDateToMonthAbbreviationAndDayWithToday(reportedDate ?? ''),
});

export function getLatestTrend(snapshots: readonly CreditScoreSnapshot[]) {
  // Either may be undefined. No snapshots give no trend at all; a single one gives a trend with a
  // date but no change.
  const [latest, previous] = sortByDate(snapshots, 'desc');
  return latest && getTrend(latest, previous);
}

export function shouldHideScoreShiftForLargeGap(snapshots: readonly CreditScoreSnapshot[]) {
  const [latest, previous] = sortByDate(snapshots, 'desc');
  // Without two dates there is no gap to measure, so the change isn't held back.
  if (!latest?.reportedDate || !previous?.reportedDate) return false;
  // A gap of exactly LONGEST_GAP still passes, as the comparison is strict.
  return parseISODate(latest.reportedDate) > parseISODate(previous.reportedDate).plus(LONGEST_GAP);
}

/** A new score comes each month, and gets three days' grace. */
export function isLatestSnapshotSignificantlyOverdue(
  snapshots: readonly CreditScoreSnapshot[],
  now: DateTime = DateTime.now(),
) {
  const latestDate = sortByDate(snapshots, 'desc')[0]?.reportedDate;
  return !!latestDate && now > parseISODate(latestDate).plus({ months: 1 }).plus({ days: 3 });
}

/** The signed-in member's snapshots apart from those of all others, of whom each has an entry even without any. */
export function partitionSnapshotData({ me, myHousehold: { users }, creditScoreSnapshots }: CreditScoreAnswer) {
  // Takes the signed-in member's group out, so it can't turn up again among the others. It is
  // undefined when that member has no snapshots.
  const { [me.id]: myHistory, ...others } = groupBy(creditScoreSnapshots ?? [], ({ user }) => user?.id ?? '');
  const householdMap = keyBy(users, ({ id }) => id);
  // Follows the order of the household's users, not that of the snapshots.
  const members = users
    .filter(({ id }) => id !== me.id)
    .map(({ id }): [string, CreditScoreSnapshot[]] => [id, others[id] ?? []]);
  // What is left belongs to ids outside the household. These entries go after the members, and
  // householdMap has no user for them.
  const strangers = Object.entries(others).filter(([id]) => !(id in householdMap));
  return { myHistory, householdEntries: [...members, ...strangers], householdMap };
}
