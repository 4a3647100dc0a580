import { createHash, randomBytes } from 'node:crypto';
import { COINBASE_STAND_IN_CLIENT_ID } from '../../common/rules/signals.ts';
import { updateBalances } from '../accounts/balances.ts';
import { DAY_MS, HOUR_MS } from '../frame/dates.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { readSettings } from '../settings.ts';
import { setUpTestServer, type TestHousehold } from '../testing/testServer.ts';
import { connectAtPlaid, exchange, linkBank, openPlaid, visitPage, type PlaidAnswer } from '../testing/visitBank.ts';

const server = setUpTestServer();

/**
 * An account as GraphQL tells of it. Its balance is an amount with decimals, whereas the tables
 * hold cents, so comparisons between the two multiply by 100 and round.
 */
interface Linked {
  id: string;
  name: string;
  currentBalance: number;
  transactionsCount: number;
}

/**
 * The outer braces matter: the brokerage test cuts them off with slice(1, -1) to place the field
 * within a larger query.
 */
const ACCOUNTS = '{ accounts { id name currentBalance transactionsCount } }';
const listAccounts = async (home: TestHousehold) => (await home.graphql<{ accounts: Linked[] }>(ACCOUNTS)).accounts;

describe('a link', () => {
  test('adds the ticked accounts, with three months that explain every balance to the cent', async () => {
    const home = await server.createHousehold();
    const { accounts } = await linkBank(home, ['checking', 'creditCard']);
    const linked = await listAccounts(home);
    expect(linked.map(({ name }) => name)).toEqual(['Tidewell Checking', 'Tidewell Credit Card']);
    expect(accounts).toMatchObject(linked.map(({ id, name }) => ({ id, name })));

    for (const { id, currentBalance, transactionsCount } of linked) {
      expect(transactionsCount).toBeGreaterThan(30);
      const { db } = home.scope;
      const rows = await db.selectFrom('transaction').select(['date', 'cents']).where('accountId', '=', id).execute();
      const readHistory = () =>
        db.selectFrom('balanceHistory').selectAll().where('accountId', '=', id).executeTakeFirst();
      // The history is read before and after another calculation from the stored transactions.
      // Equal results show that the import left nothing for a later update to correct.
      const history = await readHistory();
      await updateBalances(home.scope, id);
      expect(await readHistory()).toEqual(history);
      const { firstDay = '', dailyCents = [] } = history ?? {};
      const expected = dailyCents.map((_, index) => {
        // Days are counted in UTC, where each has 24 hours, so no change to summer time can shift
        // the date.
        const day = new Date(Date.parse(firstDay) + index * 24 * HOUR_MS).toISOString().slice(0, 10);
        // A day's closing balance is the present one less all that came later. With 100.00 now and
        // later entries of +20.00 and -5.00, the day closed at 10000 - 1500 = 8500 cents. Dates in
        // this form sort as text, so a plain comparison suffices.
        const later = rows.filter(({ date }) => date > day).reduce((sum, { cents }) => sum + cents, 0);
        return Math.round(currentBalance * 100) - later;
      });
      expect(dailyCents).toEqual(expected);
      // Three months in a row have at least 89 days, as from 1 February to 1 May in a common year:
      // 28 + 31 + 30.
      expect(dailyCents.length).toBeGreaterThan(88);
    }
  });

  test('brings the holdings of a brokerage account, which add up to its balance', async () => {
    const home = await server.createHousehold();
    await linkBank(home, ['brokerage'], 'silverfen');
    const { portfolio, accounts } = await home.graphql<{
      portfolio: { performance: { totalValue: number }; aggregateHoldings: { edges: object[] } };
      accounts: Linked[];
    }>(`{
      portfolio { performance { totalValue } aggregateHoldings { edges { node { id } } } }
      ${ACCOUNTS.slice(1, -1)}
    }`);
    expect(portfolio.aggregateHoldings.edges.length).toBeGreaterThan(3);
    // The brokerage account is the only one of this household, so the whole portfolio has to match
    // its balance, to within half a cent.
    expect(portfolio.performance.totalValue).toBeCloseTo(accounts[0]?.currentBalance ?? 0, 2);
  });

  test('follows the household’s review preference, and its accounts can be refreshed', async () => {
    const home = await server.createHousehold();
    // The preference has to be set before the link, because it is the arriving transactions that
    // are to follow it.
    await home.graphql(
      'mutation { updateHouseholdPreferences(input: { newTransactionsNeedReview: true }) { __typename } }',
    );
    await linkBank(home, ['savings']);
    const { allTransactions } = await home.graphql(
      '{ allTransactions(filters: { needsReview: true }) { totalCount } }',
    );
    const [before] = await listAccounts(home);
    // Equal counts mean that the whole first import awaits review, not just a part of it.
    expect(allTransactions?.totalCount).toBe(before?.transactionsCount);

    home.advanceClock(31 * DAY_MS);
    await home.graphql('mutation { forceRefreshAllAccounts { success } }');
    // The figures are read 20 seconds after the request, which leaves the refresh time to finish.
    // The other tests that refresh wait in the same way.
    home.advanceClock(20_000);
    const [after] = await listAccounts(home);
    expect(after?.transactionsCount).toBeGreaterThan(before?.transactionsCount ?? 0);
    expect(after?.currentBalance).not.toBe(before?.currentBalance);
  });

  test('counts before its first known day as well, but not before the house that it pays for', async () => {
    // The clock is fixed because the test names its dates outright: three months back from 31 May
    // reach the end of February, so the days that readPast asks for lie before the mortgage's
    // known history.
    const home = await server.createHousehold({ now: '2026-05-31T18:00:00Z' });
    const add = (input: object) =>
      home.graphql(
        'mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { errors { message } } }',
        { input: { includeInNetWorth: true, ...input } },
      );
    const readPast = async () => {
      const { days } = await home.graphql<{ days: { balance: number }[] }>(
        '{ days: aggregateSnapshots(filters: { startDate: "2025-11-30", endDate: "2026-02-28" }) { balance } }',
      );
      return days.map(({ balance }) => balance);
    };
    await add({
      type: 'depository',
      subtype: 'savings',
      name: 'Savings',
      displayBalance: 90_000,
      heldSince: '2025-11-30',
    });
    await linkBank(home, ['mortgage'], 'hearthmere');
    // Even the best day is below zero: the loan outweighs the savings of 90,000 on days for which
    // no history of it was brought.
    expect(Math.max(...(await readPast()))).toBeLessThan(0);
    const house = { type: 'real_estate', subtype: 'primary_home', name: 'House', displayBalance: 400_000 };
    await add({ ...house, heldSince: '2026-03-01' });
    // Once there is a house held since 1 March, the loan no longer counts on earlier days, and the
    // savings stand alone. The set folds all days into one value, so a single differing day would
    // fail the test.
    expect(new Set(await readPast())).toEqual(new Set([90_000]));
  });
});

