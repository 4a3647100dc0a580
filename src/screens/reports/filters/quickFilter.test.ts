/*
 * Checks the quick filter of the reports in three parts: the pure removal of filter values, the
 * hook that holds the selection, and the labels of date ranges. The removal and the labels are
 * tables of cases, while the hook goes through one sequence in which each step starts from the
 * state that the last one left.
 */
import { act, renderHook } from '@testing-library/react-native';
import { formatBucketLabel } from './formatBucketLabel';
import { removeQuickViewFilterValues, useReportsQuickFilter, type QuickViewFilters } from './useReportsQuickFilter';

const DATES = { startDate: '2026-01-01', endDate: '2026-01-31' };
/**
 * No ids together with includeUnassigned stands for the household alone. Removing it switches off
 * includeUnassigned and leaves the ids of businesses as they are.
 */
const HOUSEHOLD = { businessEntityIds: [], includeUnassigned: true };

test.each<[QuickViewFilters, QuickViewFilters, QuickViewFilters]>([
  // current, removed, left
  [{ categories: ['a', 'b'], ...DATES }, { categories: ['a'] }, { categories: ['b'], ...DATES }],
  [{ categories: ['b'], ...DATES }, DATES, { categories: ['b'] }],
  [DATES, { startDate: '2025-01-01' }, DATES],
  [
    { businessEntitySet: { businessEntityIds: ['shop'], includeUnassigned: true } },
    { businessEntitySet: HOUSEHOLD },
    { businessEntitySet: { businessEntityIds: ['shop'], includeUnassigned: false } },
  ],
  [{ businessEntitySet: HOUSEHOLD }, { businessEntitySet: HOUSEHOLD }, {}],
])('%j without %j is %j', (current, removed, left) => {
  expect(removeQuickViewFilterValues(current, removed)).toEqual(left);
});

test('a second press, the last chip and a new report each end the selection', async () => {
  const { result, rerender } = await renderHook(
    ({ filters }: { filters: object }) => useReportsQuickFilter({ resetDeps: [filters] }),
    { initialProps: { filters: { tags: ['a'] } } },
  );
  // The id and the filters are the same on each call, so a call on an existing selection counts as
  // a second press and ends it.
  const select = () => act(() => result.current.select('bar', DATES));

  await select();
  expect(result.current).toMatchObject({ selectedDatumId: 'bar', hasQuickViewFilters: true });
  await select();
  expect(result.current.selectedDatumId).toBeNull();

  await select();
  // DATES holds both keys of the selection, so no filter is left and the id goes with them.
  await act(() => result.current.remove(DATES));
  expect(result.current.selectedDatumId).toBeNull();

  await select();
  // A new object with the same content gives the same reset key, so the selection stays. Only the
  // changed tag in the next render ends it.
  await rerender({ filters: { tags: ['a'] } });
  expect(result.current.selectedDatumId).toBe('bar');
  await rerender({ filters: { tags: ['b'] } });
  expect(result.current.selectedDatumId).toBeNull();
});

test.each([
  ['2026-01-01', '2026-12-31', '2026'],
  ['2026-01-01', '2026-03-31', 'Q1 2026'],
  ['2026-04-01', '2026-04-30', 'Apr 2026'],
  ['2026-04-10', '2026-04-30', 'Apr 10 - Apr 30, 2026'],
  ['2026-04-01', '2026-05-31', 'Apr 1 - May 31, 2026'],
])('%s to %s reads "%s"', (startDate, endDate, label) => {
  expect(formatBucketLabel(startDate, endDate)).toBe(label);
});
