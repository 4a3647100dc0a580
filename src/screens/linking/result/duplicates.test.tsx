/*
 * Checks when the duplicate screen steps aside and when it leaves the choice to the person. The
 * shared render answers the Plaid query with one live and one disabled connection, or with an
 * error, while the last test sets up an MX result of its own. The screens opened and the modal
 * closed tell which way the flow went.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import {
  DataProviderLegacy,
  Mobile_GetDuplicateCredentialsDocument,
  Mobile_GetDuplicatesOfNewConnectionDocument,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { AddAccountCheckDuplicatesScreen } from './AddAccountCheckDuplicatesScreen';

/**
 * A connection that still syncs: neither switched off nor cut off from its provider.
 */
const LIVE = { createdAt: '2026-01-05T12:00:00Z', syncDisabledAt: null, disconnectedFromDataProviderAt: null };

/**
 * The second connection is disabled, and its account must not count. With an empty first list the
 * flow has to go on despite account 9, and with two accounts the text has to say 2, not 3.
 */
const render = (accounts: { id: string }[] | Error) =>
  renderWithApp(
    <AddAccountCheckDuplicatesScreen
      dataProvider={DataProviderLegacy.PLAID}
      plaidMetadata={{ public_token: 'token', institution: { institution_id: 'ins_3', name: 'Chase' } }}
    />,
    {
      answers: [
        answer(
          Mobile_GetDuplicateCredentialsDocument,
          accounts instanceof Error
            ? accounts
            : {
                credentials: [
                  { ...LIVE, accounts },
                  { ...LIVE, syncDisabledAt: LIVE.createdAt, accounts: [{ id: '9' }] },
                ],
              },
        ),
      ],
    },
  );

// A check that fails is treated like one that finds nothing, so it can't block the link.
test.each([
  ['no account there', []],
  ['no answer', new Error('Down')],
])('with %s the flow goes on, and only once', async (_name, accounts) => {
  const { opened, client } = await render(accounts);
  await waitFor(() => expect(opened).toHaveLength(1));
  // As after the link, while this screen is still covered.
  await act(() => client.resetStore().catch(() => undefined));
  // The reset runs the check's query anew, which may skip a second time; another push would make
  // this 2.
  expect(opened).toHaveLength(1);
  expect(opened[0]).toMatchObject({
    routeName: 'LinkLoadingScreen',
    props: { plaidMetadata: { public_token: 'token' } },
  });
});

test('accounts that are there already are shown, and the person decides', async () => {
  const { opened, close } = await render([{ id: '1' }, { id: '2' }]);
  await screen.findByText('Existing Chase accounts');
  expect(screen.getByText(/^You already have 2 accounts synced with Chase\./)).toBeOnTheScreen();
  expect(screen.getByText('Added on January 5, 2026')).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Cancel'));
  expect(close).toHaveBeenCalledWith('dismissModal');
  // Cancel must not start the exchange, so the loading screen stays unopened.
  expect(opened).toEqual([]);
});

test('the server says what is there already where the provider doesn’t name the institution', async () => {
  // An MX result names no institution, so the heading has to take Marigold from the connection
  // found. Only the query for a new connection has a prepared answer here, in place of the one the
  // Plaid tests use.
  const credentials = [{ ...LIVE, institution: { name: 'Marigold' }, accounts: [{ id: '1' }] }];
  const { opened } = await renderWithApp(<AddAccountCheckDuplicatesScreen dataProvider={DataProviderLegacy.MX} />, {
    answers: [answer(Mobile_GetDuplicatesOfNewConnectionDocument, { credentials })],
  });
  await screen.findByText('Existing Marigold account');
  // With a duplicate found, nothing opens until Continue is pressed.
  expect(opened).toEqual([]);
  await fireEvent.press(screen.getByText('Continue'));
  expect(opened).toMatchObject([{ routeName: 'LinkLoadingScreen', props: { dataProvider: DataProviderLegacy.MX } }]);
});