describe('a bank that is connected anew', () => {
  // Sorted by date and statement, so that two readings can be compared as whole lists. The date
  // order also makes the last row the latest day.
  const readDays = async ({ scope: { db } }: TestHousehold) =>
    db
      .selectFrom('transaction')
      .select(['accountId', 'date', 'cents', 'statement'])
      .orderBy('date')
      .orderBy('statement')
      .execute();

  // Ends the connection but leaves its accounts in the household, which is what a later link can
  // go on with.
  const end = async (home: TestHousehold, credentialId = '') =>
    home.graphql(
      `mutation ($input: DisableCredentialAndDeleteFromDataProviderInput!) {
        disableCredentialAndDeleteFromDataProvider(input: $input) { errors { message } }
      }`,
      { input: { credentialId } },
    );

  test('goes on with the accounts that its ended connection has left, and no day counts twice', async () => {
    const home = await server.createHousehold();
    const { accounts } = await linkBank(home, ['checking', 'creditCard']);
    // Both are read before the connection ends, as the measure for what must remain unchanged
    // after the new link.
    const [known, before] = [await listAccounts(home), await readDays(home)];
    await end(home, accounts?.[0]?.credential.id);
    home.advanceClock(40 * DAY_MS);
    // One of them was closed since it had fallen silent.
    const closed = { id: accounts?.[0]?.id, deactivatedAt: home.scope.today() };
    await home.graphql(
      'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }',
      { input: closed },
    );

    // Checking and credit card are known by now, while savings is new. The answer names all three,
    // since the new connection takes over the two that were left.
    const again = await linkBank(home, ['checking', 'creditCard', 'savings']);
    expect(again.accounts).toHaveLength(3);
    // A single distinct value of null means that no account is closed, so the one closed above has
    // been opened again.
    expect(await home.scope.db.selectFrom('account').select('closedOn').distinct().execute()).toEqual([
      { closedOn: null },
    ]);
    const linked = await listAccounts(home);
    // The known accounts keep their ids and their order, and the new one comes last.
    expect(linked.map(({ id }) => id)).toEqual([...known.map(({ id }) => id), again.accounts?.at(-1)?.id]);
    const { credentials } = await home.graphql<{ credentials: object[] }>('{ credentials { id } }');
    // The ended connection does not linger beside the new one that has taken over its accounts.
    expect(credentials).toHaveLength(1);

    const rows = await readDays(home);
    const lastDay = before.at(-1)?.date ?? '';
    const added = again.accounts?.at(-1)?.id;
    // Up to the last day known before, the old accounts must have exactly the rows that they had:
    // a day brought twice would add rows here. The savings account is left out, as its history is
    // all new.
    expect(rows.filter(({ accountId, date }) => accountId !== added && date <= lastDay)).toEqual(before);
    // What was missed has come as well.
    expect(
      rows.filter(({ date, statement }) => date > lastDay && /PAYROLL/.test(statement ?? '')).length,
    ).toBeGreaterThan(1);
  });

  test('is no reason to have a deleted account twice', async () => {
    const home = await server.createHousehold();
    const remove = (id = '') => home.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id });
    const restore = async (id = '') =>
      (
        await home.graphql<{ result: { errors: { message: string } | null } }>(
          'mutation ($id: ID!) { result: undeleteAccount(input: { id: $id }) { undeleted errors { message } } }',
          { id },
        )
      ).result.errors;
    const { accounts: first } = await linkBank(home, ['savings']);
    await remove(first?.[0]?.id);
    // The second account must be newer than the last update of the first, as requireNoSuccessor
    // looks for a later creation and not for an equal time.
    home.advanceClock(DAY_MS);
    const { accounts: second } = await linkBank(home, ['savings']);
    // While the successor exists, restoring is refused with a message that tells the person what
    // to do, and the list stays at one account.
    expect(await restore(first?.[0]?.id)).toEqual({ message: expect.stringContaining('connected again') });
    expect(await listAccounts(home)).toHaveLength(1);

    await remove(second?.[0]?.id);
    // With the successor deleted too, nothing stands in the way any more: only accounts that are
    // not deleted can block the restoring.
    expect(await restore(first?.[0]?.id)).toBeNull();
    expect(await listAccounts(home)).toHaveLength(1);
  });

  test('pays a card for the months in which the household didn’t have it yet', async () => {
    const home = await server.createHousehold();
    const { accounts } = await linkBank(home, ['checking']);
    await end(home, accounts?.[0]?.credential.id);
    // The card's three months begin between a statement and its payment.
    home.setClock(`${addMonths(startOfMonth(home.scope.today()), 7).slice(0, 8)}10T12:00:00Z`);
    // The clock now stands at noon on the 10th, seven months after the month of the first link:
    // from May 2026 it would be 2026-12-10. Checking goes on from its earlier history, while the
    // card starts with three months only.
    await linkBank(home, ['checking', 'creditCard']);
    const payments = await home.scope.db
      .selectFrom('transaction')
      .innerJoin('merchant', 'merchant.id', 'merchantId')
      .select(['date', 'cents'])
      .where('name', '=', 'Card Payment')
      .orderBy('date')
      .execute();
    // Positive amounts are the payments as the card receives them; the checking account has the
    // same payments as negative ones.
    const received = payments.filter(({ cents }) => cents > 0);
    // Without this, the loop below would pass with nothing to check.
    expect(received.length).toBeGreaterThan(1);
    // Each payment needs its other half on the same day: 250.00 received by the card calls for
    // -25000 cents elsewhere. A half without its partner would change the household's total.
    for (const { date, cents } of received) expect(payments).toContainEqual({ date, cents: -cents });
  });

  test('offers the sample’s own accounts again', async () => {
    const home = await server.createHousehold({ sample: true });
    const { accounts } = await home.graphql<{ accounts: (Linked & { credential: { id: string } | null })[] }>(
      '{ accounts { id name credential { id } } }',
    );
    const findOwn = (name: string) => accounts.find((account) => account.name === name);
    await end(home, findOwn('Joint Brokerage')?.credential?.id);
    for (const [institutionId, products, names] of [
      ['bramblegate', ['savings'], ['Old Savings']],
      ['cairnpeak', ['brokerage', 'retirement'], ['Joint Brokerage', "Sam's Roth IRA"]],
    ] as const) {
      // The product lists are read-only because of the const assertion, so a copy is passed on.
      const { accounts: linked } = await linkBank(home, [...products], institutionId);
      // Equal ids prove that the sample's accounts themselves go on, rather than new ones of the
      // same name.
      expect(linked?.map(({ id }) => id)).toEqual(names.map((name) => findOwn(name)?.id));
    }
  });
});

