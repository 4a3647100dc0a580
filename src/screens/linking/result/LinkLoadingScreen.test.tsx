/*
 * Plays the loading screen against fake timers and prepared server answers, through a quick link,
 * a failed reload, a refused exchange and an incomplete Coinbase result. Timing carries these
 * tests: five steps of a second each, then one more second before the next screen opens. What the
 * app opened, closed, asked for and alerted is then compared.
 */
import { screen } from '@testing-library/react-native';
import { DataProviderLegacy } from '@common/generated/graphql';
import { passTime } from '@test/passTime';
import { answer, renderWithApp, type AppOptions } from '@test/renderWithApp';
import { showAlert } from '@/platform/alert';
import { GET_ACCOUNTS, GET_HAS_SYNCED_ACCOUNTS } from '@/screens/accounts/shared/documents';
import { CREATE_ACCOUNTS_FROM_PLAID_TOKEN } from '../plaid/useCreateAccountsFromPlaidToken';
import { LinkLoadingScreen } from './LinkLoadingScreen';
import { CREATE_COINBASE_ACCOUNT } from './useExchange';

jest.mock('@/platform/alert');
// The void matters, as Jest accepts only a promise or nothing from a hook, and useFakeTimers
// returns the jest object.
beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

const PLAID = {
  dataProvider: DataProviderLegacy.PLAID,
  plaidMetadata: {
    public_token: 'token',
    link_session_id: 'session',
    institution: { institution_id: 'ins_3', name: 'Chase' },
  },
};
const linked = answer(CREATE_ACCOUNTS_FROM_PLAID_TOKEN, {
  createAccountsFromPlaidToken: { accounts: [{ id: 'new' }], errors: null },
});

/** Step by step, as each timer starts the next. */
async function passSeconds(count: number) {
  // A single jump of several seconds could run ahead of the renders in which the following timers
  // are set.
  for (let second = 0; second < count; second++) await passTime(1000);
}

async function start(props: Parameters<typeof LinkLoadingScreen>[0], options: AppOptions) {
  const app = await renderWithApp(<LinkLoadingScreen {...props} />, options);
  await passTime();
  return app;
}

test('a quick link still shows its five steps, and tells of the first linked account', async () => {
  // The answer below is a function that reads this variable, so the server's word can change in
  // the middle of the test.
  let hasAccounts = false;
  const { opened } = await start(PLAID, {
    answers: [linked, answer(GET_HAS_SYNCED_ACCOUNTS, () => ({ hasAccounts }))],
  });
  // From here on the server counts the new account.
  hasAccounts = true;
  await passSeconds(5);
  // The fifth second ends the last step, but the push waits for one more, so nothing may be open
  // yet.
  expect(opened).toEqual([]);
  await passSeconds(1);
  // The first flag has to stay true although the server now reports accounts, which shows that the
  // screen keeps the answer from before the link.
  expect(opened).toMatchObject([
    {
      routeName: 'LinkCompleteScreen',
      props: { institutionName: 'Chase', isFirstSyncedAccount: true, accountIds: ['new'] },
    },
  ]);
});

test('a failed reload of the cache holds nobody up', async () => {
  const { opened, setAnswer } = await start(PLAID, { answers: [linked] });
  // Set only after the start, so the exchange goes through and the error meets the reload at the
  // end.
  setAnswer(answer(GET_HAS_SYNCED_ACCOUNTS, new Error('Down')));
  await passSeconds(6);
  expect(opened).toHaveLength(1);
});

test('a refused exchange closes the flow with a word, and leaves the list of accounts alone', async () => {
  const { opened, close, client } = await start(PLAID, {
    answers: [
      answer(CREATE_ACCOUNTS_FROM_PLAID_TOKEN, {
        createAccountsFromPlaidToken: { accounts: [], errors: { message: 'This link has been used.' } },
      }),
    ],
  });
  // Loads the list into the cache, so that there is something to compare once the refusal has
  // come.
  const { data } = await client.query({ query: GET_ACCOUNTS });
  // One second longer than a successful link would need to open the next screen.
  await passSeconds(7);
  expect(client.readQuery({ query: GET_ACCOUNTS })).toEqual(data);
  expect(showAlert).toHaveBeenCalled();
  expect(close).toHaveBeenCalledWith('dismissModal');
  expect(opened).toEqual([]);
});

test('Coinbase without a verifier is never asked for an account', async () => {
  const { close, requestsOf } = await start(
    { dataProvider: DataProviderLegacy.COINBASE, coinbaseCode: 'code' },
    { flags: {} },
  );
  await passSeconds(7);
  expect(showAlert).toHaveBeenCalledWith('Authentication failed', expect.any(String));
  expect(close).toHaveBeenCalledTimes(1);
  // The alert alone wouldn't prove this: the missing verifier has to be noticed before any request
  // goes out.
  expect(requestsOf(CREATE_COINBASE_ACCOUNT)).toEqual([]);
  expect(screen.getByText('Syncing accounts')).toBeOnTheScreen();
});
