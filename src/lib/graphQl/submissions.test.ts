/*
 * Checks which idempotency keys go out when writes are lost, repeated, changed or refused. Stubbed
 * requests fail or succeed by their position, and the tests then compare keys by the index of the
 * request that first used them, since the keys themselves are random. Some tests call
 * `runSubmission` directly and hand over the list of sent writes themselves, others leave that to
 * `useSubmission`, and the last two send without any form.
 */
import { gql } from '@apollo/client';
import { act, renderHook } from '@testing-library/react-native';
import { noop } from 'es-toolkit';
import { NetworkError } from '@/lib/errors/errors';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';
import { createClient } from './client';
import { runSubmission, type SentWrite } from './submissions';
import { useSubmission } from './useSubmission';
import { sendWrite } from './useWrite';

/**
 * `createTransactionTag` is marked as adding in the table of topics, so a second one would be a
 * second tag. This is what makes a changed entry name the lost one.
 */
const ADD = gql('mutation Add($name: String) { createTransactionTag(name: $name) { id } }');
const DONE = { body: { data: { createTransactionTag: { id: '1' } } } };
/**
 * A request that ends without an answer: the server may or may not have done the write.
 */
const cut = () => Promise.reject(new NetworkError());

/** The keys of each request: its own, and those whose place it takes. */
function readKeys(requests: ReturnType<typeof stubFetch>) {
  const keys = requests.map(({ headers }) => headers['idempotency-key']?.split(' ') ?? []);
  // A header "b a" on the second request, where "a" was the first one's own key, becomes [1, 0]. A
  // key that no request had as its own would give -1.
  return keys.map((each) => each.map((key) => keys.findIndex(([own]) => own === key)));
}

beforeEach(() => void createTestStore({ user: { id: '1', token: 'first' } }));

test('a repeat goes on where the submission has stopped, and what was lost keeps its key', async () => {
  const client = createClient();
  // The second request is the first "Desk". Its failure ends the loop, so the other "Desk" isn't
  // sent in the first run.
  const requests = stubFetch(() => (requests.length === 2 ? cut() : DONE));
  let sent: SentWrite[] = [];
  // Arguments are evaluated from left to right: the old list is passed as `earlier` before `sent`
  // is replaced by an empty one for this run.
  const submit = (...names: string[]) =>
    runSubmission(
      async () => {
        for (const name of names) await sendWrite(client, ADD, { name });
      },
      sent,
      (sent = []),
    );

  await expect(submit('Lamp', 'Desk', 'Desk')).rejects.toThrow(NetworkError);
  await submit('Lamp', 'Desk', 'Desk');
  const names = requests.map(({ body }) => JSON.parse(body ?? '').variables.name);
  const keys = requests.map(({ headers }) => headers['idempotency-key']);
  expect(names).toEqual(['Lamp', 'Desk', 'Desk', 'Desk']);
  // "Lamp" was done and isn't sent again. The lost "Desk" comes again under its key, 1. That takes
  // it out of `earlier`, so the second "Desk" finds nothing to repeat and gets a key of its own,
  // 3.
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 1, 1, 3]);
});

test('a changed entry takes the place of the one that was lost, so that the server never adds both', async () => {
  const client = createClient();
  const requests = stubFetch(() => (requests.length === 1 ? cut() : DONE));
  let sent: SentWrite[] = [];
  const submit = (name: string) => runSubmission(() => sendWrite(client, ADD, { name }), sent, (sent = []));

  await expect(submit('Lamp')).rejects.toThrow(NetworkError);
  await submit('Desk');
  // "Desk" differs from the lost "Lamp", so it isn't a repeat: it has a new key, followed by the
  // one of "Lamp".
  expect(readKeys(requests)).toEqual([[0], [1, 0]]);
});

test('a submission that sent nothing, as after a "No" to its question, leaves the doubt as it was', async () => {
  const client = createClient();
  const requests = stubFetch(() => (requests.length === 1 ? cut() : DONE));
  const { result } = await renderHook(() => useSubmission<{ name: string }>());
  const add = (name: string) => result.current.run({ name }, () => sendWrite(client, ADD, { name }));

  await act(() => add('Lamp').then(noop, noop));
  // Runs a submission that sends nothing. If it replaced the remembered writes with its own empty
  // list, the next "Desk" would no longer name "Lamp", and both could be added.
  await act(() => result.current.run({ name: 'Desk' }, noop));
  await act(() => add('Desk').then(noop));
  expect(readKeys(requests)).toEqual([[0], [1, 0]]);
});