describe('an account of which two logins tell', () => {
  // Takes in the net worth of each day along with the accounts, so an account counted twice would
  // show even if the list looked right.
  const readFigures = async (home: TestHousehold) =>
    home.graphql('{ accounts { id currentBalance transactionsCount } days: aggregateSnapshots { date balance } }');
  // Both ways of removing a connection take the same input, so the name of the mutation is all
  // that differs between the two runs.
  const remove = (home: TestHousehold, way: string, credentialId: string | undefined) =>
    home.graphql(`mutation { result: ${way}(input: { credentialId: "${credentialId}" }) { __typename } }`);

  test.each(['disableCredentialAndDeleteFromDataProvider', 'deleteCredential'])(
    'is one, and goes on with the other login after %s',
    async (way) => {
      const home = await server.createHousehold();
      const { accounts } = await linkBank(home, ['checking', 'savings']);
      const before = await readFigures(home);
      // The second login succeeds but has no accounts to show, because they stay with the first
      // connection as long as that one works.
      expect(await linkBank(home, ['checking', 'savings'])).toEqual({ accounts: [], errors: null });
      expect(await readFigures(home)).toEqual(before);

      await remove(home, way, accounts?.[0]?.credential.id);
      // Removing the connection that held the accounts must not move a balance, a count or a day's
      // total.
      expect(await readFigures(home)).toEqual(before);
      const { credentials } = await home.graphql<{ credentials: { accounts: object[]; syncDisabledAt: null }[] }>(
        '{ credentials { syncDisabledAt accounts { id } } }',
      );
      // The login that had waited is the one left. It holds both accounts now and still updates
      // them.
      expect(credentials).toMatchObject([{ syncDisabledAt: null, accounts: [{}, {}] }]);
    },
  );

  test('is as fresh by the login that only waits', async () => {
    const home = await server.createHousehold();
    for (let login = 0; login < 2; login++) await linkBank(home, ['checking']);
    home.advanceClock(2 * DAY_MS);
    await home.graphql('mutation { forceRefreshAllAccounts { success } }');
    home.advanceClock(20_000);
    type Answer = { credentials: { accounts: object[]; displayLastUpdatedAt: string }[] };
    const { credentials } = await home.graphql<Answer>('{ credentials { accounts { id } displayLastUpdatedAt } }');
    // The account belongs to the first login; the second holds none, although it tells of the same
    // account.
    expect(credentials.map(({ accounts }) => accounts.length)).toEqual([1, 0]);
    // A single distinct time means that the login without accounts shows the update made through
    // the other one, instead of looking out of date.
    expect(new Set(credentials.map(({ displayLastUpdatedAt }) => displayLastUpdatedAt)).size).toBe(1);
  });

  test('goes on with a new login while the earlier one waits for its member, and has what it had missed', async () => {
    const home = await server.createHousehold();
    const { accounts } = await linkBank(home, ['checking']);
    await home.graphql(
      'mutation ($id: ID!) { updateCredential(input: { id: $id, updateRequired: true }) { errors { message } } }',
      { id: accounts?.[0]?.credential.id },
    );
    home.advanceClock(20 * DAY_MS);
    const again = await linkBank(home, ['checking']);
    // Unlike a second login beside a working one, which gets no accounts, this one takes the
    // account over at once, since the earlier login cannot update it until its member acts.
    expect(again.accounts).toMatchObject([{ id: accounts?.[0]?.id }]);
    const [linked] = await listAccounts(home);
    expect(linked?.transactionsCount).toBeGreaterThan(30);
    const { credentials } = await home.graphql<{ credentials: object[] }>('{ credentials { id } }');
    // The login that waited for its member is gone, replaced by the new one.
    expect(credentials).toHaveLength(1);
  });
});

