/*
 * Runs the selection hook through sequences of small steps and compares which of four rows end up
 * checked. The steps of a case share one `act`, as quick presses before a render would.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useBulkUpdateTransactionState, type BulkSelectionState } from './useBulkUpdateTransactionState';

/**
 * As many ids as the `totalCount` of 4 in the tests, so that "all" and the checked rows can be
 * compared.
 */
const IDS = ['a', 'b', 'c', 'd'];

type Step = (selection: BulkSelectionState) => void;
const all: Step = ({ selectAll }) => selectAll();
const press =
  (id: string): Step =>
  ({ toggleTransaction }) =>
    toggleTransaction(id);
const set =
  (ids: string[], on: boolean): Step =>
  ({ setTransactions }) =>
    setTransactions(ids, on);

// The third column lists the checked ids in order. In "all but the excluded", selecting all drops
// the earlier press, b and c are then excluded, and pressing c takes it back in: "acd".
test.each<[string, Step[], string, boolean?]>([
  ['presses in one burst all count', [press('a'), press('b'), press('a'), press('c')], 'bc'],
  ['a group adds nothing twice', [press('a'), set(['a', 'b'], true), set(['d'], false)], 'ab'],
  ['all but the excluded', [press('a'), all, set(['b', 'c'], false), press('c')], 'acd'],
  ['a single choice replaces the one before', [press('a'), press('b')], 'b', true],
  ['a single choice can be taken back', [press('a'), press('a')], '', true],
])('%s', async (...[, steps, checked, singleSelectionMode]) => {
  const { result } = await renderHook(() => useBulkUpdateTransactionState({ totalCount: 4, singleSelectionMode }));
  // No step sees a render in between, so this passes only if the actions build on the latest state
  // and not on the rendered one.
  await act(() => steps.forEach((step) => step(result.current)));

  expect(IDS.filter(result.current.isChecked).join('')).toBe(checked);
  expect(result.current.totalSelected).toBe(checked.length);
});

test('excluding the last one ends "all", so that later arrivals are not selected', async () => {
  const { result } = await renderHook(() => useBulkUpdateTransactionState({ totalCount: 4 }));
  // Four exclusions out of four empty the selection altogether, including the list of exclusions.
  await act(() => [all, set(IDS, false)].forEach((step) => step(result.current)));
  expect(result.current).toMatchObject({ isAllSelected: false, excludedTransactions: [], totalSelected: 0 });
});
