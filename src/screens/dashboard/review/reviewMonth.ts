/*
 * Turns the check-ins of a month into the card's words, the calendar's bands and check marks, and
 * the month to open on. The subtitle, the button, the bands and the opening month all rest on
 * getCheckinInfo, which compares the last finished check-in with today or the month's end,
 * whichever is earlier. Nothing is stored here: the clock is read on each call, so the same
 * check-ins give other results on another day.
 */
import { DateTime, Interval } from 'luxon';
import type { IconName } from '@/components/kit/media/Icon';
import type { LiteralColor } from '@/theme/colors';
import type { BaseTheme } from '@/theme/Theme';
import type { Mobile_ReviewDashboardQueryQuery } from '@common/generated/graphql';
import { parseISODate, toISODate } from '@common/lib/dates';
import { pluralize } from '@common/lib/pluralize';

/** The check-ins of one month, if it has any. */
export type MonthDetails = NonNullable<Mobile_ReviewDashboardQueryQuery['reviewCheckinsByMonth']>[number];

/** Days that a calendar marks with a band. The start belongs to it, the end doesn't. */
export interface HighlightRange {
  interval: Interval<true>;
  backgroundColor: string;
  circleColor: LiteralColor;
  showDotAtStart: boolean;
  showDotAtEnd: boolean;
}

/** By day. */
export type DateIcons = Partial<Record<string, IconName>>;

/**
 * For this many days into a new month, the month before can still be the one to open on.
 */
const FIRST_DAYS = 7;

/**
 * Luxon compares the year as well, so March of last year is not the current month.
 */
const isCurrentMonth = (month: DateTime) => month.hasSame(DateTime.now(), 'month');

/** How far a month, given by its first moment, was reviewed. */
export function getCheckinInfo(month: DateTime, details: MonthDetails | undefined) {
  const endOfMonth = month.endOf('month');
  // Takes the last entry as the latest one, so the list has to run from oldest to newest.
  const lastCompletedCheckin = details?.completedCheckins?.at(-1);
  const completedAt = lastCompletedCheckin?.completedAt;
  // A review of March finished on 2 April counts up to 31 March. Without a finished check-in the
  // date falls back to the month's first moment.
  const lastCompletedDate = completedAt ? DateTime.min(endOfMonth, parseISODate(completedAt)) : month;
  // Compared by day, so the hour of the last review doesn't matter. For a past month the target is
  // its last day, for the current one it is today.
  const hasCompletedEntireMonth = lastCompletedDate.hasSame(DateTime.min(DateTime.now(), endOfMonth), 'day');
  return { endOfMonth, lastCompletedCheckin, lastCompletedDate, hasCompletedEntireMonth };
}

/**
 * Luxon marks an interval whose end comes before its start as invalid; that gives an empty list
 * here, so callers can spread the result either way.
 */
const toRange = (start: DateTime, end: DateTime, look: Omit<HighlightRange, 'interval'>): HighlightRange[] => {
  const interval = Interval.fromDateTimes(start, end);
  return interval.isValid ? [{ interval, ...look }] : [];
};

/** What was reviewed, then what is waiting. A day belongs to the first range that holds it. */
export function getCalendarHighlightRanges(
  month: DateTime,
  details: MonthDetails | undefined,
  { color }: Pick<BaseTheme, 'color'>,
): HighlightRange[] {
  const { endOfMonth, lastCompletedCheckin, lastCompletedDate, hasCompletedEntireMonth } = getCheckinInfo(
    month,
    details,
  );
  // The end gets a dot only when nothing is waiting, because otherwise the blue band carries on
  // from there.
  const reviewed =
    lastCompletedCheckin &&
    toRange(month, lastCompletedDate, {
      backgroundColor: color.green4,
      circleColor: color.green10,
      showDotAtStart: true,
      showDotAtEnd: hasCompletedEntireMonth,
    });
  // Starts at the very moment the green band ends. With a review on 15 March at noon, the midnight
  // of the 15th is green and that of the 16th is the first blue one.
  const waiting =
    !hasCompletedEntireMonth &&
    toRange(lastCompletedDate, DateTime.min(endOfMonth, DateTime.now()), {
      backgroundColor: color.blue4,
      circleColor: color.blue9,
      showDotAtStart: !lastCompletedCheckin,
      showDotAtEnd: true,
    });
  // The reviewed band has to stay first, as lookups take the first match.
  return [...(reviewed || []), ...(waiting || [])];
}