describe('nothing is added', () => {
  // Alters a genuine answer, or the circumstances of the household, between the visit to the page
  // and the exchange.
  type Forge = (answer: PlaidAnswer, home: TestHousehold) => PlaidAnswer | Promise<PlaidAnswer>;
  test.each<[string, Forge]>([
    ['for a token that nobody gave', (answer) => ({ ...answer, publicToken: randomBytes(32).toString('hex') })],
    ['for another visit', (answer) => ({ ...answer, linkSessionId: '1' })],
    ['for another institution', (answer) => ({ ...answer, plaidInstitutionId: 'ins_1' })],
    ['for another household’s visit', async () => connectAtPlaid(await server.createHousehold(), ['checking'])],
    [
      'for a visit that was too long ago',
      (answer, home) => {
        home.advanceClock(HOUR_MS);
        return answer;
      },
    ],
  ])('%s', async (_, forge) => {
    const home = await server.createHousehold();
    // The visit itself is sound in each case, so only what the forge changes can cause the
    // refusal. For the foreign visit, the answer comes from a second household, but the first one
    // hands it in.
    const answer = await forge(await connectAtPlaid(home, ['checking']), home);
    // The refusal has to arrive as a message in the result, with no accounts beside it.
    expect(await exchange(home, answer)).toEqual({ accounts: null, errors: { message: expect.any(String) } });
    expect(await listAccounts(home)).toEqual([]);
  });

  test('by a repeated exchange, or by a page that was used', async () => {
    const home = await server.createHousehold();
    // The institution's id is taken out because a second page is opened with it below; the
    // exchanges put it back into the answer.
    const { plaidInstitutionId, ...answer } = await connectAtPlaid(home, ['checking']);
    await exchange(home, { ...answer, plaidInstitutionId });
    // The first exchange used up the answer, so handing in the very same one again brings an
    // error.
    expect((await exchange(home, { ...answer, plaidInstitutionId })).errors).not.toBeNull();

    const { url } = await openPlaid(home, { plaidInstitutionId });
    // An empty choice and a product that the page refuses both give 400, yet neither uses the page
    // up: the visit after them succeeds. Only that success makes a further visit fail.
    expect((await visitPage(home, url, [])).status).toBe(400);
    expect((await visitPage(home, url, ['mortgage'])).status).toBe(400);
    expect((await visitPage(home, url, ['savings'])).status).toBe(200);
    expect((await visitPage(home, url, ['savings'])).status).toBe(400);
    // The one account is the checking account from the exchange. The savings ticked on the second
    // page were never exchanged, and a visit alone adds nothing.
    expect(await listAccounts(home)).toHaveLength(1);
  });

  test('at an institution that takes no new connections', async () => {
    const home = await server.createHousehold();
    const { institution } = await home.graphql<{ institution: { plaidInstitutionId: string } }>(
      '{ institution(id: "quillbrook") { plaidInstitutionId } }',
    );
    // The refusal comes before any page is opened: there is no token, and the message names the
    // institution.
    expect(await openPlaid(home, institution)).toMatchObject({
      linkToken: null,
      error: 'Quillbrook Bank takes no new connections right now.',
    });
    // Nor through a page that was opened without an institution.
    const { url } = await openPlaid(home);
    expect((await visitPage(home, url, ['checking'], 'quillbrook')).status).toBe(400);
  });
});

