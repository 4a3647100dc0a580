/*
 * Checks that the filters of the cash-flow screens stay true while they are kept: a detail of the
 * current period moves on when that period ends, and a deleted business disappears from the query.
 * Both tests run the real hooks inside a test app, and each compares two uses of them side by
 * side.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { Mobile_GetGoneRecordsDocument } from '@common/generated/graphql';
import { MS_PER_MINUTE } from '@common/constants/time';
import { passTime } from '@test/passTime';
import { answer, createTestApp } from '@test/renderWithApp';
import { useCashFlowFilters } from './cashFlow/useCashFlowFilters';
import { useCashFlowDetailFilters } from './useCashFlowDetailFilters';

test('whoever looks at the current period of a detail goes on with the next one', async () => {
  const { wrapper } = await createTestApp();
  // Months count from zero, so this is 31 December 2026 at 23:58. The three minutes that pass
  // below lead to 00:01 on 1 January 2027.
  jest.useFakeTimers({ now: new Date(2026, 11, 31, 23, 58) });
  const { result } = await renderHook(
    () => [
      useCashFlowDetailFilters({ initialTimeframe: 'month', initialStartDate: '2026-12-01' }),
      useCashFlowDetailFilters({ initialTimeframe: 'quarter', initialStartDate: '2026-07-01' }),
    ],
    { wrapper },
  );
  const readPeriods = () => result.current.map(({ startDate, endDate }) => [startDate, endDate]);
  // This quarter was already over at the start, so it has to stay where it is while the month
  // moves on.
  const past = ['2026-07-01', '2026-09-30'];
  expect(readPeriods()).toEqual([['2026-12-01', '2026-12-31'], past]);
  await passTime(3 * MS_PER_MINUTE);
  expect(readPeriods()).toEqual([['2027-01-01', '2027-01-31'], past]);
  jest.useRealTimers();
});

test('the cash-flow screens drop a deleted business from their filters', async () => {
  const { wrapper } = await createTestApp({
    answers: [answer(Mobile_GetGoneRecordsDocument, { goneRecords: ['deleted'] })],
  });
  // The second id is the one that the answer above reports as gone.
  const kept = ['studio', 'deleted'];
  const { result } = await renderHook(
    () => [
      useCashFlowFilters({ businessEntities: kept.map((value) => ({ value })) }).filters,
      useCashFlowDetailFilters({
        initialTimeframe: 'month',
        incomingTransactionFilters: { businessEntitySet: { businessEntityIds: kept } },
      }).cashFlowQueryFilters,
    ],
    { wrapper },
  );
  // One hook gets the businesses as options and the other as a businessEntitySet, yet both have to
  // arrive at this same query input.
  const filters = { businessEntitySet: { businessEntityIds: ['studio'], includeUnassigned: false } };
  // The gone records come from a query, so the deleted id may still be there in the first renders.
  await waitFor(() => expect(result.current).toEqual([filters, filters]));
});
