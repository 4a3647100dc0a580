import { createLane, inTurn, inTurnOf } from './turns.ts';

function keepBusy(ms = 1) {
  const end = performance.now() + ms;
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
  while (done < 2) await new Promise((resolve) => setTimeout(resolve, 1));

  const light = createLane();
  for (let step = 0; step < 8; step++) {
    await inTurn(light, () => keepBusy());
    await new Promise((resolve) => setTimeout(resolve, 1));
  }
  expect(done).toBeLessThan(6);
  await all;
});