describe('Finicity, whose credentials are asked for more than once', () => {
  // No institution is named, so the visit to the page decides which one it is.
  const open = async (home: TestHousehold) =>
    (
      await home.graphql<{ result: { url: string } }>(
        'mutation { result: createFinicityConnectUrl(finicityInstitutionId: null) { url } }',
      )
    ).result.url;
  // Hands in no token or answer: the server itself has to know which visits of the household were
  // completed.
  const create = async (home: TestHousehold) =>
    (
      await home.graphql<{ result: { credentials: { id: string; accounts: { name: string }[] }[] } }>(
        'mutation { result: createFinicityCredentials { credentials { id accounts { name } } errors { message } } }',
      )
    ).result.credentials;

  test('a visit is added once and told of twice; one that was left adds nothing', async () => {
    const home = await server.createHousehold();
    await open(home);
    // A page that was opened but not completed has nothing to add, and this is no error.
    expect(await create(home)).toEqual([]);

    await visitPage(home, await open(home), ['savings'], 'northquay');
    const credentials = await create(home);
    expect(credentials).toMatchObject([{ accounts: [{ name: 'Northquay Savings' }] }]);
    // Asking again returns the same connection with the same id, so a repeated request does no
    // harm.
    expect(await create(home)).toEqual(credentials);

    await open(home);
    // A newer visit that was left counts as empty. It neither brings back the connection of the
    // earlier visit nor adds a second one.
    expect(await create(home)).toEqual([]);
    expect(await listAccounts(home)).toHaveLength(1);
  });

  test('the household is asked first, and what it thought better of is never added', async () => {
    const home = await server.createHousehold();
    const listDuplicates = async () =>
      (
        await home.graphql<{ credentials: { accounts: object[] }[] }>(
          '{ credentials: duplicatesOfNewConnection(dataProvider: FINICITY) { accounts { name } } }',
        )
      ).credentials;
    await linkBank(home, ['savings'], 'northquay');
    // The savings came by way of Plaid, and no Finicity visit exists yet that could duplicate
    // them.
    expect(await listDuplicates()).toEqual([]);
    await visitPage(home, await open(home), ['savings'], 'northquay');
    expect(await listDuplicates()).toEqual([{ accounts: [{ name: 'Northquay Savings' }] }]);

    // One second sets the two visits apart, so that the second is plainly the later one.
    home.advanceClock(1000);
    await visitPage(home, await open(home), ['savings'], 'velmora');
    // The later visit takes the place of the one at Northquay, whose duplicate is therefore no
    // longer reported.
    expect(await listDuplicates()).toEqual([]);
    expect(await create(home)).toMatchObject([{ accounts: [{ name: 'Velmora Savings' }] }]);
    // Northquay's savings from the first link and Velmora's make two. The Northquay visit that was
    // never confirmed has added none.
    expect(await listAccounts(home)).toHaveLength(2);
  });

  test('a visit is added although another was opened before its end', async () => {
    const home = await server.createHousehold();
    const url = await open(home);
    // This second page stays unused. Opening it must not cancel the first, which the person may
    // still have in front of them.
    await open(home);
    await visitPage(home, url, ['savings'], 'northquay');
    expect(await create(home)).toMatchObject([{ accounts: [{ name: 'Northquay Savings' }] }]);
  });
});

