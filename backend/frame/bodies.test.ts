import type { IncomingMessage } from 'node:http';
import { PassThrough } from 'node:stream';
import { createReceiver } from './bodies.ts';

const MEGABYTE = 1_000_000;

/** Begins a body of so many megabytes, and holds back its end. */
function begin(receive: ReturnType<typeof createReceiver>, sender: string, megabytes: number) {
  const request = Object.assign(new PassThrough(), { headers: {} });
  const expected = { sender, maxBytes: 50 * MEGABYTE };
  const outcome = receive(request as unknown as IncomingMessage, expected, ({ length }) =>
    Promise.resolve(length),
  ).catch(String);
  request.write(Buffer.alloc(megabytes * MEGABYTE));
  return { outcome, finish: () => request.end() };
}

const nextTurn = () => new Promise(setImmediate);

test('of what one sender holds back, the oldest makes room for the newest, and nobody else notices', async () => {
  const receive = createReceiver();
  const [other, first, second] = [begin(receive, 'other', 40), begin(receive, 'one', 40), begin(receive, 'one', 40)];
  await nextTurn();
  for (const { finish } of [other, first, second]) finish();
  expect(await Promise.all([other, first, second].map(({ outcome }) => outcome))).toEqual([
    40 * MEGABYTE,
    expect.stringContaining('This took too long'),
    40 * MEGABYTE,
  ]);
});

test('where all together hold back too much, whoever has the most makes room', async () => {
  const receive = createReceiver();
  const small = begin(receive, 'small', 1);
  const large = ['a', 'b', 'c', 'd', 'e'].map((sender) => begin(receive, sender, 45));
  await nextTurn();
  for (const { finish } of [small, ...large]) finish();
  const outcomes = await Promise.all([small, ...large].map(({ outcome }) => outcome));
  expect(outcomes[0]).toBe(MEGABYTE);
  expect(outcomes.filter((outcome) => typeof outcome === 'string')).toHaveLength(1);
});

test('a body that stops arriving is given up', async () => {
  jest.useFakeTimers();
  const { outcome } = begin(createReceiver(), 'one', 1);
  await jest.advanceTimersByTimeAsync(21_000);
  expect(await outcome).toContain('This took too long');
  jest.useRealTimers();
});
