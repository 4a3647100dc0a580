/*
 * Tests the hooks of this folder on fake timers, so that delays, overlapping runs and the turn of
 * a month happen exactly when a test lets time pass. Most tests render one hook, change its input
 * or call what it returns, move the clock, and read `result.current`. The order of these steps is
 * what is being tested, since the hooks differ mainly in what they do when something new comes
 * before the old has ended.
 */
import { passTime } from '@test/passTime';
import { act, renderHook } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { MS_PER_MINUTE } from '@common/constants/time';

import { useDebounce } from './useDebounce';
import { useItemArray } from './useItemArray';
import { useLoading } from './useLoading';
import { useMemoAsync } from './useMemoAsync';
import { useScreenRetry } from './useScreenRetry';
import { useShownMonth } from './useShownMonth';
import { useTimeoutIf } from './useTimeoutIf';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Settles on the faked clock, so `passTime` decides when, and in which order, such promises
 * resolve.
 */
const after = <T>(ms: number, value: T) => new Promise<T>((resolve) => setTimeout(() => resolve(value), ms));

test('useTimeoutIf starts a full delay each time its condition turns true', async () => {
  const callback = jest.fn();
  // The arrow function is new at every render, so the test also shows that a changed callback does
  // not restart the delay.
  const { rerender } = await renderHook((isOn: boolean) => useTimeoutIf(() => callback(), 100, isOn), {
    initialProps: true,
  });
  await passTime(60);
  await rerender(false);
  await rerender(true);
  await passTime(60);
  // 120 ms have passed in all, but only 60 since the condition last turned true.
  expect(callback).not.toHaveBeenCalled();
  // Still true, so the delay runs on: 60 + 40 reaches the full 100.
  await rerender(true);
  await passTime(40);
  expect(callback).toHaveBeenCalledTimes(1);
});

test('useDebounce follows only a value that has settled', async () => {
  const { result, rerender } = await renderHook((text: string) => useDebounce(text, 100), { initialProps: '' });
  await rerender('r');
  await passTime(60);
  await rerender('re');
  await passTime(60);
  // The timer of "r" would have fired at 100 ms, but "re" replaced it at 60 and is due at 160. Now
  // it is 120.
  expect(result.current).toBe('');
  await passTime(40);
  expect(result.current).toBe('re');
});

test('useLoading stays on until the last of several runs has ended', async () => {
  const { result } = await renderHook(() => useLoading((ms: number) => after(ms, ms)));
  // The callback returns nothing, so `act` does not wait for the two runs. They overlap: the count
  // goes from 2 to 1 at 50 ms and to 0 at 100.
  await act(() => [50, 100].forEach((ms) => void result.current[1](ms)));
  await passTime(50);
  expect(result.current[0]).toBe(true);
  await passTime(50);
  expect(result.current[0]).toBe(false);
});

test('useMemoAsync drops an answer that a newer one has overtaken', async () => {
  const { result, rerender } = await renderHook((ms: number) => useMemoAsync(() => after(ms, ms), [ms]), {
    initialProps: 100,
  });
  // The second answer comes after 10 ms, the first only after 100. If the late one were not
  // dropped, the result would end as 100.
  await rerender(10);
  await passTime(100);
  expect(result.current).toBe(10);
});

test('useScreenRetry keeps the error view when the retry fails too', async () => {
  const retryFn = jest.fn().mockRejectedValue(new Error('Still offline'));
  const { result } = await renderHook(() => useScreenRetry({ error: true, retryFn }));
  // `onRetry` must not reject here, or the test would fail at this line.
  await act(() => result.current.screenError?.onRetry());
  expect(retryFn).toHaveBeenCalledTimes(1);
  expect(result.current).toMatchObject({ isRetrying: false, screenError: {} });
});

describe('useItemArray', () => {
  async function renderList(initialProps: string[] | null, clearOnNewInitialValues?: boolean) {
    const { result, rerender } = await renderHook(
      (values: string[] | null) => useItemArray(values, { clearOnNewInitialValues }),
      { initialProps },
    );
    return { result, rerender, getValues: () => result.current[0].map(({ value }) => value) };
  }

  // Equal values leave the list alone even when replacing is allowed, and null counts as an empty
  // list. In the last row the added "x" already makes the list the user's own, so the late "b" is
  // not taken.
  test.each([
    // initial values, later ones, whether they replace, the list after "x" was added in between
    [['a'], ['a'], true, ['a', 'x']],
    [['a'], ['b'], true, ['b']],
    [['a'], null, true, []],
    [['a'], ['b'], false, ['a', 'x']],
    [null, ['b'], false, ['x']],
  ])('%j then %j (replacing: %s) leaves %j', async (initial, later, replaces, expected) => {
    const { result, rerender, getValues } = await renderList(initial, replaces);
    await act(() => result.current[1]('x'));
    await rerender(later);
    expect(getValues()).toEqual(expected);
  });

  test('takes values that arrive late; an item changes in place, but not once it is removed', async () => {
    const { result, rerender, getValues } = await renderList([], false);
    await rerender(['a', 'b']);
    // This object is from before the change, and changing makes a new one. Its functions go by
    // key, so they still reach the item.
    const [first] = result.current[0];
    await act(() => first?.modify((value) => value.toUpperCase()));
    expect(getValues()).toEqual(['A', 'b']);
    await act(() => first?.remove());
    expect(getValues()).toEqual(['b']);
    expect(() => first?.modify(String)).toThrow('tried to modify a deleted item');
  });
});

// A month chosen by hand stays, except the current one: choosing December in December goes back to
// following the calendar.
test.each([
  // the months that were chosen by hand in December; what is shown then, in January and in February
  [[], ['2026-12', '2027-01', '2027-02']],
  [['2026-10'], ['2026-10', '2026-10', '2026-10']],
  [['2027-01'], ['2027-01', '2027-01', '2027-01']],
  [
    ['2026-10', '2026-12'],
    ['2026-12', '2027-01', '2027-02'],
  ],
])('after %j, the shown month is %j', async (choices, expected) => {
  // Month 11 is December, so this is two minutes before the new year.
  jest.setSystemTime(new Date(2026, 11, 31, 23, 58));
  const { result } = await renderHook(useShownMonth);
  for (const month of choices) await act(() => result.current[1](DateTime.fromISO(month)));
  const shown = [result.current[0]];
  for (const days of [0, 31]) {
    // The first pass ends on 1 January at 00:01, the second on 1 February at 00:04.
    await passTime(3 * MS_PER_MINUTE + days * 24 * 60 * MS_PER_MINUTE);
    shown.push(result.current[0]);
  }
  expect(shown.map((month) => month.toFormat('yyyy-MM'))).toEqual(expected);
});