describe('Coinbase', () => {
  // The secret half of the code exchange. The request carries only its SHA-256 hash, and the
  // verifier itself is shown when the code is redeemed.
  const verifier = randomBytes(32).toString('base64url');
  const redirectUri = 'quorvan://coinbase';
  const request = {
    client_id: COINBASE_STAND_IN_CLIENT_ID,
    redirect_uri: redirectUri,
    response_type: 'code',
    state: 'one & two',
    code_challenge: createHash('sha256').update(verifier).digest('base64url'),
    code_challenge_method: 'S256',
  };
  // Sends a request that would be granted, with single fields replaced, so a refusal can be traced
  // to the change.
  const authorize = (home: TestHousehold, changes: Partial<typeof request> = {}) =>
    home.rest<{ messages?: { url: string }[] }>('POST', '/stand-in-bank/coinbase/oauth2/auth', {
      ...request,
      ...changes,
    });
  const create = async (home: TestHousehold, input: object) =>
    (
      await home.graphql<{ result: { account: { name: string } | null } }>(
        `mutation ($input: CreateCoinbaseAccountInput!) {
          result: createCoinbaseAccount(input: $input) { account { name } errors { message } }
        }`,
        { input },
      )
    ).result.account;

  test('a code opens an account once, with the verifier, address and client that it was asked for with', async () => {
    const home = await server.createHousehold();
    const { body } = await authorize(home);
    const url = new URL(body.messages?.[0]?.url ?? '');
    // The state holds spaces and an ampersand. Unless it is encoded in the address, the ampersand
    // would end the parameter and only the first part would come back.
    expect(url.searchParams.get('state')).toBe('one & two');

    const input = {
      code: url.searchParams.get('code'),
      codeVerifier: verifier,
      redirectUri,
      clientId: COINBASE_STAND_IN_CLIENT_ID,
    };
    // One field is wrong at a time, so each has to be checked by itself. The correct attempt after
    // them also shows that failed ones do not use the code up.
    for (const wrong of [{ codeVerifier: 'x' }, { redirectUri: 'quorvan://x' }, { clientId: 'x' }, { code: 'x' }]) {
      expect(await create(home, { ...input, ...wrong })).toBeNull();
    }
    expect(await create(home, input)).toEqual({ name: 'Coinbase Wallet' });
    // The same input that has just opened the wallet now gets nothing, as its code is spent.
    expect(await create(home, input)).toBeNull();
  });

  // The second address begins with the accepted one, so comparing only the beginning would let it
  // pass. The last two cases take away the protection that the verifier gives.
  test.each([
    { redirect_uri: 'https://elsewhere.example/oauth' },
    { redirect_uri: 'quorvan://coinbase.elsewhere.example' },
    { client_id: 'x' },
    { code_challenge: '' },
    { code_challenge_method: 'plain' },
  ])('no code is given for %j', async (changes) => {
    const { status, body } = await authorize(await server.createHousehold(), changes);
    // Besides the status, the body must hold no messages, as that is where a granted request finds
    // the address with its code.
    expect({ status, messages: body.messages }).toEqual({ status: 400, messages: undefined });
  });
});

