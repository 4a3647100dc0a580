import { createLane, inTurn } from './turns.ts';

const BUSY_MS = 1;

function keepBusy() {
  const end = performance.now() + BUSY_MS;
  while (performance.now() < end);
}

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
  await new Promise((resolve) => setTimeout(resolve, 20));
  const before = done.length;
  expect(before).toBeLessThan(1000);

  const light = createLane();
  for (let count = 0; count < 5; count++) await inTurn(light, keepBusy);
  // A turn takes five milliseconds, and at most one other comes between.
  expect(done.length - before).toBeLessThan(50);
  await all;
  expect(done).toEqual(done.toSorted((one, other) => one - other));
});
