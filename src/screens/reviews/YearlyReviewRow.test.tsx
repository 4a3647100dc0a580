/*
 * Mounts the row in a test app under a fixed date, with both queries answered from the arguments
 * of `renderRow`. The first table presses the button found by its title and compares the route and
 * options that open. The second expects no row at all.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { GET_HAS_ACCOUNTS } from '@/lib/hooks/useHasAccounts';
import { GetYearlyReviewStatusDocument as STATUS } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { getYearlyReviewOptions } from './useYearlyReview';
import { YearlyReviewRow } from './YearlyReviewRow';

const makeCheckin = (lastPageIndexViewed: number) => ({
  ...{ id: '7', reviewStartDate: '2026-01-01', completedAt: null },
  lastPageIndexViewed,
});

function renderRow(year: object | null, today = '2027-01-09') {
  // The three names left real are those that pending answers and presses wait on. A time without a
  // zone is read as local, so midday keeps the date the same everywhere.
  jest.useFakeTimers({ now: new Date(`${today}T12:00:00`), doNotFake: ['setTimeout', 'queueMicrotask', 'nextTick'] });
  return renderWithApp(<YearlyReviewRow />, {
    flags: { 'yearly-review-prompt': 'on' },
    state: { user: { created_at: '2026-11-02T12:00:00Z' } },
    answers: [
      answer(GET_HAS_ACCOUNTS, { hasAccounts: true }),
      answer(STATUS, {
        userProfile: { dismissedYearlyReviewAt: null },
        reviewCheckinsByMonth: year ? [{ reviewStartDate: '2026-01-01', ...year }] : [],
      }),
    ],
  });
}

// Gives the next test the real clock back, even after a failure.
afterEach(() => jest.useRealTimers());

test.each([
  // The X of the offer begins a pass without a page.
  ['Open review', makeCheckin(0), []],
  ['Resume', makeCheckin(3), []],
  ['See it again', null, [makeCheckin(9)]],
])('"%s" leads back to last year’s review', async (name, inProgressCheckin, completedCheckins) => {
  const { opened } = await renderRow({ inProgressCheckin, completedCheckins });
  await userEvent.press(await screen.findByRole('button', { name }));
  expect(screen.getByText('2026’s review')).toBeOnTheScreen();
  expect(opened).toMatchObject([{ routeName: 'ReviewScreen', props: getYearlyReviewOptions(inProgressCheckin) }]);
});

// With null, no check-in is found, so nothing counts as answered. The second case could be
// resumed, but 1 February is out of season.
test.each([
  [null, '2027-01-09'],
  [{ inProgressCheckin: makeCheckin(3), completedCheckins: [] }, '2027-02-01'],
])('not for %j on %s', async (year, today) => {
  await renderRow(year, today);
  expect(screen.queryByText('2026’s review')).toBeNull();
});
