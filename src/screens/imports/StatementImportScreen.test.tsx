/*
 * Renders StatementImportScreen against set answers and follows an import through checking,
 * importing, refusal and undoing. Tests change an answer with setAnswer to play the server moving
 * on, then look at the texts shown and at the requests sent. A listener on the app's changes,
 * shared by the whole file, shows whether other screens were told to reload.
 */
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { onChanges } from '@/lib/graphQl/changes';
import { showAlert } from '@/platform/alert';
import { StatementImportStatus } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { GET_CHECKED_STATEMENT, GET_STATEMENT_IMPORT, PARSE_STATEMENT, UNDO_STATEMENT_IMPORT } from './documents';
import { StatementImportScreen } from './StatementImportScreen';

jest.mock('@/platform/alert');

/**
 * An import that is done and has balances, so its summary shows without a list of transactions
 * that would need answers of its own. Other tests spread it and change the status.
 */
const FILE = {
  id: '7',
  fileName: 'history.csv',
  hasBalances: true,
  errorMessage: null,
  status: StatementImportStatus.IMPORTED,
};

/**
 * Collects the announced changes for all tests in this file. The first test relies on nothing
 * having been announced before it.
 */
const told = jest.fn();
const stop = onChanges(told);
afterAll(stop);

const renderImport = (statementImport: typeof FILE | null) =>
  renderWithApp(<StatementImportScreen id="7" />, { answers: [answer(GET_STATEMENT_IMPORT, { statementImport })] });

test('an import of before opens without a reload elsewhere, and its undoing tells of what went', async () => {
  const { setAnswer } = await renderImport(FILE);
  const undo = await screen.findByText('Undo import');
  // Waits in real time, so that an announcement that comes late would be noticed too.
  await act(() => new Promise((resolve) => setTimeout(resolve, 300)));
  expect(told).not.toHaveBeenCalled();

  // Both answers must be set before the button is pressed: the undoing is accepted, and the next
  // poll finds the import gone, which ends the polling.
  setAnswer(
    answer(UNDO_STATEMENT_IMPORT, {
      undoStatementImport: { statementImport: { id: '7', status: StatementImportStatus.UNDOING }, errors: null },
    }),
  );
  setAnswer(answer(GET_STATEMENT_IMPORT, { statementImport: null }));
  await fireEvent.press(undo);
  // The alert is mocked, so the test presses its button itself: the third argument of the first
  // call holds the buttons, and the second of these is 'Undo import'.
  await act(() => jest.mocked(showAlert).mock.calls[0]?.[2]?.[1]?.onPress?.());
  expect(await screen.findByText('This import was undone')).toBeOnTheScreen();
  const gone = { topics: ['transactions', 'accounts', 'categories', 'tags'] };
  // A listener gets a list of changes, and each call has a list of arguments, so two levels are
  // flattened to reach the single changes.
  await waitFor(() => expect(told.mock.calls.flat(2)).toContainEqual(gone));
});

test('deleted rows come back, and today’s rows move a balance that was entered today, only if that is asked for', async () => {
  // Of the 5 known rows 2 were deleted, which leaves 3 as already there. With 1 new row, bringing
  // back the 2 makes 3 to import.
  const checked = { ...FILE, hasBalances: false, status: StatementImportStatus.CHECKED };
  const { requestsOf } = await renderWithApp(<StatementImportScreen id="7" />, {
    answers: [
      answer(GET_STATEMENT_IMPORT, { statementImport: { ...checked, newCount: 1, knownCount: 5, unreadableCount: 0 } }),
      answer(GET_CHECKED_STATEMENT, {
        statementImport: {
          id: '7',
          deletedCount: 2,
          knownRows: [],
          leftOut: [],
          typedBalances: [
            { account: { id: '1', displayName: 'Wallet' }, balance: 259.81, balanceWithRows: 225.21 },
            { account: { id: '2', displayName: 'Purse' }, balance: 9, balanceWithRows: 8 },
          ],
          unreadableRows: [],
        },
      }),
    ],
  });
  const button = await screen.findByRole('button', { name: 'Import 1 row' });
  // This is looked up before the switch is pressed. Afterwards the count of new rows is '3 rows'
  // as well, and getByText fails on two matches.
  expect(screen.getByText('3 rows')).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('switch', { name: /^Bring back 2 rows/ }));
  expect(button).toHaveTextContent('Import 3 rows');
  // The balance that was entered is chosen at first, so nothing moves unless somebody says so.
  expect(screen.getByRole('radio', { name: /^\$259.81/ })).toBeChecked();
  await fireEvent.press(screen.getByRole('radio', { name: /^\$225.21/ }));
  await fireEvent.press(button);
  // Purse was left as it was, so Wallet is the one account whose balance moves.
  expect(requestsOf(PARSE_STATEMENT)).toMatchObject([
    { input: { allowWarnings: true, bringsDeleted: true, movedAccountIds: ['1'] } },
  ]);
});

