/*
 * Moves a fake clock across midnight and checks that the hook's `day` follows without a remount.
 */
import { act, renderHook } from '@testing-library/react-native';
import { createTestApp } from '@test/renderWithApp';
import { useDashboardRefresh } from './useDashboardRefresh';

test('an open dashboard starts the new day at midnight', async () => {
  const { wrapper } = await createTestApp();
  // Months count from 0, so 11 is December. Three minutes after 23:58 it is 00:01 on 1 January.
  jest.useFakeTimers({ now: new Date(2026, 11, 31, 23, 58) });
  const { result } = await renderHook(useDashboardRefresh, { wrapper });
  expect(result.current.day).toBe('2026-12-31');
  await act(() => jest.advanceTimersByTime(3 * 60_000));
  expect(result.current.day).toBe('2027-01-01');
});
