import { act, renderHook, waitFor } from '@testing-library/react-native';
import {
  Common_CreateMxConnectUrlMutationDocument,
  DataProviderLegacy,
  Mobile_CreatePlaidLinkTokenMutationDocument,
} from '@common/generated/graphql';
import { createPlaidLinkSession } from 'react-native-plaid-link-sdk';
import { answer, createTestApp, type AppOptions } from '@test/renderWithApp';
import { analyticsMessages } from '@/lib/analytics/pipeline';
import { showAlert } from '@/platform/alert';
import { getOpenConnectionFlowPayload } from './fallback/fallbackMetadata';
import { CREATE_FINICITY_CONNECT_URL_MUTATION, CREATE_FINICITY_CREDENTIALS_MUTATION } from './finicity/documents';
import { makeInstitution } from './linking.fixtures';
import { useLinkInstitution } from './useLinkInstitution';

jest.mock('@/platform/alert');
jest.mock('react-native-plaid-link-sdk', () => ({ createPlaidLinkSession: jest.fn() }));

const STAND_IN = 'http://127.0.0.1:8000/stand-in-bank';
/**
 * The word "secret" is in this token and in the connect addresses below, so the analytics test can
 * look for all of them with one search.
 */
const TOKEN = 'link-standin-secret';

const ANSWERS = [
  answer(Mobile_CreatePlaidLinkTokenMutationDocument, { createPlaidLinkToken: { linkToken: TOKEN, error: null } }),
  answer(Common_CreateMxConnectUrlMutationDocument, {
    createMxConnectUrl: { url: `${STAND_IN}/mx?token=secret`, errors: null },
  }),
  answer(CREATE_FINICITY_CONNECT_URL_MUTATION, {
    createFinicityConnectUrl: { url: `${STAND_IN}/finicity?token=secret`, errors: null },
  }),
  answer(CREATE_FINICITY_CREDENTIALS_MUTATION, { createFinicityCredentials: { credentials: [], errors: null } }),
];

/**
 * The options are spread last, so a test that passes `answers` replaces the whole list instead of
 * adding to it. `open` reads `result.current` when it is called and so uses the latest render.
 * `getScreen` also looks anew each time: call it again after every `open`, or the props belong to
 * the screen before.
 */
async function renderFlow(options: AppOptions = {}) {
  const app = await createTestApp({ answers: ANSWERS, ...options });
  const ended = { onExit: jest.fn(), onExitWithMetadata: jest.fn() };
  const { result, unmount } = await renderHook(() => useLinkInstitution(ended), { wrapper: app.wrapper });
  const open = (...args: Parameters<typeof result.current.openLinkFlowForInstitution>) =>
    act(() => result.current.openLinkFlowForInstitution(...args));
  /** The props of the provider's screen that was opened last. */
  const getScreen = () => app.opened.at(-1)?.props as Record<string, (...args: unknown[]) => void>;
  return { ...app, ...ended, result, unmount, open, getScreen };
}

// The third row asks for Finicity with an institution that has no Finicity id. The flow then
// passes over the Finicity branch and ends at Plaid, hence StandInScreen. The fourth row differs
// by `fin_4`, which is enough to reach Finicity's own screen.
test.each([
  ['the preferred provider', makeInstitution(), undefined, 'StandInScreen'],
  ['a provider chosen by hand', makeInstitution(), DataProviderLegacy.MX, 'MXConnectScreen'],
  [
    'Plaid when the provider has no id',
    makeInstitution({ preferredDataProvider: 'FINICITY' }),
    undefined,
    'StandInScreen',
  ],
  [
    'Finicity',
    makeInstitution({ finicityInstitutionId: 'fin_4' }),
    DataProviderLegacy.FINICITY,
    'FinicityConnectScreen',
  ],
  ['a property search', makeInstitution({ preferredDataProvider: 'ZILLOW' }), undefined, 'ZillowPropertySearchScreen'],
])('opens %s', async (_name, institution, provider, routeName) => {
  const { open, opened, result } = await renderFlow();
  await open(institution, provider);
  await waitFor(() => expect(opened.at(-1)?.routeName).toBe(routeName));
  expect(result.current.loadingInstitutionId).toBeUndefined();
});