test('a file that belongs to another account says so before it counts twice', async () => {
  const checked = { ...FILE, hasBalances: false, status: StatementImportStatus.CHECKED };
  // One case for each advice: none, that for a list somebody keeps by hand, and that for a list
  // that came from a file. The chosen name is the same, so the account's id tells the banners
  // apart.
  const doubles = [
    { chosenName: 'Old', isSelfKept: false, listName: null, account: { id: '1', displayName: 'Tidewell Checking' } },
    { chosenName: 'Old', isSelfKept: true, listName: null, account: { id: '2', displayName: 'Our money' } },
    { chosenName: 'Old', isSelfKept: false, listName: 'budget.csv', account: { id: '3', displayName: 'Daily' } },
  ];
  const { close } = await renderWithApp(<StatementImportScreen id="7" />, {
    answers: [
      answer(GET_STATEMENT_IMPORT, { statementImport: { ...checked, newCount: 9, knownCount: 0, unreadableCount: 0 } }),
      answer(GET_CHECKED_STATEMENT, {
        statementImport: {
          id: '7',
          deletedCount: 0,
          doubles,
          knownRows: [],
          leftOut: [],
          typedBalances: [],
          unreadableRows: [],
        },
      }),
    ],
  });
  expect(await screen.findByText('Tidewell Checking has these transactions')).toBeOnTheScreen();
  expect(screen.getByText(/^If Our money is a list of all that you spend, first import the files/)).toBeOnTheScreen();
  expect(screen.getByText(/^If budget.csv is a list .* Then undo the import of budget.csv/)).toBeOnTheScreen();
  // The first account has neither mark, so it gets the warning without further advice.
  expect(screen.queryByText(/^If Tidewell Checking is a list/)).not.toBeOnTheScreen();
  // Each of the three banners has this button, and the first will do.
  await fireEvent.press(screen.getAllByRole('button', { name: 'Choose another account' })[0]!);
  expect(close).toHaveBeenCalledWith('pop');
});

test('a history in which nothing is new gives its categories to what nobody had sorted', async () => {
  // No new rows but 7 that would be sorted: the button stays enabled and changes its text.
  const checked = { ...FILE, hasBalances: false, status: StatementImportStatus.CHECKED, newCount: 0, sortedCount: 7 };
  const { requestsOf } = await renderWithApp(<StatementImportScreen id="7" />, {
    answers: [
      answer(GET_STATEMENT_IMPORT, { statementImport: checked }),
      answer(GET_CHECKED_STATEMENT, { statementImport: { id: '7', deletedCount: 0 } }),
    ],
  });
  await fireEvent.press(await screen.findByRole('button', { name: 'Take over its categories' }));
  expect(requestsOf(PARSE_STATEMENT)).toMatchObject([{ input: { sessionKey: '7', allowWarnings: true } }]);
});

test('what another member has imported meanwhile is no longer offered, once the import is refused', async () => {
  const checked = { ...FILE, hasBalances: false, status: StatementImportStatus.CHECKED, knownCount: 0 };
  const message = 'Another file is still being imported.';
  // The refusal is marked in its extensions, and what the test expects below depends on its being
  // told from other failures.
  const refusal = new CombinedGraphQLErrors({ errors: [{ message, extensions: { isRefusal: true } }] });
  // The answer depends on the input: a request to import is refused, and a request to check again
  // goes through.
  const { setAnswer, requestsOf } = await renderWithApp(<StatementImportScreen id="7" />, {
    answers: [
      answer(GET_STATEMENT_IMPORT, { statementImport: { ...checked, newCount: 20 } }),
      answer(GET_CHECKED_STATEMENT, { statementImport: { id: '7', deletedCount: 0 } }),
      answer(PARSE_STATEMENT, ({ input }) => (input.allowWarnings ? refusal : {})),
    ],
  });
  const button = await screen.findByRole('button', { name: 'Import 20 rows' });
  // Set before the press, so that the poll after the renewed check finds the rows as known: 20 new
  // ones become 0.
  setAnswer(
    answer(GET_STATEMENT_IMPORT, { statementImport: { ...checked, newCount: 0, knownCount: 20, sortedCount: 0 } }),
  );
  await fireEvent.press(button);
  expect(await screen.findByText('There is nothing new in this file')).toBeOnTheScreen();
  // The last request carries nothing but the key, which makes it a check and not a second try at
  // importing.
  expect(requestsOf(PARSE_STATEMENT).at(-1)).toEqual({ input: { sessionKey: '7' } });
});

// Nothing was seen at work here, so the missing import must not be described as undone.
test('an address that leads to no import doesn’t claim that one was undone', async () => {
  await renderImport(null);
  expect(await screen.findByText('This import no longer exists')).toBeOnTheScreen();
});
