/*
 * Checks the notice's wording and its button against three answers: a manual account doubled by a
 * linked one, one list with parts in several accounts, and two linked accounts that look alike.
 * Each test waits with `findByText` for the answer to arrive before it looks at anything else.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { answer, renderWithApp } from '@test/renderWithApp';
import { registerRoute } from '@/navigation/createNavigationRoute';
import { EditAccountScreenRoute } from '../routes';
import { DoubledAccountsNotice, GET_DOUBLED_ACCOUNTS } from './DoubledAccountsNotice';

// The notice opens its modal by the name 'EditAccount', so the route is registered before any test
// presses the button.
beforeAll(() => void registerRoute(EditAccountScreenRoute));

test('names the account that counts twice, and leads to where it can be deleted', async () => {
  const doubled = {
    isImported: true,
    isSelfKept: false,
    account: { id: 'linked', displayName: 'Tidewell Checking' },
    double: { id: 'file', displayName: 'Old Checking', isManual: true },
  };
  const { opened } = await renderWithApp(<DoubledAccountsNotice accountIds={['linked']} />, {
    answers: [answer(GET_DOUBLED_ACCOUNTS, { doubledAccounts: [doubled] })],
  });
  expect(await screen.findByText('Old Checking may count twice')).toBeOnTheScreen();
  expect(screen.getByText(/import its file into Tidewell Checking/)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Edit Old Checking' }));
  // The screen has to open for the `double`, not for the linked account that the notice was asked
  // about.
  await waitFor(() => expect(opened).toMatchObject([{ routeName: 'EditAccount', props: { accountId: 'file' } }]));
});

test('says once of a list for all accounts what to do with it, however many have parts of it', async () => {
  const double = { id: 'list', displayName: 'Our money', isManual: true };
  // All three share one `double`, and with `isSelfKept` they are grouped by its id, so a single
  // banner names them together.
  const accounts = ['Checking', 'Visa', 'Amex'].map((name) => ({ id: name, displayName: name, isManual: false }));
  await renderWithApp(<DoubledAccountsNotice accountIds={['list']} />, {
    answers: [
      answer(GET_DOUBLED_ACCOUNTS, {
        doubledAccounts: accounts.map((account) => ({ isImported: true, isSelfKept: true, account, double })),
      }),
    ],
  });
  expect(await screen.findByText('It has the same transactions as Checking, Visa and Amex.')).toBeOnTheScreen();
  expect(
    screen.getByText(/first link all your accounts. Then delete Our money and import that list again/),
  ).toBeOnTheScreen();
  // That sentence is for a list with only one matching account.
  expect(screen.queryByText(/If both are the same account/)).not.toBeOnTheScreen();
});

test('says of two linked accounts that either can go', async () => {
  // The equal names are what makes the text say "the other Joint Checking".
  const [account, double] = ['his', 'hers'].map((id) => ({ id, displayName: 'Joint Checking', isManual: false }));
  await renderWithApp(<DoubledAccountsNotice accountIds={['his']} />, {
    answers: [
      answer(GET_DOUBLED_ACCOUNTS, { doubledAccounts: [{ isImported: false, isSelfKept: false, account, double }] }),
    ],
  });
  expect(await screen.findByText(/looks the same as the other Joint Checking.* delete either/)).toBeOnTheScreen();
});
