/*
 * Runs `useDraft` against a real client with a stubbed `fetch`, and judges it by the requests that
 * leave. `setUp` decides which requests lose their answer; the tests then type, close the screen
 * or write to the same tag from elsewhere, and compare the order of the requests and their
 * idempotency keys. A repeated key marks a second try, a new key a separate write.
 */
import { gql } from '@apollo/client';
import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';
import { NetworkError } from '@/lib/errors/errors';
import { createClient } from '@/lib/graphQl/client';
import { sendWrite } from '@/lib/graphQl/useWrite';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';
import { useDraft } from './useDraft';

/** Shorter than the pause before a second try. */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 50)));

const RENAME = gql('mutation Rename($input: Input) { updateTransactionTag(input: $input) { id } }');
const answers = { updateTransactionTag: { id: '1' }, withdrawWrites: { doneKeys: [] } };

/** Types into a tag's name, and leaves it. `isCut` tells which requests get no answer. */
async function setUp(isCut: (count: number) => boolean) {
  const client = createClient();
  // The count includes the request being answered, so 1 stands for the first.
  const requests = stubFetch(() =>
    isCut(requests.length) ? Promise.reject(new NetworkError()) : { body: { data: answers } },
  );
  const rename = (name: string) => sendWrite(client, RENAME, { input: { id: '1', name } });
  const { result, unmount } = await renderHook(() => useDraft<string>('Lamp', rename));
  async function type(name: string, leaves = true) {
    await act(() => result.current.change(name));
    if (leaves) await act(() => result.current.finish());
    await settle();
  }
  /** What was sent, each with the place of the first request that had its key. */
  function readSent() {
    // A place equal to the request's own index means a new key; a lower one means that the key was
    // sent before. A withdrawal has no `input` and is listed by the first key it withdraws.
    const keys = requests.map(({ headers }) => headers['idempotency-key']);
    return requests.map(({ body, headers }) => {
      const { input, keys: withdrawn } = JSON.parse(body ?? '').variables;
      return input ? [input.name, keys.indexOf(headers['idempotency-key'])] : ['withdrawn', keys.indexOf(withdrawn[0])];
    });
  }
  return { type, rename, unmount, readSent };
}

beforeEach(() => void createTestStore({ user: { id: '1', token: 'first' } }));

test('sends a lost text again when its screen closes, and withdraws nothing before', async () => {
  const { type, unmount, readSent } = await setUp((count) => count === 1);
  await type('Desk');
  await unmount();
  await settle();
  expect(readSent()).toEqual([
    ['Desk', 0],
    ['Desk', 0],
  ]);
});

// Request 0 is lost. Writing "Chair" first withdraws its key, so "Desk" cannot go out under that
// key again and gets a new one as request 3.
test('gives a text another key that was withdrawn since it was lost', async () => {
  const { type, rename, unmount, readSent } = await setUp((count) => count === 1);
  await type('Desk');
  await rename('Chair');
  await unmount();
  await settle();
  expect(readSent()).toEqual([
    ['Desk', 0],
    ['withdrawn', 0],
    ['Chair', 2],
    ['Desk', 3],
  ]);
});

test('tries once more after its screen has closed, before anything else is written there', async () => {
  const { type, rename, unmount, readSent } = await setUp((count) => count === 1);
  await type('Desk', false);
  await unmount();
  // Called without settling first, so that "Chair" has to queue behind the second try of "Desk".
  await rename('Chair');
  expect(readSent()).toEqual([
    ['Desk', 0],
    ['Desk', 0],
    ['Chair', 2],
  ]);
});

test('waits for nothing when the app is put away', async () => {
  // Collects the listeners so that the test can send the app to the background itself.
  const listeners = new Set<(status: AppStateStatus) => void>();
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) };
  });
  const { type, readSent } = await setUp((count) => count <= 2);
  await type('Desk');
  // What was lost is to be withdrawn first, for which there is no line either.
  await type('Chair');
  await settle();
  // These are the lost "Desk" and its lost withdrawal; "Chair" is still held back behind them.
  expect(readSent()).toHaveLength(2);
  // Iterates over a copy, since a listener may remove itself or add another while it runs.
  for (const listener of [...listeners]) listener('background');
  await settle();
  // Only the sending of "Chair" matters here, not which request first had its key.
  expect(readSent()).toContainEqual(['Chair', expect.any(Number)]);
});
