/*
 * Tests the connection code in two layers: plain functions that choose titles, texts and
 * confirmations, and rendered components that run against prepared GraphQL answers. The rendered
 * tests check what is on screen, which requests were sent and which route was opened. Most cases
 * around the settings screen share showConnection, which sets up one credential with one account.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { LinkInstitutionSelectScreenRoute } from '@/screens/linking/routes';
import { ALL_ACTIVE_INSTITUTION_NOTICES_QUERY } from '@/screens/institutions/useInstitutionNotices';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import { Common_ForceRefreshAccountsQueryDocument } from '@common/generated/graphql';
import { GET_INSTITUTION_SETTINGS_QUERY } from './documents';
import { validateInstitutionNameConfirmation } from './ending/confirmation';
import { ConnectionFeedback } from './feedback/ConnectionFeedback';
import { CREATE_FEEDBACK_EVENT_MUTATION } from './feedback/useFeedback';
import { getCopyTitle, getInAppCopy } from './repair/copy';
import { InstitutionSettingsScreen } from './settings/InstitutionSettingsScreen';
import { makeCredential } from './settings/settings.fixtures';
import { evaluateConnectionStatusTitle } from './status/connectionStatus';
import { getMetricTooltipContent } from './status/metricTexts';

// The deactivation date outranks updateRequired: with both set, the title is "Disabled", not
// "Disconnected".
test.each([
  [{}, 'Healthy'],
  [{ updateRequired: true }, 'Disconnected'],
  [{ updateRequired: true, dataProviderDeactivatedAt: '2026-01-01' }, 'Disabled'],
])('a connection with %j is %s', (state, title) => expect(evaluateConnectionStatusTitle(state)).toBe(title));

// A rating of -1 means there is no rating, and 2.7 shows that ratings needn't be whole numbers.
test.each([
  [-1, 'Not enough data to provide a rating'],
  [2.7, 'Typically updates every 48-72 hours'],
  [7, 'Typically updates every 24 hours or less'],
])('a rating of %d reads "%s"', (value, text) => expect(getMetricTooltipContent('updates', value)).toBe(text));

// Case, outer spaces and the kind or number of spaces between words don't matter: the name has two
// spaces, yet a single tab or a non-breaking space matches. Leaving the space out or adding a full
// stop does matter.
test.each([
  ['first  national', true],
  [' FIRST\tNational ', true],
  ['First\u00a0National', true],
  ['FirstNational', false],
  ['First National.', false],
  ['', false],
])('%j confirms "First  National": %s', (typed, isConfirmed) => {
  expect(validateInstitutionNameConfirmation(typed, 'First  National')).toBe(isConfirmed);
  // An empty name is confirmed by nothing, not even by the empty text in the last row.
  expect(validateInstitutionNameConfirmation(typed, '')).toBe(false);
});

test("the server's words name the institution once, whatever its name holds", () => {
  // The name holds "$&" and "$'", which String.replace would expand if they came in a plain
  // replacement string. They must come out unchanged, and the second placeholder must stay as it
  // is.
  const status = { copyTitle: '{{institution_name}} or {{institution_name}}' };
  expect(getCopyTitle(status, { institution: { name: "Save $& Co $' Bank" } })).toBe(
    "Save $& Co $' Bank or {{institution_name}}",
  );
  // Without an institution the placeholder gives way to empty text, so the result starts with a
  // space.
  expect(getCopyTitle(status, { institution: null })).toBe(' or {{institution_name}}');
  expect(getInAppCopy(null, {})).toBe('');
});

test('praise is sent once; when it is refused, it can be tried again', async () => {
  // The first answer arrives normally but carries errors in its payload, which must count as a
  // refusal.
  const { setAnswer, requestsOf } = await renderWithApp(<ConnectionFeedback account={{ id: '1' }} />, {
    answers: [answer(CREATE_FEEDBACK_EVENT_MUTATION, { createFeedbackEvent: { errors: { message: 'Full' } } })],
  });
  const thumb = screen.getByRole('button', { name: 'This connection works well' });
  await fireEvent.press(thumb);
  // The button being enabled again shows that the refusal has been handled, so the next press is a
  // new try.
  await waitFor(() => expect(thumb).toBeEnabled());

  setAnswer(answer(CREATE_FEEDBACK_EVENT_MUTATION, { createFeedbackEvent: { errors: null } }));
  // Two presses in a row, of which only one may lead to a request.
  await fireEvent.press(thumb);
  await fireEvent.press(thumb);
  await waitFor(() => expect(screen.queryByRole('button', { name: 'This connection has problems' })).toBeNull());
  // Skips the refused request, takes the accepted one, and collects any further ones, of which
  // there must be none.
  const [, sent, ...more] = requestsOf(CREATE_FEEDBACK_EVENT_MUTATION);
  expect(more).toEqual([]);
  // Answers and metadata travel as JSON strings, so they are parsed before they are compared. The
  // account has only an id, hence "Unknown" and "unknown" as fallbacks.
  expect(JSON.parse(sent?.input.answers ?? '')).toEqual({ rating: 'positive' });
  expect(JSON.parse(sent?.input.metadata ?? '')).toEqual({
    timestamp: expect.any(String),
    platform: 'mobile',
    timezone: expect.any(String),
    institutionName: 'Unknown',
    dataProvider: 'unknown',
  });
});

// The next test opens this route by pressing "Add account".
registerRoute(LinkInstitutionSelectScreenRoute);

test('without any connection, a first account can be added, also by hand', async () => {
  const { opened } = await renderWithApp(<InstitutionSettingsScreen />, {
    answers: [
      answer(GET_INSTITUTION_SETTINGS_QUERY, { credentials: [], accounts: [] }),
      answer(HOUSEHOLD_MEMBERS_QUERY, {}),
      answer(Common_ForceRefreshAccountsQueryDocument, { hasAccountsSyncing: false }),
    ],
  });
  await fireEvent.press(await screen.findByText('Add account'));
  expect(opened.at(-1)).toMatchObject({
    routeName: 'LinkInstitutionSelectScreen',
    props: { allowManualAccount: true },
  });
});

/**
 * Renders the settings screen with one credential and one account that belongs to it, so a test
 * only varies the credential and the account's connection status.
 */