test('only trouble of the same attempt leads to the offer of a backup', async () => {
  const { open, getScreen, onExit, onExitWithMetadata } = await renderFlow();
  await open(makeInstitution());
  await act(() => {
    // The exit that follows carries no error of its own. The flow must remember the trouble from
    // this event until then, or the exit would look like an ordinary one.
    getScreen().onMessage!({ provider: 'plaid', type: 'event', eventName: 'ERROR', metadata: { errorCode: 'DOWN' } });
    getScreen().onMessage!({ provider: 'plaid', type: 'exit', error: null, metadata: {} });
  });
  expect(onExit).not.toHaveBeenCalled();
  // The metadata goes through the same function that builds the payload of the offer, so this also
  // checks that the hook collects enough for it.
  const metadata = onExitWithMetadata.mock.lastCall?.[0] as Parameters<typeof getOpenConnectionFlowPayload>[0];
  // Plaid has just failed, so the payload puts MX first. `mx_3` is the one provider id in it,
  // which leaves nothing for a further backup.
  expect(getOpenConnectionFlowPayload(metadata)).toEqual({
    id: 'tidewell',
    name: 'Tidewell Bank',
    preferredDataProvider: 'MX',
    firstBackupDataProvider: null,
    mxInstitutionId: 'mx_3',
    plaidInstitutionId: null,
    finicityInstitutionId: null,
  });

  // A wrong password is no such trouble, and neither is what happened at another bank before.
  await open(makeInstitution({ id: 'bramblegate' }));
  // This exit has an error, but one about the person's password. It has to end in `onExit`, the
  // first of the two calls counted below.
  await act(() =>
    getScreen().onMessage!({ provider: 'plaid', type: 'exit', error: { errorCode: 'INVALID_CREDENTIALS' } }),
  );
  await open(makeInstitution({ id: 'lumora' }));
  await act(() => getScreen().onLeave!());
  // Bramblegate and Lumora make two plain exits, and the single exit with metadata is still
  // Tidewell's. If the trouble at Tidewell outlived its attempt, these counts would shift.
  expect(onExit).toHaveBeenCalledTimes(2);
  expect(onExitWithMetadata).toHaveBeenCalledTimes(1);
});

const REAL_TOKEN = answer(Mobile_CreatePlaidLinkTokenMutationDocument, {
  createPlaidLinkToken: { linkToken: 'link-production-1', error: null },
});

test('with a token of Plaid’s own, a phone opens Plaid’s component, and goes on with what that hands over', async () => {
  const session = { open: jest.fn(() => Promise.resolve()) };
  // Held open by hand, so that the test can look at the loading state while the session is still
  // being prepared.
  const loading = Promise.withResolvers<typeof session>();
  jest.mocked(createPlaidLinkSession).mockReturnValue(loading.promise);
  const { result, opened, requestsOf } = await renderFlow({ answers: [REAL_TOKEN] });
  const institution3 = makeInstitution({ plaidInstitutionId: 'ins_3' });
  // The promise is dropped on purpose. The flow can't finish before `loading` is resolved further
  // down, so waiting for it here would never end.
  await act(() => void result.current.openLinkFlowForInstitution(institution3));
  await waitFor(() => expect(createPlaidLinkSession).toHaveBeenCalled());
  // Until it is open, nothing else shows that it will be.
  expect(result.current.loadingInstitutionId).toBe(institution3.id);
  await act(() => loading.resolve(session));
  expect(result.current.loadingInstitutionId).toBeUndefined();
  expect(requestsOf(Mobile_CreatePlaidLinkTokenMutationDocument)).toMatchObject([
    { plaidInstitutionId: 'ins_3', redirectUri: expect.stringMatching(/\/links\/plaid-link$/) as string },
  ]);
  expect(session.open).toHaveBeenCalled();
  const config = jest.mocked(createPlaidLinkSession).mock.lastCall![0];
  expect(config.token).toBe('link-production-1');
  const institution = { id: 'ins_3', name: 'Chase' };
  // Plaid's component reports in camel case, and the next screen gets snake case: `publicToken`
  // arrives as `public_token`, and the institution's `id` as `institution_id`.
  await act(() =>
    config.onSuccess({ publicToken: 'public', metadata: { linkSessionId: 's', institution, accounts: [] } }),
  );
  expect(opened.at(-1)).toMatchObject({
    routeName: 'AddAccountCheckDuplicatesScreen',
    props: { plaidMetadata: { public_token: 'public', institution: { institution_id: 'ins_3', name: 'Chase' } } },
  });
});

