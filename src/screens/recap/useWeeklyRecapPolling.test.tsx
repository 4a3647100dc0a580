/*
 * Runs the polling hook in a small app with a fake clock and canned answers, and checks requests,
 * store and toast. A test starts a poll by dispatching startRecapGeneration, swaps the answer when
 * it needs another one and then lets time pass.
 */
import { act, screen } from '@testing-library/react-native';
import { removeOverlays } from '@/navigation/layer/overlays';
import { Overlays } from '@/navigation/layer/views/Overlays';
import { startRecapGeneration } from '@/state/recap/slice';
import { Common_GetWeeklyRecapDocument as GET_RECAP } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { passTime } from '@test/passTime';
import { makeRecap } from './recap.fixtures';
import { useWeeklyRecapPolling } from './useWeeklyRecapPolling';

/**
 * The last full week as seen from Thursday, January 1st, 2026, where the clock starts.
 */
const WEEK = { startDate: '2025-12-21', endDate: '2025-12-27' };
const NOT_YET = answer(GET_RECAP, { recap: null });
/**
 * A function, because makeRecap reads the date: called right here, it would run before the clock
 * is faked.
 */
const READY = answer(GET_RECAP, () => ({ recap: makeRecap() }));
const TIMED_OUT = 'Weekly recap generation timed out.';
const TOAST = 'Your Weekly Recap is ready!';

function Root() {
  useWeeklyRecapPolling();
  return <Overlays />;
}

/**
 * The hook reads the top route from the store to decide on the toast, so setting it there is
 * enough to play a recap in front.
 */
async function renderRoot(topRouteName = 'Dashboard') {
  const app = await renderWithApp(<Root />, { answers: [NOT_YET], state: { navigation: { topRouteName } } });
  return {
    ...app,
    generate: () => act(() => void app.store.dispatch(startRecapGeneration(WEEK))),
    recap: () => app.store.getState().recap,
  };
}

beforeEach(() => jest.useFakeTimers({ now: new Date('2026-01-01T12:00:00') }));
afterEach(async () => {
  await act(() => removeOverlays());
  jest.useRealTimers();
});

test('asks only while a recap is being made, tells when it is ready, and then rests', async () => {
  const { generate, recap, requestsOf, setAnswer } = await renderRoot();
  await passTime(5000);
  expect(requestsOf(GET_RECAP)).toEqual([]);

  await generate();
  await passTime(3000);
  // One request goes out at once and one after 2 seconds. The third is due at 4 seconds, which the
  // next step reaches with the new answer in place.
  expect(requestsOf(GET_RECAP)).toEqual([WEEK, WEEK]);
  setAnswer(READY);
  await passTime(1000);
  expect(recap()).toMatchObject({ data: { id: 'recap' }, isLoading: false });
  expect(screen.getByText(TOAST)).toBeOnTheScreen();
  // Well beyond the 30 seconds of a try, so the missing error shows that success has ended the
  // timeout along with the interval.
  await passTime(60_000);
  expect(requestsOf(GET_RECAP)).toHaveLength(3);
  expect(recap().error).toBeNull();
});

test('says nothing while the recap is in front', async () => {
  const { generate, recap, setAnswer } = await renderRoot('RecapFlowModal');
  setAnswer(READY);
  await generate();
  await passTime(0);
  expect(recap().data?.id).toBe('recap');
  expect(screen.queryByText(TOAST)).toBeNull();
});

test('each try has its own half a minute and its own week, and a failure ends neither', async () => {
  const { generate, recap, requestsOf, setAnswer } = await renderRoot();
  setAnswer(answer(GET_RECAP, new Error('Offline')));
  await generate();
  await passTime(20_000);
  // The poll still runs here, but isLoading is false. That lets the next generate turn it true
  // again, which is what starts a new try.
  expect(recap()).toMatchObject({ error: 'Offline', isLoading: false });

  jest.setSystemTime(new Date('2026-01-05T12:00:00'));
  setAnswer(NOT_YET);
  await generate();
  // By now 40 seconds have passed since the first try began. Had the second not ended it, its
  // timeout would have set an error at 30.
  await passTime(20_000);
  expect(recap()).toMatchObject({ error: null, isLoading: true });
  // On Monday, January 5th, the last full week is a later one than the dispatched WEEK: the poll
  // works out its dates when it starts.
  expect(requestsOf(GET_RECAP).at(-1)).toEqual({ startDate: '2025-12-28', endDate: '2026-01-03' });
  // Completes the second try's own 30 seconds.
  await passTime(10_000);
  expect(recap()).toMatchObject({ error: TIMED_OUT, isLoading: false });
});
