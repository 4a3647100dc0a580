/*
 * Checks which actions an account's menu offers, and what one of them opens. `getActions` builds
 * an account from overrides, renders the hook inside a test app with the investment flag set, and
 * hands back the actions along with the app's record of opened screens. The table covers the
 * choice of actions, and the last test presses one.
 */
import { renderHook } from '@testing-library/react-native';
import type { AccountFieldsFragment } from '@common/generated/graphql';
import { createTestApp } from '@test/renderWithApp';
import { makeAccount } from './accounts.fixtures';
import { useAccountContextOptions } from './useAccountContextOptions';

const BROKERAGE = { name: 'brokerage', display: 'Investments' };
/**
 * Spread into a brokerage account to make it one that an institution feeds, as opposed to one kept
 * by hand.
 */
const SYNCED = { isManual: false, institution: { id: '1' } };
const CREDENTIAL = { id: '1', dataProvider: 'PLAID', updateRequired: false } as const;

/**
 * The flag is off unless a case sets it, so a case without a treatment sees the account's own
 * rules alone.
 */
async function getActions(overrides: Partial<AccountFieldsFragment>, treatment = 'off') {
  const { wrapper, opened } = await createTestApp({ flags: { 'investment-transactions-enabled': treatment } });
  const account = makeAccount(overrides);
  const { result } = await renderHook(() => useAccountContextOptions(account), { wrapper });
  return { actions: result.current[0], opened };
}

// The flag adds "Add transaction" to a brokerage account tracked by holdings. A deactivated
// account loses "Add holding" even though it tracks holdings, and loses "Add transaction" with the
// flag on. The titles are compared in order, so moving an action in the menu breaks these cases.
test.each<[Partial<AccountFieldsFragment>, string, string[]]>([
  [{ type: BROKERAGE, manualInvestmentsTrackingMethod: 'balances' }, 'off', []],
  [{ type: BROKERAGE, manualInvestmentsTrackingMethod: 'holdings' }, 'on', ['Add transaction', 'Add holding']],
  [{ type: BROKERAGE, ...SYNCED, credential: CREDENTIAL }, 'off', ['Add holding', 'Contact support']],
  [{ type: BROKERAGE, manualInvestmentsTrackingMethod: 'holdings', deactivatedAt: '2026-01-31' }, 'off', []],
  [{ deactivatedAt: '2026-01-31' }, 'on', []],
  [{ dataProvider: 'apple_card' }, 'off', ['Add transaction', 'Import statement']],
])('%j, with investment transactions %s, offers editing and %j', async (account, treatment, titles) => {
  const { actions } = await getActions(account, treatment);
  // "Edit account" is expected first in every case, which is why the table leaves it out.
  expect(actions.map(({ title }) => title)).toEqual(['Edit account', ...titles]);
});

test("a joint account's new transaction is shared", async () => {
  const { actions, opened } = await getActions({ id: '7' });
  // Index 1 is "Add transaction", right after "Edit account". Were it missing, the optional call
  // would open nothing and the expectation below would fail.
  actions[1]?.onPress?.();
  // Exactly one opened screen must match, though its props may hold more than is listed, such as
  // `onDone`.
  expect(opened).toMatchObject([
    { as: 'modal', props: { initialValues: { accountId: '7', ownerUserId: 'ownership_shared' } } },
  ]);
});
