/*
 * Runs `useWrite` inside a test app whose server answers are scripted, and checks three things:
 * what the caller's promise settles to, whether `update` touches the cache, and which changes
 * reach `onChanges` listeners. Most cases send a deletion through one shared helper, while the
 * profile update covers a document with two root fields. The ordering test holds answers and a
 * reload open by hand, so it can observe each stage between them.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { delay } from 'es-toolkit';
import { GraphQlMutationError } from '@/lib/errors/errors';
import {
  Common_DeleteBusinessEntityDocument as DELETE,
  Common_UpdateUserProfileDocument,
} from '@common/generated/graphql';
import { answer, createTestApp, type AppOptions } from '@test/renderWithApp';
import { type Change, onChanges, runReload } from './changes';
import { useWrite } from './useWrite';

async function renderDeletion(answers: AppOptions['answers']) {
  const update = jest.fn();
  const { wrapper, requestsOf } = await createTestApp({ answers });
  const { result } = await renderHook(() => useWrite(DELETE, { update, orderKey: 'one line' }), { wrapper });
  return { remove: result.current, update, requests: () => requestsOf(DELETE).map(({ id }) => id) };
}

// The last two columns differ only for the cut connection: the caller sees a failure, yet the
// server may have deleted the record, so lists must still hear of a change. `deleted: true` beside
// `errors` counts as a refusal.
test.each([
  // answer, is done, may have been done
  [{ deleteBusinessEntity: { deleted: true } }, true, true],
  [{ deleteBusinessEntity: { deleted: false } }, false, false],
  [{ deleteBusinessEntity: { deleted: true, errors: { message: 'No.' } } }, false, false],
  [{ deleteBusinessEntity: null }, false, false],
  [new Error('The connection was cut'), false, true],
])('a write answered with %j is done: %s, and tells of a change: %s', async (reply, isDone, isTold) => {
  const bursts: (readonly Change[])[] = [];
  const stop = onChanges((changes) => bursts.push(changes));
  const { remove, update } = await renderDeletion([answer(DELETE, reply)]);

  const outcome = remove({ id: 'a' });
  if (isDone) expect(await outcome).toMatchObject({ deleted: true });
  else await expect(outcome).rejects.toBeInstanceOf(reply instanceof Error ? Error : GraphQlMutationError);
  // Once, because no `optimisticResponse` is given; with one, `update` would run for the expected
  // answer too.
  expect(update).toHaveBeenCalledTimes(isDone ? 1 : 0);

  // Changes arrive in bursts after the write settles, so an immediate check would pass wrongly for
  // the rows that expect none.
  await delay(150);
  stop();
  expect(bursts).toMatchObject(
    isTold ? [[{ mutation: 'deleteBusinessEntity', topics: expect.arrayContaining(['businesses']) }]] : [],
  );
});

test('several fields answer as one', async () => {
  const { wrapper } = await createTestApp({
    answers: [
      answer(Common_UpdateUserProfileDocument, {
        updateMe: { user: { name: 'Ada' } },
        updateMyHousehold: { household: { country: 'US' } },
      }),
    ],
  });
  const { result } = await renderHook(() => useWrite(Common_UpdateUserProfileDocument), { wrapper });
  const saved = await result.current({ updateProfileInput: {}, updateMeInput: {} });
  // The payloads are merged key by key, so `user` and `household` end up side by side without
  // their field names.
  expect(saved).toMatchObject({ user: { name: 'Ada' }, household: { country: 'US' } });
});

test('writes with one key wait for each other, and for a reload that could undo them on screen', async () => {
  const finishers: (() => void)[] = [];
  const pause = () => new Promise<void>((resolve) => finishers.push(resolve));
  const { remove, requests } = await renderDeletion([
    answer(DELETE, () => pause().then(() => ({ deleteBusinessEntity: { deleted: true } }))),
  ]);
  runReload(pause);
  const done: string[] = [];
  // The ids differ, so only the shared `orderKey` puts these two in line.
  for (const id of ['a', 'b']) void remove({ id }).then(() => done.push(id));
  await waitFor(() => expect(finishers).toHaveLength(2));
  // The reload called `pause` first, then the deletion of 'a'; 'b' adds a third finisher once it
  // is sent.
  const [finishReload, finishFirst] = finishers;

  finishFirst?.();
  await waitFor(() => expect(requests()).toEqual(['a', 'b']));
  // The answer to 'a' lets 'b' go out, but its own promise stays pending while the older reload
  // runs.
  expect(done).toEqual([]);
  await act(() => finishReload?.());
  await waitFor(() => expect(done).toEqual(['a']));
  finishers[2]?.();
  await waitFor(() => expect(done).toEqual(['a', 'b']));
});
