/*
 * Runs the prompt hook in a test app with a fixed date and prepared answers to the queries for
 * accounts, transactions and review status. A case is turned into those answers, and the app then
 * tells which modals were opened and which requests were sent. One test follows the offer through
 * to the review screen, and the table departs from the offered case in one respect at a time and
 * expects no modal.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { GET_HAS_ACCOUNTS } from '@/lib/hooks/useHasAccounts';
import { GET_YEAR_TRANSACTION_COUNT } from './documents';
import { getYearlyReviewOptions } from './useYearlyReview';
import {
  Common_SetHasDismissedYearlyReviewDocument as DISMISS,
  GetYearlyReviewStatusDocument as STATUS,
} from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { useYearlyReviewPrompt } from './useYearlyReviewPrompt';

const CHECKIN = { id: '7', reviewStartDate: '2026-01-01', lastPageIndexViewed: 1, completedAt: null };

interface Case {
  today?: string;
  joined?: string;
  isPrivate?: boolean;
  hasAccounts?: boolean;
  /** Of last year. */
  transactions?: number;
  dismissedAt?: string;
  reviewed?: 'started' | 'completed' | 'the year before';
}

async function renderPrompt(given: Case) {
  // The defaults describe a member to whom the review is offered, so a case need name nothing but
  // what differs.
  const { today = '2027-01-09', joined = '2026-11-02', isPrivate = false, hasAccounts = true } = given;
  // Noon without a zone is local time, so the date is the same wherever the tests run. setTimeout
  // stays real because the 100 ms wait below depends on it.
  jest.useFakeTimers({ now: new Date(`${today}T12:00:00`), doNotFake: ['setTimeout', 'queueMicrotask', 'nextTick'] });
  // "The year before" gives a completed check-in that starts in 2025, which must not count as an
  // answer for 2026.
  const year = {
    reviewStartDate: given.reviewed === 'the year before' ? '2025-01-01' : '2026-01-01',
    inProgressCheckin: given.reviewed === 'started' ? CHECKIN : null,
    completedCheckins: given.reviewed && given.reviewed !== 'started' ? [CHECKIN] : [],
  };
  const app = await createTestApp({
    flags: { 'yearly-review-prompt': 'on' },
    state: { user: { created_at: `${joined}T12:00:00Z` }, persistentUi: { isPrivacyMode: isPrivate } },
    answers: [
      answer(GET_HAS_ACCOUNTS, { hasAccounts }),
      answer(GET_YEAR_TRANSACTION_COUNT, { allTransactions: { totalCount: given.transactions ?? 12 } }),
      answer(STATUS, {
        userProfile: { dismissedYearlyReviewAt: given.dismissedAt ?? null },
        reviewCheckinsByMonth: given.reviewed ? [year] : [],
      }),
    ],
  });
  await renderHook(useYearlyReviewPrompt, { wrapper: app.wrapper });
  return app;
}

// Gives the next test the real clock back, even after a failure.
afterEach(() => jest.useRealTimers());

test('in January, last year’s review is offered, and opened in place of the offer', async () => {
  const { opened, requestsOf } = await renderPrompt({ reviewed: 'the year before' });
  await waitFor(() => expect(opened).toMatchObject([{ as: 'modal', routeName: 'YearlyReviewModal' }]));
  const { onViewProgress } = opened[0]?.props as { onViewProgress: () => void };
  await act(onViewProgress);
  // Without a check-in in progress, the screen gets the same props as a call with no argument.
  expect(opened[1]).toMatchObject({ routeName: 'ReviewScreen', props: getYearlyReviewOptions() });
  expect(getYearlyReviewOptions()).toMatchObject({ startDate: '2026-01-01', endDate: '2026-12-31' });
  // Viewing the progress is also stored as a dismissal, which keeps the offer from coming back.
  await waitFor(() => expect(requestsOf(DISMISS)).toHaveLength(1));
});

test.each<Case>([
  { today: '2027-02-01' },
  { joined: '2027-01-02' },
  { isPrivate: true },
  { hasAccounts: false },
  { transactions: 0 },
  { dismissedAt: '2027-01-03T10:00:00Z' },
  { reviewed: 'started' },
  { reviewed: 'completed' },
])('but not with %j', async (given) => {
  const { opened, requestsOf } = await renderPrompt(given);
  // An absence can't be waited for, so this leaves the answers time to arrive and a wrong modal
  // time to open.
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  // Shows that the hook did run, without which the empty list would prove nothing.
  expect(requestsOf(GET_HAS_ACCOUNTS)).toHaveLength(1);
  expect(opened).toEqual([]);
});
