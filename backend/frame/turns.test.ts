import { createLane, inTurn, inTurnOf } from './turns.ts';

/** Only work and pauses take time here, whatever else the machine does. */
let mockNow = 0;
jest.mock('node:timers/promises', () => ({
  ...jest.requireActual<object>('node:timers/promises'),
  setTimeout(ms: number) {
    mockNow += ms;
    return new Promise(setImmediate);
  },
}));
beforeEach(() => void jest.spyOn(performance, 'now').mockImplementation(() => mockNow));

const keepBusy = (ms = 1) => void (mockNow += ms);
const pause = () => new Promise(setImmediate);

test('a thousand statements neither stop the event loop nor hold up whoever comes with a few', async () => {
  const heavy = createLane();
  const done: number[] = [];
  const all = Promise.all(
    Array.from({ length: 1000 }, (_, index) =>
      inTurn(heavy, () => {
        keepBusy();
        done.push(index);
      }),
    ),
  );
  while (done.length < 20) await pause();
  const before = done.length;
  expect(before).toBeLessThan(1000);

  const light = createLane();
  for (let count = 0; count < 5; count++) await inTurn(light, () => keepBusy());
  // A turn takes five milliseconds, and at most one other comes between.
  expect(done.length - before).toBeLessThan(50);
  await all;
  expect(done).toEqual(done.toSorted((one, other) => one - other));
});

test('whoever comes back for several steps waits for one long piece of work, and not at each step', async () => {
  let done = 0;
  const work = () => {
    keepBusy(50);
    done += 1;
  };
  const all = Promise.all(Array.from({ length: 12 }, () => inTurnOf('heavy', work)));
  while (done < 2) await pause();

  const light = createLane();
  for (let step = 0; step < 8; step++) {
    await inTurn(light, () => keepBusy());
    await pause();
  }
  expect(done).toBeLessThan(6);
  await all;
});

test('whoever has begun waits for those who came before, and not for all who come later', async () => {
  const endOfFlood = mockNow + 5000;
  const flood = Array.from({ length: 30 }, async () => {
    while (mockNow < endOfFlood) await inTurn(createLane(), () => keepBusy());
  });
  const start = mockNow;
  const lane = createLane();
  for (let step = 0; step < 5; step++) {
    await inTurn(lane, () => keepBusy());
    await pause();
  }
  expect(mockNow - start).toBeLessThan(300);
  mockNow = endOfFlood;
  await Promise.all(flood);
});

test.each([
  ['new requests that each take long at once', 60, 20],
  ['plain requests', 5000, 1],
])('whoever has used a lot still has a turn among %s', async (_, usedMs, ms) => {
  const heavy = createLane();
  await inTurn(heavy, () => keepBusy(usedMs));
  const start = mockNow;
  const endOfFlood = start + 10_000;
  const flood = Array.from({ length: 20 }, async () => {
    while (mockNow < endOfFlood) await inTurn(createLane(), () => keepBusy(ms));
  });
  for (let step = 0; step < 3; step++) await inTurn(heavy, () => keepBusy());
  expect(mockNow - start).toBeLessThan(2000);
  mockNow = endOfFlood;
  await Promise.all(flood);
});
