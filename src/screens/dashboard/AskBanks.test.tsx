/*
 * Mounts AskBanks against canned answers and checks the requests it sends, the toasts it brings
 * and the state it leaves in the store. Nothing is pressed, as mounting alone sets off the
 * refresh. Alerts are mocked and overlays spied on, so a refusal can be judged by the calls made.
 */
import { waitFor } from '@testing-library/react-native';
import { ErrorCode } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { layer } from '@/navigation/layer/commands';
import { showAlert } from '@/platform/alert';
import { FORCE_REFRESH_ALL_ACCOUNTS_MUTATION, FORCE_REFRESH_QUERY } from '@/screens/accounts/shared/refresh/documents';
import { getActiveForceRefreshOperationId } from '@/state/persistentUi/selectors';
import { AskBanks } from './AskBanks';

jest.mock('@/platform/alert');

// Too many requests pass without a word, while another refusal brings one toast.
test.each([
  [ErrorCode.TOO_MANY_REQUESTS, undefined, 0],
  [ErrorCode.AUTHENTICATION_ERROR, 'No bank answers.', 1],
])('the banks are asked, and a refusal for %s brings %s', async (code, message, toastCount) => {
  const showToast = jest.spyOn(layer, 'showOverlay').mockResolvedValue('toast');
  const errors = { code, message, fieldErrors: [] };
  const { requestsOf } = await renderWithApp(<AskBanks />, {
    flags: { 'feat-sync-transparency-mobile': 'on' },
    answers: [answer(FORCE_REFRESH_ALL_ACCOUNTS_MUTATION, { forceRefreshAllAccounts: { success: false, errors } })],
  });
  // Waiting for the request comes first because a check for zero toasts would pass at once, before
  // anything was sent.
  await waitFor(() => expect(requestsOf(FORCE_REFRESH_ALL_ACCOUNTS_MUTATION)).toHaveLength(1));
  await waitFor(() => expect(showToast).toHaveBeenCalledTimes(toastCount));
  expect(showAlert).not.toHaveBeenCalled();
});

test('the accounts screen is left nothing to tell of, which may open long after', async () => {
  const accepted = { success: true, forceRefreshOperationId: '1', errors: null };
  const { requestsOf, store } = await renderWithApp(<AskBanks />, {
    flags: { 'feat-sync-transparency-mobile': 'on' },
    answers: [
      answer(FORCE_REFRESH_ALL_ACCOUNTS_MUTATION, { forceRefreshAllAccounts: accepted }),
      answer(FORCE_REFRESH_QUERY, { hasAccountsSyncing: false }),
    ],
  });
  // Lets the status be asked for more than once before the store is read. The accepted refresh had
  // the id '1', and null means none is still marked as active.
  await waitFor(() => expect(requestsOf(FORCE_REFRESH_QUERY).length).toBeGreaterThan(1));
  expect(getActiveForceRefreshOperationId(store.getState())).toBeNull();
});
