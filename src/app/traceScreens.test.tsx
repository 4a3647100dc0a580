/*
 * Drives the navigation through a launch, a tab, a push and a way back, then reads from the
 * stubbed requests which of them were timed.
 */
import { fireEvent, screen as view } from '@testing-library/react-native';
import { renderNavigation, settle } from '@test/renderNavigation';
import { type SentRequest, stubFetch } from '@test/stubFetch';
import { configureErrorService } from '@/lib/errors/errorService';
import { layer } from '@/navigation/layer/commands';
import { screen, setUpTrial, tabsRoot } from '@/navigation/layer/trial.fixtures';
import { traceScreens } from './traceScreens';

/**
 * Each request's body is a JSON array of traces, so several requests become one flat list in the
 * order of sending.
 */
const readTraces = (requests: SentRequest[]) =>
  requests
    .flatMap(({ body = '' }) => JSON.parse(body) as { operation: string; name: string; durationMs: number }[])
    .map(({ operation, name, durationMs }) => [operation, name, durationMs]);

test('the launch, a tab and a push are timed, but no way back', async () => {
  jest.useFakeTimers();
  setUpTrial();
  await renderNavigation();
  const requests = stubFetch(() => ({}));
  configureErrorService({ url: 'https://errors.test/42' });
  // The clock is faked, so a launch set 1500 ms back is reported as exactly 1500.
  traceScreens(Date.now() - 1500);

  await settle(() => layer.setRoot(tabsRoot()));
  await settle(() => fireEvent.press(view.getByRole('tab', { name: 'Wallet' })));
  await settle(() => layer.push('Wallet stack', screen('Detail', { id: 'D' })));
  // The root that stands takes this as its new list of tabs, so no other screen appears.
  await settle(() => layer.setRoot(tabsRoot()));
  await settle(() => layer.pop('D'));
  // Moves the clock on so that traces still waiting to be sent go out before they are read.
  await settle(() => jest.advanceTimersByTime(10_000));

  expect(readTraces(requests)).toEqual([
    ['launch', 'Home', 1500],
    ['tab', 'Wallet', 0],
    ['navigation', 'Detail', expect.any(Number)],
  ]);
});
