/*
 * Follows the card through turning tracking on, waiting for a score, pausing and ageing. Answers
 * are replaced while the card is mounted, and a fake clock drives its polling, so minutes of
 * waiting pass at once. The signed-in member and another one have different scores, which shows
 * whose figure is on the screen.
 */
import { screen, userEvent, waitFor } from '@testing-library/react-native';
import {
  GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS as GET_SCORES,
  MUTATION_TOGGLE_CREDIT_SCORE_TRACKING as TOGGLE,
} from '@/screens/creditScore/documents';
import { CreditScoreTrackingStatus } from '@common/generated/graphql';
import { passTime } from '@test/passTime';
import { answer, renderWithApp } from '@test/renderWithApp';
import { CreditScoreDashboardCard } from './CreditScoreDashboardCard';

const { ENABLED, PAUSED } = CreditScoreTrackingStatus;

const USERS = [
  { id: 'me', displayName: 'Alex' },
  { id: 'sam', displayName: 'Sam' },
];

/**
 * The query and the mutation answer with the same id, so both speak of one link.
 */
const toLink = (creditScoreTrackingStatus: CreditScoreTrackingStatus) => ({ id: 'link', creditScoreTrackingStatus });

/**
 * Leaving out the status means that there is no link yet. Scores are given by user id, and all
 * carry the same report date, which the tests set against their own clock.
 */
const scores = (status?: CreditScoreTrackingStatus, byUser: Record<string, number> = {}, users = USERS) =>
  answer(GET_SCORES, {
    me: { id: 'me' },
    myHousehold: { id: 'home', users },
    spinwheelUser: status ? toLink(status) : null,
    creditScoreSnapshots: Object.entries(byUser).map(([id, score]) => ({
      score,
      reportedDate: '2026-03-05',
      user: { id },
    })),
  });

// Fake timers would otherwise leak into the next test.
afterEach(() => jest.useRealTimers());

test("turns tracking on, and waits for the member's own first score", async () => {
  // Thirteen days after the report date, so the score still counts as current.
  jest.useFakeTimers({ now: new Date('2026-03-18T12:00:00') });
  const { setAnswer, requestsOf } = await renderWithApp(<CreditScoreDashboardCard />, {
    answers: [
      scores(undefined, { sam: 790 }),
      answer(TOGGLE, { toggleCreditScoreTracking: { spinwheelUser: toLink(ENABLED) } }),
    ],
  });
  const enable = await screen.findByRole('button', { name: 'Enable credit score' });
  // Set before the press, so whatever is fetched after the switch already finds tracking on. There
  // is still no score of the member's own.
  setAnswer(scores(ENABLED, { sam: 791 }));
  await userEvent.setup({ advanceTimers: jest.advanceTimersByTime }).press(enable);
  expect(requestsOf(TOGGLE)).toMatchObject([{ isEnabled: true }]);
  // The other member's score has arrived by now, but it must not end the wait.
  await passTime(3000);
  expect(screen.getByText("We're preparing your credit data")).toBeOnTheScreen();

  setAnswer(scores(ENABLED, { sam: 791, me: 745 }));
  // Long enough for the card to ask again by itself and find the new score.
  await passTime(2500);
  expect(screen.getByText('745')).toBeOnTheScreen();
  expect(screen.getByText('Great · Mar 5')).toBeOnTheScreen();
  // Polling has to stop once the score is there: ten more seconds bring no further request.
  const count = requestsOf(GET_SCORES).length;
  await passTime(10_000);
  expect(requestsOf(GET_SCORES)).toHaveLength(count);
});

// No score ever comes here. After 65 seconds the card has to explain the delay instead of just
// waiting on.
test('the wait for a score ends in words', async () => {
  jest.useFakeTimers();
  await renderWithApp(<CreditScoreDashboardCard />, { answers: [scores(ENABLED)] });
  await passTime(65_000);
  expect(screen.getByText(/taking longer than usual/)).toBeOnTheScreen();
});

// The member's own score is in the answer and still must not show. The other one is missing at
// first only because its section is folded, as the press then proves.
test('paused tracking hides what is known, but not the others', async () => {
  await renderWithApp(<CreditScoreDashboardCard />, { answers: [scores(PAUSED, { me: 745, sam: 790 })] });
  expect(await screen.findByRole('button', { name: 'Resume credit score tracking' })).toBeOnTheScreen();
  expect(screen.queryByText('745')).toBeNull();
  expect(screen.queryByText('790')).toBeNull();
  await userEvent.press(screen.getByRole('button', { name: 'Other household members' }));
  expect(screen.getByText('790')).toBeOnTheScreen();
});

// April 9 is 35 days after the report of March 5, and the card has to say so. The list of users
// holds just the member, so there is no section for others to unfold.
test('an old score is said to be out of date, and somebody alone has no others', async () => {
  jest.useFakeTimers({ now: new Date('2026-04-09T12:00:00') });
  await renderWithApp(<CreditScoreDashboardCard />, { answers: [scores(ENABLED, { me: 745 }, USERS.slice(0, 1))] });
  await waitFor(() => expect(screen.getByText(/may not be up to date/)).toBeOnTheScreen());
  expect(screen.queryByText('Other household members')).toBeNull();
});
