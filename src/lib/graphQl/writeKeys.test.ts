/*
 * Checks which idempotency key a write carries, by sending writes through a real client over a
 * stubbed fetch and reading the request headers. `sendAll` turns the random keys into places in
 * the list, so the two tables can state plainly which writes share one. The first table holds the
 * cases where a repeat keeps its key, the second those where it gets a new one. The last three
 * tests cover what the tables cannot: another screen, writes that overlap, and queries.
 */
import { gql } from '@apollo/client';
import { NetworkError } from '@/lib/errors/errors';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';
import { createClient } from './client';
import { connectWriteKeys } from './writeKeys';

const ADD = gql('mutation Add($input: Input) { create(input: $input) }');
const EDIT = gql('mutation Edit($input: Input) { update(input: $input) }');
const TAG = gql('mutation Tag($input: Input) { setTags(input: $input) }');
const READ = gql('query Read { hasAccounts }');

const DONE = { body: { data: { create: true, update: true, setTags: true, hasAccounts: true } } };
const REFUSED = { body: { errors: [{ message: 'No.' }] } };
/**
 * Rejects as a request without any answer does, so the write may or may not have been done. That
 * doubt is what keeps an attempt alive for a repeat.
 */
const cut = () => Promise.reject(new NetworkError());

type Answer = Parameters<typeof stubFetch>[0];
type Write = [mutation: typeof ADD, input: object, answer?: Answer];

beforeEach(() => {
  createTestStore({ user: { id: '1', token: 'first' } });
  // The getter lives in the module, so a form that one test connects would otherwise still be in
  // front in the next.
  connectWriteKeys(() => undefined);
});

/** Sends writes one after another, and gives each one's key as the place of the first that had it. */
async function sendAll(writes: Write[], client = createClient()) {
  const answers = writes.map(([, , answer = () => DONE]) => answer);
  // The index is right only because a request is already in the list when its answer is chosen.
  const requests = stubFetch((request) => answers[requests.length - 1]?.(request) ?? DONE);
  // Each write is awaited, so the link has dealt with its outcome before the next one starts.
  // Failures are swallowed because the cases need the writes after them.
  for (const [mutation, input] of writes) await client.mutate({ mutation, variables: { input } }).catch(() => {});
  const keys = requests.map(({ headers }) => headers['idempotency-key']);
  // Without this check, missing keys would all equal each other and pass for a kept key. It also
  // proves that each write made exactly one request.
  expect(keys).toEqual(writes.map(() => expect.stringMatching(/^[\w-]{36}$/)));
  // Keys k, k, m become 0, 0, 2: a new key shows its own place, not the next free number.
  return keys.map((key) => keys.indexOf(key));
}

const lamp = { name: 'Lamp', cents: 25 };

// The swapped fields of the first case show that the order of the input's properties does not
// matter. In the last case EDIT shares neither a field nor a record id with ADD, so the lost
// attempt stays.
test.each<[string, Write[], number[]]>([
  [
    'a cut answer',
    [
      [ADD, lamp, cut],
      [ADD, { cents: 25, name: 'Lamp' }],
    ],
    [0, 0],
  ],
  [
    'several',
    [
      [ADD, lamp, cut],
      [ADD, lamp, () => ({ status: 502 })],
      [ADD, lamp],
    ],
    [0, 0, 0],
  ],
  [
    'a write to something else',
    [
      [ADD, lamp, cut],
      [EDIT, { id: 'a' }],
      [ADD, lamp],
    ],
    [0, 1, 0],
  ],
])('after %s, the same write keeps its key', async (_, writes, keys) => {
  expect(await sendAll(writes)).toEqual(keys);
});

// An attempt ends with any real answer, even a refusal, or with another write to the same field or
// record. TAG writes to another field than EDIT, but its `transactionId` equals EDIT's `id`, so
// the third write finds nothing to repeat.
test.each<[string, Write[], number[]]>([
  [
    'an answer',
    [
      [ADD, lamp],
      [ADD, lamp],
    ],
    [0, 1],
  ],
  [
    'a refusal',
    [
      [ADD, lamp, () => REFUSED],
      [ADD, lamp],
    ],
    [0, 1],
  ],
  [
    'a bad request',
    [
      [ADD, lamp, () => ({ status: 400 })],
      [ADD, lamp],
    ],
    [0, 1],
  ],
  [
    'other values',
    [
      [ADD, lamp, cut],
      [ADD, { name: 'Desk' }],
    ],
    [0, 1],
  ],
  [
    'a repeat that was answered',
    [
      [ADD, lamp, cut],
      [ADD, lamp],
      [ADD, lamp],
    ],
    [0, 0, 2],
  ],
  [
    'another value for the same field',
    [
      [EDIT, { id: 'a', note: 'A' }, cut],
      [EDIT, { id: 'a', note: 'B' }],
      [EDIT, { id: 'a', note: 'A' }],
    ],
    [0, 1, 2],
  ],
  [
    'another write to the same record',
    [
      [EDIT, { id: 'a' }, cut],
      [TAG, { transactionId: 'a' }],
      [EDIT, { id: 'a' }],
    ],
    [0, 1, 2],
  ],
])('after %s, a write has a new key', async (_, writes, keys) => {
  expect(await sendAll(writes)).toEqual(keys);
});

test('what is entered in a fresh form is a new record', async () => {
  const client = createClient();
  const requests = stubFetch(cut);
  // Equal in content but two objects: the link compares screens by identity.
  const forms = [{}, {}];
  for (const form of [forms[0], forms[0], forms[1]]) {
    connectWriteKeys(() => form);
    await client.mutate({ mutation: ADD, variables: { input: lamp } }).catch(() => {});
  }
  const keys = requests.map(({ headers }) => headers['idempotency-key']);
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 0, 2]);
});

test('a second press, while the first write is on its way, sends the same write', async () => {
  const client = createClient();
  const requests = stubFetch(() => DONE);
  const send = (input: object) => client.mutate({ mutation: ADD, variables: { input } });
  await Promise.all([send(lamp), send(lamp)]);
  // Desk writes to the same field, so it ends the attempt of the lamp before it. The second lamp
  // then finds none and gets a third key, although the first is still on its way: 2, 3, 4.
  await Promise.all([send(lamp), send({ name: 'Desk' }), send(lamp)]);
  const keys = requests.map(({ headers }) => headers['idempotency-key']);
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 0, 2, 3, 4]);
});

test('a query has no key', async () => {
  const requests = stubFetch(() => DONE);
  await createClient().query({ query: READ });
  // The link forwards anything but a mutation before it looks for a key or makes one.
  expect(requests[0]?.headers).not.toHaveProperty('idempotency-key');
});
