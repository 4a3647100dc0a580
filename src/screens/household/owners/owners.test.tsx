/*
 * Checks how owner choices turn into requests, in the bulk edit and in the setup after linking
 * accounts. The bulk edit collects choices until Save, while the setup sends each choice at once
 * and must keep quick ones in order. Small helpers prepare the household and the accounts and
 * press an owner in an account's picker. The assertions compare the full inputs sent, so an extra
 * or missing account fails them.
 */
import { act, screen, userEvent, waitFor, within } from '@testing-library/react-native';
import { HOUSEHOLD_MEMBERS_QUERY } from '../shared/useHouseholdUsers';
import { Common_GetAccountsForEditingOwnershipDocument } from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { BulkEditAccountOwnershipModal } from './BulkEditAccountOwnershipModal';
import { NewAccountOwnershipSetup } from '../NewAccountOwnershipSetup';
import { UPDATE_ACCOUNT_OWNERS } from './useAccountOwnershipEditing';

/**
 * The ids are the names in lower case, so the radio called Ada sends 'ada'.
 */
const members = answer(HOUSEHOLD_MEMBERS_QUERY, {
  me: { id: 'ada' },
  myHousehold: {
    users: ['Ada', 'Bea'].map((name) => ({ id: name.toLowerCase(), name, displayName: name })),
  },
});

/**
 * Takes owners by account name, which also serves as the id. A null owner means the account is
 * shared.
 */
const accounts = (owners: Record<string, string | null>) =>
  answer(Common_GetAccountsForEditingOwnershipDocument, {
    accountTypeSummaries: [
      {
        type: { name: 'depository', display: 'Cash' },
        accounts: Object.entries(owners).map(([displayName, owner]) => ({
          id: displayName,
          displayName,
          ownedByUser: owner === null ? null : { id: owner },
        })),
      },
    ],
  });

/**
 * Looks for the radio within one account's picker, as the same names appear in the others too.
 */
async function choose(name: string, account = 'Wallet') {
  const picker = await screen.findByLabelText(`Owner of ${account}`);
  await userEvent.press(within(picker).getByRole('radio', { name }));
}

describe('the bulk edit', () => {
  test('sends only the accounts whose owner has changed, then closes', async () => {
    const { requestsOf, close } = await renderWithApp(<BulkEditAccountOwnershipModal />, {
      answers: [members, accounts({ Wallet: 'ada', Savings: null, Car: 'bea' })],
    });
    // Covers each kind of change: from a person to shared, from shared to a person, and away and
    // back again.
    await choose('Shared', 'Wallet');
    await choose('Bea', 'Savings');
    await choose('Ada', 'Car');
    // Car is Bea's again, as it was loaded, so it has to be missing from the input below.
    await choose('Bea', 'Car');
    await userEvent.press(screen.getByRole('button', { name: 'Save' }));

    await waitFor(() => expect(close).toHaveBeenCalled());
    expect(requestsOf(UPDATE_ACCOUNT_OWNERS)).toEqual([
      {
        input: [
          { id: 'Wallet', ownerUserId: null },
          { id: 'Savings', ownerUserId: 'bea' },
        ],
      },
    ]);
  });

  test('stays open with its choices after a failure, and sends them again', async () => {
    const { setAnswer, close, requestsOf } = await renderWithApp(<BulkEditAccountOwnershipModal />, {
      answers: [members, accounts({ Wallet: 'ada' }), answer(UPDATE_ACCOUNT_OWNERS, new Error('Offline'))],
    });
    await choose('Bea');
    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    // A failed save must keep the modal open, or the choices would be lost with it.
    expect(close).not.toHaveBeenCalled();

    // Saving again without choosing anew shows that the choice of Bea outlived the failure.
    setAnswer(answer(UPDATE_ACCOUNT_OWNERS, {}));
    await userEvent.press(screen.getByRole('button', { name: 'Save' }));
    await waitFor(() => expect(close).toHaveBeenCalled());
    expect(requestsOf(UPDATE_ACCOUNT_OWNERS)).toHaveLength(2);
  });
});

describe('after linking', () => {
  test('a choice that is taken back before the answer is saved after it', async () => {
    // The promise's callback runs at once, so `finishFirst` is already the real resolver when the
    // test calls it. Until then the first write stays unanswered.
    let finishFirst = () => {};
    const first = new Promise<object>((resolve) => (finishFirst = () => resolve({})));
    const { requestsOf, setAnswer } = await renderWithApp(<NewAccountOwnershipSetup accountIds={['Wallet']} />, {
      answers: [members, accounts({ Wallet: null }), answer(UPDATE_ACCOUNT_OWNERS, () => first)],
    });
    await choose('Bea');
    await choose('Shared');
    // The second choice waits for the first write, because two at a time could arrive in the wrong
    // order.
    expect(requestsOf(UPDATE_ACCOUNT_OWNERS)).toHaveLength(1);

    setAnswer(answer(UPDATE_ACCOUNT_OWNERS, {}));
    await act(() => finishFirst());
    // Shared is the owner the account was loaded with, yet it must be sent: by then the first
    // write has stored Bea. Comparing with the loaded value alone would see no change and leave
    // Bea as the owner.
    await waitFor(() =>
      expect(requestsOf(UPDATE_ACCOUNT_OWNERS)).toEqual([
        { input: [{ id: 'Wallet', ownerUserId: 'bea' }] },
        { input: [{ id: 'Wallet', ownerUserId: null }] },
      ]),
    );
  });

  // With more than one account the setup starts with a single picker, whose choice goes out as one
  // request covering both accounts.
  test('one choice sets the owner of all, until each gets its own', async () => {
    const { requestsOf } = await renderWithApp(<NewAccountOwnershipSetup accountIds={['Wallet', 'Car']} />, {
      answers: [members, accounts({ Wallet: null, Car: null })],
    });
    await userEvent.press(await screen.findByRole('radio', { name: 'Ada' }));
    await waitFor(() =>
      expect(requestsOf(UPDATE_ACCOUNT_OWNERS)).toEqual([
        {
          input: [
            { id: 'Wallet', ownerUserId: 'ada' },
            { id: 'Car', ownerUserId: 'ada' },
          ],
        },
      ]),
    );
    // The switch brings up a picker for each account.
    await userEvent.press(screen.getByRole('switch'));
    expect(await screen.findByLabelText('Owner of Car')).toBeOnTheScreen();
  });
});
