import { Settings } from 'luxon';

declare global {
  /** Defined by the picture run before any of the app's code loads. */
  var STORYBOOK_CAPTURE_MODE: boolean | undefined;
}

export const isCaptureMode = Boolean(globalThis.STORYBOOK_CAPTURE_MODE);

const SEED = 305419896;
const FROZEN_INSTANT = Date.UTC(2026, 0, 1, 12);

let state = SEED;

function mulberry32(): number {
  state = (state + 1831565813) | 0;
  let t = Math.imul(state ^ (state >>> 15), state | 1);
  t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
  return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
}

/** `new Date()` stands still, while `Date.now()` runs on from that instant: fades and debounces measure time with it. */
function freezeClock() {
  const offset = FROZEN_INSTANT - Date.now();
  const RealDate = Date;
  const now = () => RealDate.now() + offset;

  globalThis.Date = new Proxy(RealDate, {
    apply: () => new RealDate(FROZEN_INSTANT).toString(),
    construct: (target, values, newTarget) =>
      Reflect.construct(target, values.length > 0 ? values : [FROZEN_INSTANT], newTarget) as Date,
    get: (target, key) => (key === 'now' ? now : (Reflect.get(target, key) as unknown)),
  });
  Settings.now = () => FROZEN_INSTANT;
}

/** Lets the next story draw the same random numbers as in every other run. */
export function resetCaptureDeterminism() {
  state = SEED;
}

if (isCaptureMode) {
  Math.random = mulberry32;
  freezeClock();
}
