/*
 * Tests the hook that holds a list's filters, the filter screens and the helpers for date ranges.
 * The hook and the screens run inside a test app, whose store also serves to open deep links. The
 * date helpers are called directly with tables of cases, and the screens are driven through their
 * accessible roles and names.
 */
import { act, fireEvent, renderHook, screen, waitFor } from '@testing-library/react-native';
import { CommandName } from '@/navigation/layer/types';
import { getOpenedDeepLink } from '@/state/linking/selectors';
import { setOpenedDeepLink } from '@/state/linking/slice';
import { Timeframe, TransactionOrdering } from '@common/generated/graphql';
import { ALL_TIME_INDEX, getDefaultShortcuts } from '@common/lib/transactionFilters/dateRangeShortcuts';
import { INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS as REVIEW_FILTERS } from '@common/lib/transactionFilters/formValues';
import { createTestApp, renderWithApp } from '@test/renderWithApp';
import { AmountFilterScreen } from './AmountFilterScreen';
import { getEffectivePatch, isShortcutActive } from '@common/lib/transactionFilters/dateRangePatch';
import { DateRangeSelectorScreen } from './DateRangeSelectorScreen';
import { FilterTransactionsScreen } from './FilterTransactionsScreen';
import { useTransactionFilters } from './useTransactionFilters';

/**
 * Throws when there is no such button, so a lookup also checks that it is there. Checks for
 * absence need queryByRole instead.
 */
const button = (name: string) => screen.getByRole('button', { name });

describe("a list's filters", () => {
  test("a link's filters replace the present ones, once", async () => {
    // The screen is shown as a root, because a pushed list ignores links.
    const { wrapper, store } = await createTestApp({ navigation: { commandUsedToShowScreen: CommandName.SetRoot } });
    const { result } = await renderHook(() => useTransactionFilters(), { wrapper });
    // The result of act is awaited by the callers, so the effect that takes the link out of the
    // store has run before the next step.
    const openLink = (query: Record<string, string>) =>
      act(() => void store.dispatch(setOpenedDeepLink({ path: 'transactions', query })));

    // The two links set different fields on purpose. If the second were merged into the first, the
    // tag would remain beside the account and the count would not be 1.
    await openLink({ tags: 't1' });
    await openLink({ accounts: 'a1' });

    expect(result.current).toMatchObject({ filters: { accounts: ['a1'] }, filterCount: 1 });
    expect(getOpenedDeepLink(store.getState())).toBeNull();
  });

  test('overrides are not counted and outlast a clearing', async () => {
    const { wrapper } = await createTestApp();
    // The count of 2 comes from the two categories; the account is part of the defaults and adds
    // nothing.
    const args = { categories: 'c1,c2', overrideFilters: { accounts: [{ value: 'a1' }] } };
    const { result } = await renderHook(() => useTransactionFilters(args), { wrapper });
    expect(result.current.filterCount).toBe(2);

    // Clearing returns to the defaults, which include the override, so the account is still in the
    // query while the count drops to 0.
    await act(() => result.current.clearFilters());
    expect(result.current).toMatchObject({ filters: { accounts: ['a1'] }, filterCount: 0 });
  });
});

test('in a review, "Clear all" restores its range and keeps to what needs review', async () => {
  const onChange = jest.fn();
  await renderWithApp(
    <FilterTransactionsScreen
      filters={REVIEW_FILTERS}
      defaultFilters={REVIEW_FILTERS}
      allowClearingNeedsReview={false}
      orderBy={TransactionOrdering.DATE}
      setOrderBy={jest.fn()}
      onChange={onChange}
    />,
  );
  // The form still equals its defaults, so there is nothing to clear.
  expect(button('Clear all')).toBeDisabled();

  await fireEvent.press(screen.getByRole('radio', { name: 'Anyone' }));
  // The reviewer group would offer its own "Clear" now, were it not for allowClearingNeedsReview.
  // The name has to match in full, so "Clear all" does not count.
  expect(screen.queryByRole('button', { name: 'Clear' })).toBeNull();
  await fireEvent.press(button('Clear all'));
  await waitFor(() => expect(onChange).toHaveBeenCalledWith(REVIEW_FILTERS));
});

describe('date ranges', () => {
  const custom = { startDate: '2024-01-01', endDate: '2024-01-31' };
  // Index 3 is "Last 60 days" and not all time, so a result that falls back to the given patch can
  // be told from one that falls back to all time.
  const cleared = { dateRangeShortcut: 3 };

  // Each row holds what came in, the two edited dates and the expected patch: untouched dates keep
  // the range, emptied ones give the cleared patch, and a new date replaces shortcut 2.
  test.each([
    [custom, '2024-01-01', '2024-01-31', custom],
    [custom, '', '', cleared],
    [{ dateRangeShortcut: 2 }, '2024-02-01', '', { dateRangeShortcut: ALL_TIME_INDEX, startDate: '2024-02-01' }],
  ])('%j with the dates "%s" and "%s" gives %j', (incoming, start, end, patch) => {
    expect(getEffectivePatch(incoming, { start, end }, cleared)).toEqual(patch);
  });

  // Custom dates mark no quick range, even though they carry the all time index. A period of one
  // month without the current one is recognised as "Last month" without any index.
  test.each([
    [{ dateRangeShortcut: 3 }, ['Last 60 days']],
    [{ ...custom, dateRangeShortcut: ALL_TIME_INDEX }, []],
    [{ timeframePeriod: { unit: Timeframe.MONTH, value: 1, includeCurrent: false } }, ['Last month']],
  ])('%j marks %j', (patch, titles) => {
    // The index is the position in the full list, which is what dateRangeShortcut refers to.
    const active = getDefaultShortcuts().filter((shortcut, index) => isShortcutActive(patch, shortcut, index));
    expect(active.map(({ title }) => title)).toEqual(titles);
  });

  test('a start after the end is not applied until one of them is cleared', async () => {
    const onSubmit = jest.fn();
    await renderWithApp(<DateRangeSelectorScreen startDate="2024-02-01" endDate="2024-01-01" onSubmit={onSubmit} />);
    expect(screen.getByText('Start date must be before end date')).toBeOnTheScreen();
    expect(button('Apply')).toBeDisabled();

    // With one date left there is nothing to compare, so the error goes and Apply is enabled
    // again.
    await fireEvent.press(button('Clear end date'));
    await fireEvent.press(button('Apply'));
    expect(onSubmit).toHaveBeenCalledWith({ dateRangeShortcut: ALL_TIME_INDEX, startDate: '2024-02-01' });
  });
});

// The first case lacks an upper bound, and the second has one of 20 that lies below the lower
// bound of 50.
test.each([{ value: 50 }, { value: 50, betweenValueMax: 20 }])(
  'a "Between" of %j cannot be applied',
  async (bounds) => {
    await renderWithApp(
      <AmountFilterScreen values={{ amounts: { filter: 'Between', ...bounds } }} setValues={jest.fn()} />,
    );
    expect(button('Apply')).toBeDisabled();
  },
);