test('what a form adds after it was answered is another entry', async () => {
  const client = createClient();
  const requests = stubFetch(() => DONE);
  const { result } = await renderHook(() => useSubmission<{ name: string }>());
  const add = (name: string) => result.current.run({ name }, () => sendWrite(client, ADD, { name }));

  for (const name of ['Lamp', 'Desk', 'Desk']) await act(() => add(name).then(noop));
  // Even the second "Desk", equal to the one before it, has a new key, because that one was
  // answered. Under the old key it would count as a repeat and not be added.
  expect(readKeys(requests)).toEqual([[0], [1], [2]]);
});

// The last column holds the keys of the third request. With [2, 1, 0] it names the failed second
// entry as well as the lost first one, as the second's header was already "1 0" and a new key goes
// in front of it. With [2] it stands alone and replaces nothing.
test.each([
  ['was refused', { data: { createTransactionTag: { errors: { message: 'This name is taken.' } } } }, [2, 1, 0]],
  ['failed', { data: null, errors: [{ message: 'Sorry' }] }, [2, 1, 0]],
  ['can’t have it', { data: null, errors: [{ message: 'Both?', extensions: { code: 'ALREADY_SAVED' } }] }, [2]],
])('an entry that %s in the place of a lost one leaves that place to the next', async (_, failure, keys) => {
  const client = createClient();
  const mutation = gql('mutation Add($name: String) { createTransactionTag(name: $name) { errors { message } } }');
  const done = { data: { createTransactionTag: { errors: null } } };
  // The first request is lost, the second gets the failure of the row, and the third succeeds.
  const requests = stubFetch(() => (requests.length === 1 ? cut() : { body: requests.length === 2 ? failure : done }));
  const { result } = await renderHook(() => useSubmission<{ name: string }>());
  const add = (name: string) => result.current.run({ name }, () => sendWrite(client, mutation, { name }));

  // Both handlers are `noop`, so that the two failures don't end the loop before "Chair" is sent.
  for (const name of ['Lamp', 'Desk', 'Chair']) await act(() => add(name).then(noop, noop));
  expect(readKeys(requests)).toEqual([[0], [1, 0], keys]);
});

test('what can only begin anew is sent once more by itself', async () => {
  const client = createClient();
  const requests = stubFetch(() => (requests.length === 1 ? cut() : DONE));
  expect(await sendWrite(client, ADD, { name: 'Lamp' }, { repeatsWhenLost: true })).toEqual(DONE.body.data);
  // The caller hears nothing of the lost answer. The same key lets the server recognize the second
  // request as the same write.
  expect(requests[1]?.headers['idempotency-key']).toBe(requests[0]?.headers['idempotency-key']);
});

test('what was lost is withdrawn before another write to the same record, whichever form has sent it', async () => {
  const client = createClient();
  // Unlike the creation above, this mutation isn't marked as adding: a late arrival would
  // overwrite a newer name. So its lost write is kept in `lostWrites`, where later writes find it.
  const mutation = gql('mutation Rename($name: String) { updateTransactionTag(name: $name) { id } }');
  // One body serves both the renaming and the withdrawal. With no `doneKeys`, the lost write
  // counts as not done.
  const done = { updateTransactionTag: { id: '1' }, withdrawWrites: { doneKeys: [] } };
  const requests = stubFetch(() => (requests.length === 1 ? cut() : { body: { data: done } }));

  await expect(sendWrite(client, mutation, { name: 'Lamp' })).rejects.toThrow(NetworkError);
  await Promise.all(['Desk', 'Chair'].map((name) => sendWrite(client, mutation, { name })));
  const variables = requests.map(({ body }) => JSON.parse(body ?? '').variables);
  const lostKey = requests[0]?.headers['idempotency-key'];
  // A single withdrawal goes out, ahead of both new names, although they are sent at the same
  // time. The first takes the lost write off the list at once, so the second finds none there and
  // waits for the withdrawal that is under way.
  expect(variables).toEqual([{ name: 'Lamp' }, { keys: [lostKey] }, { name: 'Desk' }, { name: 'Chair' }]);
});
