/*
 * Runs the hook against a prepared answer, then changes that answer and announces a change, to
 * show that the filters are cleaned at first and again later.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { announceChanges } from '@/lib/graphQl/changes';
import { Mobile_GetGoneRecordsDocument } from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { useExistingFilters } from './useExistingFilters';

test('kept filters lose what is gone, also what goes while their screen is open', async () => {
  const setGone = (...goneRecords: string[]) => answer(Mobile_GetGoneRecordsDocument, { goneRecords });
  const { wrapper, setAnswer } = await createTestApp({ answers: [setGone('2')] });
  const optionsOf = (...values: string[]) => values.map((value) => ({ value }));
  // Mixes the shapes that filters come in: plain text, flags, null, lists of options and lists of
  // bare ids.
  const kept = {
    search: 'rent',
    isSplit: true,
    tags: null,
    accounts: optionsOf('1', '2'),
    categories: optionsOf('3'),
    categoryGroups: ['2', '4'],
    needsReview: true,
    needsReviewByUser: '5',
  };
  // Id '2' leaves both the options and the bare ids, while '3' is still there.
  const left = { ...kept, accounts: optionsOf('1'), categoryGroups: ['4'] };
  const { result } = await renderHook(() => useExistingFilters(kept), { wrapper });
  await waitFor(() => expect(result.current).toEqual(left));

  setAnswer(setGone('2', '3', '5'));
  // The new answer is not seen until this announcement makes the hook ask again.
  announceChanges('categories', 'household');
  // '5' is the reviewer, so both review filters become null, whereas a list that loses its last
  // entry becomes [].
  const withoutReview = { needsReview: null, needsReviewByUser: null };
  await waitFor(() => expect(result.current).toEqual({ ...left, categories: [], ...withoutReview }));
});
