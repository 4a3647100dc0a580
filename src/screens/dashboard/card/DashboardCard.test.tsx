/*
 * Tests how a card's reload counts towards the dashboard being ready, with the real card and
 * lifecycle hook inside a small widget. `refresh` emits the dashboard's event, and `onReady`
 * records when all widgets are reported ready. Promises that the tests settle themselves keep a
 * reload open for as long as a check needs it.
 */
import { act, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ALL_WIDGETS_READY, DASHBOARD_REFRESH } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import type { DashboardWidgetName } from '@common/constants/dashboard';
import { renderWithApp } from '@test/renderWithApp';
import { DashboardCard } from './DashboardCard';
import { useDashboardWidgetLifecycle } from './useDashboardWidgetLifecycle';

/**
 * Its own loading stays false, so the waiting text can only come from a refresh.
 */
function Widget({ name, getData }: { name: DashboardWidgetName; getData: () => Promise<unknown> }) {
  const lifecycle = useDashboardWidgetLifecycle(name, false);
  return (
    <DashboardCard {...lifecycle} getData={getData} loadingView={<Text>Waiting</Text>}>
      <Text>Figures</Text>
    </DashboardCard>
  );
}

const onReady = jest.fn();
beforeAll(() => events.addListener(ALL_WIDGETS_READY, onReady));

/**
 * Clears the earlier calls first, so that a test counts only what follows this refresh.
 */
function refresh(showLoading = false) {
  onReady.mockClear();
  return act(() => events.emit(DASHBOARD_REFRESH, { showLoading }));
}

test.each([
  [true, 'Waiting'],
  [false, 'Figures'],
])('a refresh with showLoading %s shows "%s", and ends even if it fails', async (showLoading, text) => {
  const reload = Promise.withResolvers();
  await renderWithApp(<Widget name="plan" getData={() => reload.promise} />);
  await refresh(showLoading);
  expect(screen.getByText(text)).toBeOnTheScreen();
  expect(onReady).not.toHaveBeenCalled();

  await act(() => reload.reject(new Error('Offline')));
  expect(screen.getByText('Figures')).toBeOnTheScreen();
  expect(onReady).toHaveBeenCalledTimes(1);
});

test('a card that closes during its reload does not hold back later refreshes', async () => {
  const reload = Promise.withResolvers<void>();
  const staying = <Widget key="plan" name="plan" getData={() => Promise.resolve()} />;
  const closing = <Widget key="goals" name="goals" getData={() => reload.promise} />;
  // The keys let the rerender below unmount `goals` while `plan` stays mounted.
  const { rerender } = await renderWithApp(<>{[staying, closing]}</>);
  await refresh();
  await rerender(<>{[staying]}</>);
  // The reload ends only after its card has gone, which is the order under test.
  await act(() => reload.resolve());

  await refresh();
  expect(onReady).toHaveBeenCalledTimes(1);
});
