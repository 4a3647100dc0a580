/*
 * Renders the edit screen with prepared answers and checks the warnings about savings goals: the
 * one in the question before a deletion, and the one in the form when an asset is to become a
 * liability.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { showAlert } from '@/platform/alert';
import {
  Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY,
  Mobile_GetEditAccountScreenDocument,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { EditAccountScreen } from './EditAccountScreen';

// The alert is replaced so that its texts can be read from the mock's calls. Its buttons are never
// pressed, so no deletion is sent.
jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }));

const REMOVED = 'Its balance history and its transactions will be removed too.';

// The first case has no goal shares and expects the plain sentence without a trailing space. In
// the second, the share of -20.5 is worded as $20.50, without its sign.
test.each([
  [[], REMOVED],
  [
    [
      { goalId: 'boat', name: 'Boat', amount: 500 },
      { goalId: 'loan', name: 'Car loan', amount: -20.5 },
    ],
    `${REMOVED} $500.00 will no longer count toward your goal "Boat". $20.50 will no longer count toward your goal "Car loan".`,
  ],
])('before an account with %j is deleted, it says what goes with it', async (goalShares, question) => {
  const account = { id: 'pot', displayName: 'Pot', goalShares };
  await renderWithApp(<EditAccountScreen accountId="pot" />, {
    answers: [answer(Mobile_GetEditAccountScreenDocument, { account })],
    types: { Account: { id: 'pot', displayName: 'Pot' } },
  });
  await userEvent.press(await screen.findByRole('button', { name: 'Delete account' }));
  // The slice compares the title and the message and leaves out the third argument, the buttons
  // with their handlers.
  expect(jest.mocked(showAlert).mock.lastCall?.slice(0, 2)).toEqual(['Delete Pot?', question]);
});

// The notice depends on the savings goals feature, hence the flag and the migration answer.
test('an asset that is to count as a liability says what its goals lose', async () => {
  const goalShares = [{ goalId: 'boat', name: 'Boat', amount: 500 }];
  await renderWithApp(<EditAccountScreen accountId="pot" />, {
    answers: [
      answer(Mobile_GetEditAccountScreenDocument, { account: { id: 'pot', isAsset: true, goalShares } }),
      answer(LEGACY_GOALS_MIGRATION_QUERY, { legacyGoalsMigrationData: [], migratedToSavingsGoals: true }),
    ],
    flags: { 'feat-goals-v3-web_mobile': 'on' },
    types: { Account: { id: 'pot' } },
  });
  const loss = '$500.00 will no longer count toward your goal "Boat".';
  await userEvent.press(await screen.findByRole('button', { name: 'Counts as Asset' }));
  // The text must be absent while the account still counts as an asset, or finding it later would
  // prove nothing about the change.
  expect(screen.queryByText(loss)).toBeNull();
  await userEvent.press(screen.getByRole('radio', { name: 'Liability' }));
  expect(await screen.findByText(loss)).toBeOnTheScreen();
});