/** A check mark on each day on which a review was finished. */
export function getCalendarIcons(month: DateTime, details: MonthDetails | undefined): DateIcons {
  // Check-ins without a completion date drop out. One finished after the month's end is marked on
  // its last day, which keeps the mark inside this calendar.
  const days = (details?.completedCheckins ?? []).flatMap(({ completedAt }) =>
    completedAt ? toISODate(DateTime.min(month.endOf('month'), parseISODate(completedAt))) : [],
  );
  // Two reviews on one day share a key and leave one mark.
  return Object.fromEntries(days.map((day) => [day, 'check' as const]));
}

function getSubtitle(month: DateTime, details: MonthDetails | undefined) {
  const name = month.toFormat('MMMM');
  const isCurrent = isCurrentMonth(month);
  const { lastCompletedCheckin, lastCompletedDate, hasCompletedEntireMonth } = getCheckinInfo(month, details);
  if (hasCompletedEntireMonth) {
    return isCurrent ? `Great job! You're up-to-date for ${name}.` : `Great job! You've reviewed ${name}.`;
  }
  if (!isCurrent) return `View your progress for ${name}!`;
  // Without a finished check-in the last date is just the month's start, so a count of days from
  // it would not run from a review.
  if (!lastCompletedCheckin?.completedAt) return 'View your progress this month';
  // Both ends are moved to midnight to count calendar days: from 15 March at noon to 20 March at
  // three is 5, not a fraction more.
  const days = DateTime.now().startOf('day').diff(lastCompletedDate.startOf('day'), 'days').days;
  return `${pluralize('day', Math.round(days), { inclusive: true })} ready to review`;
}

/**
 * An open check-in goes before everything else, so even a complete month then says Resume.
 */
function getButtonTitle(month: DateTime, details: MonthDetails | undefined, isComplete: boolean) {
  if (details?.inProgressCheckin) return 'Resume';
  if (isCurrentMonth(month)) return 'View progress';
  return isComplete ? 'See it again' : 'Open review';
}

/** The card's words for a month. */
export function getDashboardContent(month: DateTime, details: MonthDetails | undefined) {
  const { hasCompletedEntireMonth: isComplete } = getCheckinInfo(month, details);
  return {
    title: `${month.toFormat('MMMM')}'s ${isCurrentMonth(month) ? 'progress' : 'review'}`,
    subtitle: getSubtitle(month, details),
    buttonTitle: getButtonTitle(month, details, isComplete),
    buttonType: isComplete ? ('default' as const) : ('primary' as const),
  };
}

/**
 * Compares text, so the month must be given by its first day to match.
 */
export const findMonth = (month: DateTime, all: readonly MonthDetails[] | null | undefined) =>
  all?.find(({ reviewStartDate }) => reviewStartDate === toISODate(month));

/** Opens on the month before for as long as that is fresh and still unreviewed, but never before the member joined. */
export function getInitialDashboardDate(
  all: readonly MonthDetails[] | null | undefined,
  joinMonth?: DateTime,
): DateTime {
  const currentMonth = DateTime.now().startOf('month');
  const lastMonth = currentMonth.minus({ months: 1 });
  // On 3 April the limit is 8 April at midnight, so March is still fresh; from that midnight on it
  // is not.
  const isFresh = DateTime.now() < currentMonth.plus({ days: FIRST_DAYS });
  // An unknown join month doesn't hold anyone back. A known one is compared with the first moment
  // of last month, so it should be a month's start too.
  const hadJoined = !joinMonth || joinMonth <= lastMonth;
  // Last month is over, so it counts as reviewed only if a check-in was finished on its last day
  // or later; 25 March is not enough for March.
  const isReviewed = getCheckinInfo(lastMonth, findMonth(lastMonth, all)).hasCompletedEntireMonth;
  return isFresh && hadJoined && !isReviewed ? lastMonth : currentMonth;
}
