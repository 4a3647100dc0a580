/*
 * Pins the clock to a chosen day and checks what the review helpers derive from it: the card's
 * wording, the month it opens on, the calendar's bands and its check marks. The helpers read the
 * current time themselves, so a test sets the day before it calls them. The months come from a
 * small builder that finishes reviews at noon on the given days.
 */
import { parseISODate, toISODate } from '@common/lib/dates';
import { lightTheme } from '@/theme/Theme';
import {
  getCalendarHighlightRanges,
  getCalendarIcons,
  getDashboardContent,
  getInitialDashboardDate,
  type MonthDetails,
} from './reviewMonth';

// Gives the real clock back, so that a faked day doesn't carry over into the next test.
afterEach(() => jest.useRealTimers());

/** A month in which reviews were finished on these days. */
const monthOf = (reviewStartDate: string, completedOn: string[], isInProgress = false): MonthDetails => ({
  reviewStartDate,
  inProgressCheckin: isInProgress ? { id: 'open', reviewStartDate, lastPageIndexViewed: 2, completedAt: null } : null,
  completedCheckins: completedOn.map((day) => ({
    id: day,
    reviewStartDate,
    lastPageIndexViewed: 5,
    completedAt: `${day}T12:00:00`,
  })),
});

/**
 * Three in the afternoon lies after the noon at which monthOf finishes reviews, so one finished
 * today is already in the past.
 */
const setToday = (today: string) => jest.useFakeTimers({ now: parseISODate(`${today}T15:00:00`).toJSDate() });

// Five days are ready on 20 March after a review on the 15th. March reviewed on 2 April counts as
// complete, because the date is cut back to the end of March; reviewed on 25 March it does not.
test.each<[today: string, month: string, completed: string[], inProgress: boolean, subtitle: string, button: string]>([
  ['2026-03-20', '2026-03-01', ['2026-03-15'], false, '5 days ready to review', 'View progress, primary'],
  ['2026-03-16', '2026-03-01', ['2026-03-15'], false, '1 day ready to review', 'View progress, primary'],
  ['2026-03-20', '2026-03-01', [], false, 'View your progress this month', 'View progress, primary'],
  [
    '2026-03-20',
    '2026-03-01',
    ['2026-03-20'],
    false,
    "Great job! You're up-to-date for March.",
    'View progress, default',
  ],
  ['2026-04-20', '2026-03-01', ['2026-04-02'], false, "Great job! You've reviewed March.", 'See it again, default'],
  ['2026-04-20', '2026-03-01', ['2026-03-25'], false, 'View your progress for March!', 'Open review, primary'],
  ['2026-04-20', '2026-03-01', ['2026-04-02'], true, "Great job! You've reviewed March.", 'Resume, default'],
])('on %s, %s, reviewed on %j, in progress %s', (today, month, completed, isInProgress, subtitle, button) => {
  setToday(today);
  const content = getDashboardContent(parseISODate(month), monthOf(month, completed, isInProgress));
  expect([content.subtitle, `${content.buttonTitle}, ${content.buttonType}`]).toEqual([subtitle, button]);
});

// March stays on offer through 7 April, so the 3rd can open on it and the 8th no longer does.
test.each<[today: string, joined: string | undefined, lastCompleted: string[], opensOn: string]>([
  ['2026-04-03', undefined, ['2026-04-02'], '2026-04-01'],
  ['2026-04-03', undefined, ['2026-03-25'], '2026-03-01'],
  ['2026-04-03', undefined, [], '2026-03-01'],
  ['2026-04-08', undefined, [], '2026-04-01'],
  // Nobody has a month to review from before they joined.
  ['2026-04-03', '2026-04-01', [], '2026-04-01'],
  ['2026-04-03', '2026-03-01', [], '2026-03-01'],
])('on %s, joined in %s, March reviewed on %j: opens on %s', (today, joined, lastCompleted, opensOn) => {
  setToday(today);
  const all = [monthOf('2026-03-01', lastCompleted)];
  expect(toISODate(getInitialDashboardDate(all, joined ? parseISODate(joined) : undefined))).toBe(opensOn);
});

test('what was reviewed is green up to the last time, and what is waiting blue up to today', () => {
  setToday('2026-03-20');
  const month = parseISODate('2026-03-01');
  const details = monthOf('2026-03-01', ['2026-03-04', '2026-03-15']);
  const { green4, blue4 } = lightTheme.color;
  const ranges = getCalendarHighlightRanges(month, details, lightTheme);

  // Looks a day up by its midnight. The green band ends on 15 March at noon, so midnight of the
  // 15th is green and that of the 16th is blue.
  const look = (day: string) => ranges.find(({ interval }) => interval.contains(parseISODate(day)))?.backgroundColor;
  expect(['03-01', '03-15', '03-16', '03-20', '03-21'].map((day) => look(`2026-${day}`))).toEqual([
    ...[green4, green4],
    ...[blue4, blue4, undefined],
  ]);
  // The dots sit at the outer ends only, since the two bands meet at the last review.
  expect(ranges.map(({ showDotAtStart, showDotAtEnd }) => [showDotAtStart, showDotAtEnd])).toEqual([
    [true, false],
    [false, true],
  ]);
  expect(Object.keys(getCalendarIcons(month, details))).toEqual(['2026-03-04', '2026-03-15']);
});