const showConnection = (credential: ReturnType<typeof makeCredential>, connectionStatus: object | null) =>
  renderWithApp(<InstitutionSettingsScreen />, {
    answers: [
      answer(GET_INSTITUTION_SETTINGS_QUERY, {
        credentials: [credential],
        accounts: [{ id: 'checking', deletedAt: null, credential, connectionStatus }],
      }),
      answer(HOUSEHOLD_MEMBERS_QUERY, {}),
      answer(Common_ForceRefreshAccountsQueryDocument, { hasAccountsSyncing: false }),
      answer(ALL_ACTIVE_INSTITUTION_NOTICES_QUERY, { activeInstitutionNotices: [] }),
    ],
  });

// Both codes show the server's title and small copy joined by a full stop, and neither may read
// "Healthy". Only NOT_SHARED offers "Update", exactly once.
test.each([
  ['NOT_READ', false],
  ['NOT_SHARED', true],
])('a connection that is %s says so, and asks for a new login only where that helps', async (code, helps) => {
  await showConnection(makeCredential(), {
    connectionStatusCode: code,
    copyTitle: 'Balances haven’t been updated since May 1',
    inAppSmallCopy: 'Quorvan keeps trying.',
  });
  await screen.findByText('Balances haven’t been updated since May 1. Quorvan keeps trying.');
  await screen.findByText('Not up to date');
  expect(screen.queryByText('Healthy')).toBeNull();
  expect(screen.queryAllByText('Update')).toHaveLength(helps ? 1 : 0);
});

// The login "his" needs an update but has no account here; the only account belongs to "hers". So
// "his" must point to the other login instead of reading "Disconnected" or offering "Update".
test('a login whose accounts come by another one says so, and asks for nothing', async () => {
  const credential = makeCredential({ id: 'hers' });
  await renderWithApp(<InstitutionSettingsScreen />, {
    answers: [
      answer(GET_INSTITUTION_SETTINGS_QUERY, {
        credentials: [makeCredential({ id: 'his', updateRequired: true }), credential],
        accounts: [{ id: 'checking', deletedAt: null, credential, connectionStatus: null }],
      }),
      answer(HOUSEHOLD_MEMBERS_QUERY, {}),
      answer(Common_ForceRefreshAccountsQueryDocument, { hasAccountsSyncing: false }),
      answer(ALL_ACTIVE_INSTITUTION_NOTICES_QUERY, { activeInstitutionNotices: [] }),
    ],
  });
  await screen.findByText('Another login updates its accounts.');
  await screen.findByText('Healthy');
  expect(screen.queryByText('Disconnected')).toBeNull();
  expect(screen.queryByText('Update')).toBeNull();
});

// Both reasons show "Account disconnected" without an "Update" button. The advice to add a new
// account appears once for data_provider and not at all for user_disabled.
test.each([
  ['data_provider', 1],
  ['user_disabled', 0],
])('one that was ended (%s) leads to adding the account anew, unless its member has ended it', async (reason, told) => {
  await showConnection(makeCredential({ syncDisabledAt: '2026-05-01', syncDisabledReason: reason }), null);
  await screen.findByText('Account disconnected');
  expect(screen.queryAllByText(/permanently. You will need to add a new account to replace this one.$/)).toHaveLength(
    told,
  );
  expect(screen.queryByText('Update')).toBeNull();
});