test('only a repair mends a connection, and brings it up to date', async () => {
  const home = await server.createHousehold();
  const open = async (field: string, args: string) =>
    (await home.graphql<{ result: { url: string } }>(`mutation { result: ${field}(${args}) { url } }`)).result.url;
  const readCredential = async () =>
    (
      await home.graphql<{ credentials: { id: string; updateRequired: boolean; displayLastUpdatedAt: string }[] }>(
        '{ credentials { id updateRequired displayLastUpdatedAt } }',
      )
    ).credentials[0];
  const sync = async (id: string | undefined) =>
    (
      await home.graphql<{ result: { success: boolean } }>(
        `mutation ($id: ID) {
          result: syncCredentialAfterReconnect(input: { id: $id }) { success errors { message } }
        }`,
        { id },
      )
    ).result.success;

  // The institution that loses its connections.
  await visitPage(home, await open('createMxConnectUrl', 'mxInstitutionId: "mx_axlewood"'), ['carLoan'], 'axlewood');
  await home.graphql('mutation { createMxCredentials { credentials { id } } }');
  // Refreshing twice shows that a later refresh does not clear the mark by itself.
  for (let refresh = 0; refresh < 2; refresh++) {
    home.advanceClock(2 * HOUR_MS);
    await home.graphql('mutation { forceRefreshAllAccounts { success } }');
    home.advanceClock(20_000);
    expect(await readCredential()).toMatchObject({ updateRequired: true });
  }
  const broken = await readCredential();
  // Asking for a sync without any repair must not mend the connection, whatever the app claims.
  expect(await sync(broken?.id)).toBe(false);

  const url = await open('createMxConnectFixUrl', `credentialId: "${broken?.id}"`);
  // Opening the repair page is not enough either; the visit has to be completed.
  expect(await sync(broken?.id)).toBe(false);
  // A repair ticks no accounts, so an empty choice is accepted here, whereas a page for a new
  // connection answers it with 400.
  await visitPage(home, url, []);
  expect(await sync(broken?.id)).toBe(true);
  const repaired = await readCredential();
  expect(repaired?.updateRequired).toBe(false);
  expect(Date.parse(repaired?.displayLastUpdatedAt ?? '')).toBeGreaterThan(
    Date.parse(broken?.displayLastUpdatedAt ?? ''),
  );
  // A repair counts for one sync. Asking again without another visit fails, although the
  // connection is in order by now.
  expect(await sync(broken?.id)).toBe(false);
  expect(await listAccounts(home)).toHaveLength(1);

  await home.scope.db.updateTable('account').set({ deletedAt: home.scope.now().toISOString() }).execute();
  // With all of its accounts deleted, the connection still shows when it was last brought up to
  // date, because deleted accounts count for that time as well.
  expect((await readCredential())?.displayLastUpdatedAt).toBe(repaired?.displayLastUpdatedAt);
});

