/*
 * Runs the review screen against prepared answers and checks what is shown, which check-in
 * requests go out and which routes are opened. A test hands its own answers to renderReview, where
 * they take the place of the defaults for the same document. Creating a check-in is left
 * unanswered by default, so tests that look at updates pass a known id or answer the creation
 * themselves.
 */
import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import {
  Mobile_CreateReviewCheckinMutationDocument as CREATE,
  Mobile_UpdateReviewCheckinMutationDocument as UPDATE,
  type ReviewQueryQuery,
} from '@common/generated/graphql';
import type { DeepPartial } from '@common/mocks/types';
import { answer, never, renderWithApp } from '@test/renderWithApp';
import { announceChanges } from '@/lib/graphQl/changes';
import { REVIEW_QUERY } from '../documents';
import { ReviewScreen, type ReviewScreenProps } from './ReviewScreen';

jest.mock('react-native-reanimated', () => ({
  __esModule: true,
  ...jest.requireActual<object>('react-native-reanimated'),
  // Leaves the dots of the loading view without their endless animation.
  useReducedMotion: () => true,
}));

const MONTH = { startDate: '2026-03-01', endDate: '2026-03-31' };

/**
 * The title doubles as analyticsName and as the text by which the tests recognise a page.
 */
const toPage = (title: string) => ({
  analyticsName: title,
  hideFooter: false,
  background: null,
  blocks: [],
  header: { __typename: 'PageTitleBlock' as const, header: null, title, subtitle: null, link: null },
});

/**
 * Three pages, so index 2 is the last.
 */
const reply = (hasSeenTour = true): DeepPartial<ReviewQueryQuery> => ({
  review: { pages: ['One', 'Two', 'Three'].map(toPage) },
  userProfile: { hasSeenWeeklyReviewTour: hasSeenTour },
});

const next = () => userEvent.press(screen.getByRole('button', { name: 'Next' }));

/** Its check-in isn't answered, since that is a change, which loads the pages once more. */
const renderReview = (props: Partial<ReviewScreenProps> = {}, ...answers: ReturnType<typeof answer>[]) =>
  renderWithApp(<ReviewScreen {...MONTH} {...props} />, {
    answers: [answer(REVIEW_QUERY, reply()), answer(CREATE, never), ...answers],
  });

test('what is read before the check-in has its id is noted once it has, as far as it still matters', async () => {
  // Replaced at once by the promise's own resolve, since a promise runs its executor
  // synchronously. Calling it later lets the creation answer.
  let begin: (id: string) => void = () => {};
  const created = new Promise<string>((resolve) => (begin = resolve));
  const { requestsOf, opened } = await renderReview(
    {},
    answer(CREATE, async () => ({ createReviewCheckin: { checkin: { id: await created } } })),
  );
  await screen.findByText('One');
  await next();
  expect(screen.getByText('Two')).toBeOnTheScreen();
  await next();
  // toEqual passes over undefined properties, so the reviewType of a monthly review needn't be
  // listed.
  expect(requestsOf(CREATE)).toEqual([{ input: { reviewStartDate: '2026-03-01' } }]);
  expect(requestsOf(UPDATE)).toEqual([]);

  // Both page turns were waiting for this id. The write for index 1 finds a newer change and sends
  // nothing, so only index 2 is noted.
  begin('7');
  await waitFor(() => expect(requestsOf(UPDATE)).toEqual([{ input: { id: '7', lastPageIndexViewed: 2 } }]));
  // On the last page, Next completes the review instead of turning.
  await next();
  await waitFor(() => expect(requestsOf(UPDATE)).toHaveLength(2));
  expect(requestsOf(UPDATE)[1]).toEqual({ input: { id: '7', completed: true } });
  expect(opened).toMatchObject([{ as: 'push', routeName: 'ReviewSuccessScreen', props: { startDate: '2026-03-01' } }]);
});

test('goes on where it was left, also if there are fewer pages by now', async () => {
  // Index 9 is clamped to 2, the last of three pages, and Previous counts from there to 1.
  const { requestsOf } = await renderReview({ checkin: { id: '7', lastPageIndexViewed: 9 } });
  expect(await screen.findByText('Three')).toBeOnTheScreen();
  await userEvent.press(screen.getByRole('button', { name: 'Previous' }));
  expect(screen.getByText('Two')).toBeOnTheScreen();
  await waitFor(() => expect(requestsOf(UPDATE)).toEqual([{ input: { id: '7', lastPageIndexViewed: 1 } }]));
  expect(requestsOf(CREATE)).toEqual([]);
});

test('a yearly review ends by closing, with the X as well, and has no introduction', async () => {
  // Begins on the last page, where the X completes a yearly review. The flag is unset, so a
  // monthly review would open the introduction here.
  const { requestsOf, opened, close } = await renderReview(
    { isYearlyReview: true, checkin: { id: '7', lastPageIndexViewed: 2 } },
    answer(REVIEW_QUERY, reply(false)),
  );
  await screen.findByText('Three');
  await userEvent.press(screen.getByRole('button', { name: 'Close' }));
  await waitFor(() => expect(requestsOf(UPDATE)).toEqual([{ input: { id: '7', completed: true } }]));
  expect(close).toHaveBeenCalledWith('dismissModal');
  expect(opened).toEqual([]);
});

test('tells what the partner changes meanwhile', async () => {
  const { setAnswer } = await renderReview();
  await screen.findByText('One');
  // The first answer is already on the screen. The announced change makes it ask again and get
  // this one.
  setAnswer(answer(REVIEW_QUERY, { ...reply(), review: { pages: [toPage('Another')] } }));
  await act(() => Promise.resolve(announceChanges('transactions')));
  expect(await screen.findByText('Another')).toBeOnTheScreen();
});

test('tells once what a review is', async () => {
  const { opened } = await renderReview({}, answer(REVIEW_QUERY, reply(false)));
  await screen.findByText('One');
  await waitFor(() => expect(opened).toMatchObject([{ as: 'modal', routeName: 'ReviewIntroModal' }]));
});

test('without pages, it can be tried again and closed', async () => {
  const { setAnswer, close } = await renderReview({}, answer(REVIEW_QUERY, new Error('Down')));
  const retry = await screen.findByRole('button', { name: 'Try again' });
  // There is no page, so the X only closes. The screen stays mounted in the test, and the retry
  // can follow.
  await userEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(close).toHaveBeenCalled();
  setAnswer(answer(REVIEW_QUERY, reply()));
  await userEvent.press(retry);
  expect(await screen.findByText('One')).toBeOnTheScreen();
});
