/*
 * Checks that the preference for investment transactions decides what a refresh brings in.
 */
import { createLedger } from '../testing/ledger.ts';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

test.each([true, false])('with investment transactions %s, a refresh brings them or none', async (isOn) => {
  const home = await createLedger(server);
  const input = { investmentTransactionsEnabled: isOn };
  await home.graphql('Common_UpdateHouseholdPreferences', { input });
  // Money has gone to the investments since.
  home.setClock('2026-04-17T12:00:00Z');
  await home.graphql('mutation { forceRefreshAllAccounts { errors { message } } }');
  home.advanceClock(60_000);
  // One comparison serves both cases: some when switched on, none when off.
  expect((await home.list({ isInvestmentAccount: true })).length > 0).toBe(isOn);
  // Other accounts still get theirs, so an empty list above can't come from a refresh that did
  // nothing.
  expect((await home.list({ isInvestmentAccount: false })).length).toBeGreaterThan(0);
});