test('the page says what it is, and speaks to the app alone', async () => {
  const home = await server.createHousehold();
  const { url } = await openPlaid(home);
  // The address names a foreign site as the app, which must turn up neither in the page nor in its
  // security policy.
  const page = await fetch(`${server.url()}${url}&institution=tidewell&app=https://elsewhere.example`);
  const text = await page.text();
  expect(text).toContain('This page stands in for Plaid.');
  expect(text).toContain('Connect Tidewell Bank');
  expect(text).not.toMatch(/type="password"|elsewhere/);
  expect(page.headers.get('content-security-policy')).not.toContain('elsewhere');
  // Any plain object in JavaScript inherits a property called constructor, so looking up a page by
  // name without care would find something. It has to be refused like an unknown name.
  for (const name of ['nobody', 'constructor']) {
    expect((await fetch(`${server.url()}/stand-in-bank/${name}?token=1`)).status).toBe(400);
  }
});

test('no token reaches the disk or the log', async () => {
  // The spies still pass calls on to the console, so they record what is logged without silencing
  // it.
  const spies = (['log', 'error', 'warn', 'info'] as const).map((name) => jest.spyOn(console, name));
  const home = await server.createHousehold();
  // Makes a new key at each call, so that no request is taken for the repetition of another.
  const withKey = () => home.as({ idempotencyKey: randomBytes(8).toString('hex') });
  const { url, linkToken } = await openPlaid(withKey());
  // Fetches the page as a browser would, with the token in the address, where a log of requests
  // could pick it up.
  await fetch(server.url() + url);
  const { result } = await withKey().graphql<{ result: { url: string } }>(
    'mutation { result: createFinicityConnectUrl { url } }',
  );
  const answer = await connectAtPlaid(home, ['checking']);
  await exchange(withKey(), answer);

  // Collected after all the requests, so that whatever any of them wrote to the disk or the
  // console is included.
  const written = server.readDisk() + JSON.stringify(spies.flatMap((spy) => spy.mock.calls));
  for (const secret of [linkToken, new URL(result.url).searchParams.get('token'), answer.publicToken]) {
    // Makes sure that there is a token to look for: a missing one would otherwise let the next
    // check prove nothing.
    expect(secret).toMatch(/[\da-f]{64}$/);
    // Only the 64 hexadecimal digits at the end are searched for, so a token written down without
    // the part before them would be found too.
    expect(written).not.toContain(secret?.slice(-64));
  }
  spies.forEach((spy) => spy.mockRestore());
});

test('an iPhone learns which app opens links to this server, once one is set', async () => {
  const home = await server.createHousehold();
  const read = () => home.rest('GET', '/.well-known/apple-app-site-association');
  // This has to be asked before the setting is made, since the server is shared and keeps it.
  expect((await read()).status).toBe(404);
  const appleAppId = 'ABCDE12345.com.quorvan.app';
  // The value goes through readSettings, so the test covers the way from the environment variable
  // to the answer, and not just a field set by hand.
  server.services().settings.appleAppId = readSettings({ QUORVAN_APPLE_APP_ID: appleAppId }, '/').appleAppId;
  expect((await read()).body).toEqual({
    applinks: { details: [{ appIDs: [appleAppId], components: [{ '/': '/links/*' }] }] },
  });
});
