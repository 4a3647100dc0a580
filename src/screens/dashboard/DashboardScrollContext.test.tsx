/*
 * Checks how often a subscriber to the scroll store is called, and with which positions.
 */
import { renderHook } from '@testing-library/react-native';
import { DashboardScrollProvider, useDashboardScrollContext } from './DashboardScrollContext';

test('a listener hears the position at once, then the first and the last of a burst', async () => {
  const { result } = await renderHook(useDashboardScrollContext, { wrapper: DashboardScrollProvider });
  jest.useFakeTimers();
  const heard: number[] = [];
  result.current.subscribe(({ scrollY }) => heard.push(scrollY));

  for (const scrollY of [10, 20, 30])
    result.current.setScrollInfo({ scrollY, viewportHeight: 800, contentHeight: 2000 });
  jest.advanceTimersByTime(100);
  jest.useRealTimers();

  // 0 comes from subscribing, 10 from the start of the throttled burst and 30 from its end; 20 was
  // replaced before the next call.
  expect(heard).toEqual([0, 10, 30]);
});
