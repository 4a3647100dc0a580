/*
 * Checks the clock and random generator of `./determinism` in both modes. That module patches the
 * globals while it loads, so `load` sets the mode flag first and then requires a fresh copy.
 * `afterEach` puts the real `Date` and `Math.random` back, or one test's patches would reach the
 * next.
 */
import type * as Luxon from 'luxon';
import type * as Determinism from './determinism';

const FROZEN = '2026-01-01T12:00:00.000Z';
const real = { Date, random: Math.random };

function load(captureMode: boolean) {
  globalThis.STORYBOOK_CAPTURE_MODE = captureMode;
  jest.resetModules();
  return { ...jest.requireActual<typeof Determinism>('./determinism'), ...jest.requireActual<typeof Luxon>('luxon') };
}

afterEach(() => {
  jest.useRealTimers();
  globalThis.Date = real.Date;
  Math.random = real.random;
});

test('every story draws the same random numbers', () => {
  const { resetCaptureDeterminism } = load(true);
  const drawThree = () => {
    resetCaptureDeterminism();
    // The generator divides by 2 ** 32, so this gives back whole numbers that compare exactly.
    return [Math.random(), Math.random(), Math.random()].map((value) => value * 2 ** 32);
  };

  expect(drawThree()).toEqual([455919406, 4042750857, 4036713555]);
  expect(drawThree()).toEqual([455919406, 4042750857, 4036713555]);
});

test('the present stands still, while the clock that measures fades runs on', () => {
  // Must come before `load`, which wraps whichever `Date` is in place at that moment.
  jest.useFakeTimers();
  const { DateTime } = load(true);
  jest.advanceTimersByTime(300);

  expect(new Date().toISOString()).toBe(FROZEN);
  expect(DateTime.utc().toISO()).toBe(FROZEN);
  expect(Date.now()).toBe(Date.parse(FROZEN) + 300);
});

test('a date that is given its time keeps it', () => {
  load(true);

  expect(new Date(0).toISOString()).toBe('1970-01-01T00:00:00.000Z');
  expect(new Date(0)).toBeInstanceOf(real.Date);
});

test('while browsing, dates and random numbers are real', () => {
  load(false);

  expect(Date).toBe(real.Date);
  expect(Math.random).toBe(real.random);
});
