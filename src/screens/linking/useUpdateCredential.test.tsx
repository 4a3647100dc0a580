/*
 * Repairs a broken credential twice through each of three providers, with the sync refused the
 * first time and accepted the second. The provider reports success in both rounds, so the
 * difference in `onReconnected` comes from the sync alone.
 */
import { act, renderHook } from '@testing-library/react-native';
import {
  Common_CreateMxConnectFixUrlMutationDocument,
  Common_SyncCredentialAfterReconnectDocument,
  Mobile_CreatePlaidLinkTokenMutationDocument,
} from '@common/generated/graphql';
import { answer, createTestApp } from '@test/renderWithApp';
import { showAlert } from '@/platform/alert';
import { CREATE_FINICITY_CONNECT_FIX_URL_MUTATION } from './finicity/documents';
import { useUpdateCredential } from './useUpdateCredential';

jest.mock('@/platform/alert');

const STAND_IN = 'http://127.0.0.1:8000/stand-in-bank';
const succeeded = (screen: Record<string, (message?: unknown) => void>) => screen.onSuccess!();
const endsPlaid = (screen: Record<string, (message?: unknown) => void>) =>
  screen.onMessage!({ provider: 'plaid', type: 'success', publicToken: '', metadata: { linkSessionId: '' } });

// The names differ in letter case on purpose, as the hook accepts either.
test.each([
  ['plaid', endsPlaid],
  ['FINICITY', succeeded],
  ['mx', succeeded],
])('a repair through %s counts only once the sync has begun', async (dataProvider, finish) => {
  // The sync's answer is a function that reads this at each request, so flipping it later changes
  // the next answer.
  let isRepaired = false;
  const app = await createTestApp({
    answers: [
      answer(Mobile_CreatePlaidLinkTokenMutationDocument, {
        createPlaidLinkToken: { linkToken: 'link-standin-1', error: null },
      }),
      answer(CREATE_FINICITY_CONNECT_FIX_URL_MUTATION, {
        createFinicityConnectFixUrl: { url: `${STAND_IN}/finicity`, errors: null },
      }),
      answer(Common_CreateMxConnectFixUrlMutationDocument, {
        createMxConnectFixUrl: { url: `${STAND_IN}/mx`, errors: null },
      }),
      answer(Common_SyncCredentialAfterReconnectDocument, () => ({
        syncCredentialAfterReconnect: isRepaired
          ? { success: true, errors: null }
          : { success: false, errors: { message: 'The bank still asks for the new password.' } },
      })),
    ],
  });
  const onReconnected = jest.fn();
  const { result } = await renderHook(
    () => useUpdateCredential({ credentialId: 'broken', dataProvider, onReconnected }),
    { wrapper: app.wrapper },
  );

  await act(() => result.current.openDataProvider());
  await act(() => finish(app.opened.at(-1)?.props as never));
  // The server's message serves as the alert's title, with no text beneath.
  expect(showAlert).toHaveBeenCalledWith('The bank still asks for the new password.', undefined);
  expect(onReconnected).not.toHaveBeenCalled();

  // The same hook instance tries again, which shows that a failed sync doesn't block a later
  // repair.
  isRepaired = true;
  await act(() => result.current.openDataProvider());
  await act(() => finish(app.opened.at(-1)?.props as never));
  expect(onReconnected).toHaveBeenCalledTimes(1);
  expect(result.current.isLoading).toBe(false);
});