test('whoever leaves Plaid’s component can have it look for investments alone, and has left only without that', async () => {
  // The two sessions expected below are counted from here. Each call gets a session that opens at
  // once.
  jest
    .mocked(createPlaidLinkSession)
    .mockClear()
    .mockResolvedValue({ open: () => Promise.resolve() });
  const { open, requestsOf, onExit } = await renderFlow({ answers: [REAL_TOKEN] });
  await open(makeInstitution({ plaidInstitutionId: 'ins_3' }));
  // Leaves the session that was created last, without an error, then presses the button with the
  // given text in the latest alert. A missing button is passed over silently, and it is the
  // expectations after each call that notice it.
  const leave = async (answered: string) => {
    const { onExit: exit } = jest.mocked(createPlaidLinkSession).mock.lastCall![0];
    await act(() => exit({ metadata: {} } as Parameters<typeof exit>[0]));
    const buttons = jest.mocked(showAlert).mock.lastCall?.[2];
    await act(() => buttons?.find(({ text }) => text === answered)?.onPress?.());
  };
  // This answer starts the same institution again with a focus, so nobody has left yet. The focus
  // shows up as `linkCustomizationName` in the second token request.
  await leave('Only investments');
  expect(onExit).not.toHaveBeenCalled();
  await waitFor(() =>
    expect(requestsOf(Mobile_CreatePlaidLinkTokenMutationDocument).at(-1)).toMatchObject({
      plaidInstitutionId: 'ins_3',
      linkCustomizationName: 'investments',
    }),
  );
  // `leave` takes the config of the latest session. Without this wait it could exit the first one
  // a second time.
  await waitFor(() => expect(createPlaidLinkSession).toHaveBeenCalledTimes(2));
  await leave('Cancel');
  expect(onExit).toHaveBeenCalledTimes(1);
});

test.each([DataProviderLegacy.FINICITY, DataProviderLegacy.MX])(
  'what %s has connected is added only after a look at what is there already',
  async (dataProvider) => {
    const { open, opened, getScreen, onExit, requestsOf } = await renderFlow();
    // The Finicity id matters for the Finicity row, since without it the flow would go to Plaid.
    // MX takes its id from the fixture.
    await open(makeInstitution({ finicityInstitutionId: 'fin_4' }), dataProvider);
    // No connectivity error came before, so this is a plain exit.
    await act(() => getScreen().onExit!());
    expect(onExit).toHaveBeenCalledTimes(1);
    await act(() => getScreen().onSuccess!());
    expect(opened.at(-1)).toMatchObject({ routeName: 'AddAccountCheckDuplicatesScreen', props: { dataProvider } });
    // Success leads to the check for duplicates with nothing but the provider's name. Credentials
    // may not be created at this point, as the person hasn't seen yet what is there already.
    expect(requestsOf(CREATE_FINICITY_CREDENTIALS_MUTATION)).toEqual([]);
  },
);

test('whoever closes the screen before the provider has opened is left alone', async () => {
  const { promise, resolve } = Promise.withResolvers<{ createPlaidLinkToken: { linkToken: string; error: null } }>();
  const { result, unmount, opened, requestsOf } = await renderFlow({
    answers: [answer(Mobile_CreatePlaidLinkTokenMutationDocument, () => promise)],
  });
  // Kept so that the test can wait for the flow's end later. Waiting inside this `act` would hang
  // on the unanswered token request.
  let opening: Promise<void> | undefined;
  await act(() => void (opening = result.current.openLinkFlowForInstitution(makeInstitution())));
  await waitFor(() => expect(requestsOf(Mobile_CreatePlaidLinkTokenMutationDocument)).toHaveLength(1));
  // The order is the point: the request is on its way, the screen closes, and then the token
  // arrives.
  await unmount();
  resolve({ createPlaidLinkToken: { linkToken: TOKEN, error: null } });
  // Once the whole flow has ended, an empty list means that nothing opens, and not that it hasn't
  // opened yet.
  await act(() => opening);
  expect(opened).toEqual([]);
});

// The refusal comes inside a successful answer, as a null token with an error text. `renderFlow`
// passes no `onError`, so the default handler shows it.
test('a refusal is told, and frees the row', async () => {
  const { open, opened, result } = await renderFlow({
    answers: [
      answer(Mobile_CreatePlaidLinkTokenMutationDocument, {
        createPlaidLinkToken: { linkToken: null, error: 'Closed' },
      }),
    ],
  });
  await open(makeInstitution());
  expect(showAlert).toHaveBeenCalledWith('Sorry, an error occurred. Please try again.', 'Closed');
  expect(result.current.loadingInstitutionId).toBeUndefined();
  expect(opened).toEqual([]);
});

test('no token or connect address reaches analytics', async () => {
  const { open, getScreen } = await renderFlow();
  await open(makeInstitution());
  await act(() => {
    getScreen().onMessage!({
      provider: 'plaid',
      type: 'success',
      publicToken: 'public-secret',
      metadata: { linkSessionId: 's', institution: { id: 'ins_3', name: 'Chase' }, accounts: [] },
    });
  });
  // A second provider adds its connect address to what could leak. The search then covers all the
  // recent messages as one text, whatever field a value might sit in.
  await open(makeInstitution(), DataProviderLegacy.MX);
  expect(JSON.stringify(analyticsMessages.getRecent())).not.toContain('secret');
});
