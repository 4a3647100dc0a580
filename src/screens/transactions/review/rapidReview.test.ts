/*
 * Tests the review hooks together against faked GraphQL answers, without drawing any card.
 * `startReview` sets up an app whose list honours `excludeIds`, and the tests then review, skip
 * and undo through the hooks' own functions. They check the ids left on the stack as well as the
 * requests sent, since paging and undo must hold on both sides.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { range } from 'es-toolkit';
import { analyticsMessages } from '@/lib/analytics/pipeline';
import { setRapidTransactionReviewFilters } from '@/state/persistentUi/slice';
import {
  Common_MarkTransactionAsReviewedDocument as MARK,
  Mobile_RapidTransactionReviewScreenDocument as LIST,
} from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { WITH_HIDDEN } from '../waitingFilters';
import { useRapidTransactionReviewData } from './useRapidTransactionReviewData';
import { useRapidTransactionReviewFilters } from './useRapidTransactionReviewFilters';
import { useReviewDecisions } from './useReviewDecisions';

const FILTERS = { needsReview: true };
const REVIEWED_AT = '2025-03-14T12:00:00Z';

const marked = (id: string, reviewed: boolean) => ({
  updateTransaction: { transaction: { id, needsReview: !reviewed, reviewedAt: reviewed ? REVIEWED_AT : null } },
});

/**
 * Joins the hooks as they depend on each other: the decisions' `decidedIds` and `returnedIds` are
 * options of the list.
 */
function useReview() {
  const decisions = useReviewDecisions();
  const data = useRapidTransactionReviewData({ filters: FILTERS, ...decisions });
  return { ...decisions, ...data, ids: data.transactions.map(({ id }) => id) };
}

/** The transactions "0", "1"... wait for review. */
async function startReview(count: number) {
  const app = await createTestApp({
    answers: [
      answer(LIST, ({ filters }) => {
        // Excluded ids are dropped before the total is taken and the page is cut, so a later
        // request gets the first 50 of what remains.
        const ids = range(count)
          .map(String)
          .filter((id) => !filters?.excludeIds?.includes(id));
        return {
          allTransactions: {
            totalCount: ids.length,
            results: ids.slice(0, 50).map((id) => ({ id, reviewedAt: null })),
          },
        };
      }),
      answer(MARK, ({ input }) => marked(input.id, !!input.reviewed)),
    ],
  });
  const { result } = await renderHook(useReview, { wrapper: app.wrapper });
  // Waits for the first page, so `count` must be at least 1.
  await waitFor(() => expect(result.current.ids).not.toEqual([]));
  return { ...app, result };
}

test('the next page comes when five cards are left, and an undone card still returns to the top', async () => {
  const { result, requestsOf } = await startReview(52);

  // Skipping 0 to 43 leaves 44 to 49 of the first page: six cards, one above the mark that fetches
  // more.
  await act(() => range(44).forEach((id) => result.current.skip(String(id))));
  expect(requestsOf(LIST)).toHaveLength(1);

  // Now five are left, and 52 - 50 = 2 are still unfetched. The next request excludes 0 to 44 and
  // brings 45 to 51.
  await act(() => result.current.review('44'));
  await waitFor(() => expect(result.current.ids).toEqual(['45', '46', '47', '48', '49', '50', '51']));

  // The first undo takes back the review of 44, the second the skip of 43. Neither is in the new
  // page, so they show only because returned cards are laid on top.
  await act(() => result.current.history.undoAction());
  await act(() => result.current.history.undoAction());
  expect(result.current.ids.slice(0, 3)).toEqual(['43', '44', '45']);
  expect(requestsOf(LIST)).toHaveLength(2);
  expect(requestsOf(MARK).at(-1)).toEqual({ input: { id: '44', needsReview: true } });
});

test.each([
  ['payload', { updateTransaction: { transaction: null, errors: { message: 'No.' } } }],
  ['silent', marked('0', false)],
  ['network', new Error('Down')],
])('a review that fails (%s) brings the last card back', async (errorType, reply) => {
  const { result, setAnswer } = await startReview(1);
  // Replaced only after the list has loaded, so that just the review meets the failure.
  setAnswer(answer(MARK, reply));

  await act(() => result.current.review('0'));

  // The card had already left the stack, so this checks that the failure reverts everything: the
  // card, the count and the undo step.
  expect(result.current).toMatchObject({
    ids: ['0'],
    isComplete: false,
    reviewedCount: 0,
    history: { historySize: 0 },
  });
  expect(analyticsMessages.getRecent().at(-1)).toMatchObject({ properties: { transactionId: '0', errorType } });
});

test('an undo waits for the review that it takes back, and does not hold if it fails', async () => {
  const { result, setAnswer, requestsOf } = await startReview(2);
  let confirm = () => {};
  // Keeps the review unanswered until `confirm` is called.
  setAnswer(answer(MARK, () => new Promise((reply) => (confirm = () => reply(marked('0', true))))));

  await act(() => void result.current.review('0'));
  await act(() => result.current.history.undoAction());
  // The card is back at once, though only one write has gone out: the undo's own request is still
  // waiting.
  expect(result.current.ids).toEqual(['0', '1']);
  expect(requestsOf(MARK)).toHaveLength(1);

  // Set before `confirm`, because the undo's request goes out once the review is answered.
  setAnswer(answer(MARK, new Error('Down')));
  await act(() => confirm());
  // The failed undo leaves the card reviewed, and its decision returns to the history so that it
  // can be undone again.
  await waitFor(() => expect(result.current).toMatchObject({ ids: ['1'], history: { historySize: 1 } }));
});

test('what the dashboard asks for is no filter of the person’s own', async () => {
  const { wrapper, store } = await createTestApp();
  const { result } = await renderHook(() => useRapidTransactionReviewFilters(WITH_HIDDEN), { wrapper });
  expect(result.current).toMatchObject({ filters: WITH_HIDDEN, filterCount: 0 });
  // Stored directly and not through the filter modal, so the caller's filters stay in force and
  // only the search counts.
  await act(() => void store.dispatch(setRapidTransactionReviewFilters({ search: 'cafe' })));
  expect(result.current).toMatchObject({ filters: { ...WITH_HIDDEN, search: 'cafe' }, filterCount: 1 });
});
