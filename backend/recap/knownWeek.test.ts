import { createManualAccount } from '../accounts/editing.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import { HOUR_MS, shiftDay } from '../frame/dates.ts';
import type { Recap } from '../generated/resolvers.ts';
import { importHistory } from '../testing/importFile.ts';
import { CHECKING, createBank, setUpPlaid } from '../testing/plaidHome.ts';
import { tell } from '../testing/scriptedPlaid.ts';
import type { TestHousehold } from '../testing/testServer.ts';
import { createTransaction } from '../transactions/edits.ts';

const WEEK = { startDate: '2026-12-20', endDate: '2026-12-26' };
const MONDAY = '2026-12-28T12:00:00Z';
const DISCONNECT = `mutation ($id: ID!) {
  disableCredentialAndDeleteFromDataProvider(input: { credentialId: $id }) { errors { message } }
}`;

const { server, link, sync } = setUpPlaid();

function listDays(from: string, to: string, everyDays = 3) {
  const days = [];
  for (let day = from; day <= to; day = shiftDay(day, { days: everyDays })) days.push(day);
  return days;
}

/** Brings a file of the travel card, with a purchase on each of the days. */
async function bringFile(home: TestHousehold, days: string[]) {
  const name = 'Travel Card';
  const { db } = home.scope;
  const known = await db.selectFrom('account').select('id').where('name', '=', name).executeTakeFirst();
  const made = { '': { name, type: 'credit', subtype: 'credit_card' } };
  const text = ['Date,Description,Amount', ...days.map((day) => `${day},CORNER MARKET,-20`)].join('\n');
  await importHistory(
    server,
    home,
    text,
    known ? { accountId: known.id } : { accountNameMapping: JSON.stringify(made) },
  );
}

/** Links a bank with a checking account and a card, the first of which was used on these days. */
async function linkBank(home: TestHousehold, days: string[]) {
  const item = createBank();
  for (const date of days) tell(item, { account_id: CHECKING, amount: 30, date, name: 'Blue Door Cafe' });
  return { item, ...(await link(home, item)) };
}

async function bringWallet(home: TestHousehold, days: string[]) {
  const wallet = { name: 'Wallet', type: 'depository', subtype: 'savings', displayBalance: 50 };
  const { id: accountId } = await createManualAccount(home.scope, wallet);
  const categoryId = (await readSystemCategoryIds(home.scope))('groceries');
  for (const date of days)
    await createTransaction(home.scope, { accountId, date, amount: -5, merchantName: 'Kiosk', categoryId });
}

/** What the app asks: whether there is a recap, and what its overview says below its figures. */
async function hear(home: TestHousehold) {
  const { hasRecap } = await home.graphql<{ hasRecap: boolean }>('Mobile_HasWeeklyRecap', WEEK);
  const { data, errors } = await home.send<{ recap: Recap | null }>('Common_GetWeeklyRecap', WEEK);
  expect(errors?.[0]?.message).toBe(hasRecap ? undefined : 'Nothing is known of this week.');
  const cards = data?.recap?.cards ?? [];
  return hasRecap ? (/\*(.*)\*/.exec(cards[0]?.richBlocks?.join() ?? '')?.[1] ?? 'all') : 'nothing';
}

const EACH_WEEK = listDays('2026-09-01', '2026-11-30');
const LINKED = listDays('2026-10-01', '2026-12-27');
const QUIET = listDays('2026-10-01', '2026-12-15');
const ON_TRIPS = ['2026-06-08', ...listDays('2026-09-03', '2026-09-12', 1), '2026-11-30'];
const MISSING = 'Nothing is known yet of Travel Card since November 30.';

test.each<[string, { linked?: string[]; file?: string[]; wallet?: string[] }, string]>([
  ['is quiet at a linked bank', { linked: QUIET }, 'all'],
  ['has no file yet', { file: EACH_WEEK }, 'nothing'],
  ['has its file', { file: listDays('2026-09-01', '2026-12-24') }, 'all'],
  ['has no file yet, and nothing from the wallet', { file: EACH_WEEK, wallet: ['2026-12-10'] }, 'nothing'],
  ['has no file yet, but purchases from the wallet', { file: EACH_WEEK, wallet: ['2026-12-25'] }, MISSING],
  ['lacks one of two accounts', { linked: LINKED, file: EACH_WEEK }, MISSING],
  ['lacks one of two accounts, and is quiet in the other', { linked: QUIET, file: EACH_WEEK }, 'nothing'],
  ['lacks one for more than a month', { linked: LINKED, file: listDays('2026-09-01', '2026-11-25') }, 'all'],
  ['lacks a card for travels', { linked: LINKED, file: ON_TRIPS }, 'all'],
])('a week that %s', async (_, { linked, file, wallet }, expected) => {
  const home = await server.createHousehold({ now: MONDAY });
  if (linked) await linkBank(home, linked);
  if (file) await bringFile(home, file);
  if (wallet) await bringWallet(home, wallet);
  expect(await hear(home)).toBe(expected);
});

test.each([
  ['a login that has run out', false, 'Nothing is known yet of Everyday Checking since December 10.'],
  ['a bank that somebody has disconnected', true, 'all'],
])('what is said of %s (ended by a member: %s)', async (_, isDisconnected, note) => {
  const home = await server.createHousehold({ now: '2026-12-10T12:00:00Z' });
  const { item, credentialId } = await linkBank(home, listDays('2026-09-11', '2026-12-09'));
  if (isDisconnected) await home.graphql(DISCONNECT, { id: credentialId });
  else {
    item.error = 'ITEM_LOGIN_REQUIRED';
    await sync(home);
  }
  home.setClock(MONDAY);
  expect(await hear(home)).toBe('nothing');
  await bringFile(home, listDays('2026-09-01', '2026-12-26'));
  expect(await hear(home)).toBe(note);
});

test.each([
  // The last purchase in the first file, and the only ones in the next
  [
    'beyond its last purchase, if no later one ever had days from before',
    '2026-12-10',
    ['2026-12-14', '2026-12-22'],
    'all',
  ],
  ['until its last purchase, as a statement', '2026-12-10', ['2026-12-13', '2026-12-22'], 'nothing'],
  ['no more as a statement after which the card rests', '2026-12-05', ['2026-12-14', '2026-12-19'], 'nothing'],
])('a card’s file tells %s', async (_, last, next, expected) => {
  const home = await server.createHousehold({ now: '2026-12-14T12:00:00Z' });
  await bringFile(home, [...listDays('2026-09-01', '2026-12-04', 5), last]);
  home.setClock(MONDAY);
  await bringFile(home, next);
  expect(await hear(home)).toBe(expected);
});

test('a week is told of once the next file brings it', async () => {
  const home = await server.createHousehold({ now: MONDAY });
  const countTold = async () => {
    home.advanceClock(HOUR_MS);
    await server.runJobs();
    const told = home.scope.db.selectFrom('notification').select('key').where('type', '=', 'WeeklySummary');
    return (await told.execute()).length;
  };
  await bringFile(home, EACH_WEEK);
  expect([await countTold(), await countTold()]).toEqual([0, 0]);
  await bringFile(home, listDays('2026-12-03', '2026-12-26'));
  expect([await countTold(), await countTold()]).toEqual([1, 1]);
});
