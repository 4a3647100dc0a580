import { DAY_MS, MINUTE_MS, shiftDay } from '../frame/dates.ts';
import { joinHousehold } from '../testing/joinHousehold.ts';
import { CARD, CHECKING, createBank, readRows, setUpPlaid } from '../testing/plaidHome.ts';
import { renew, tell, toAccount } from '../testing/scriptedPlaid.ts';

const { server, startedPlaid, link, sync } = setUpPlaid();

const LEAVE = 'mutation ($userId: ID!) { deleteUserFromHousehold(input: { userId: $userId }) { deleted } }';
const OWN = 'acc-robin-9999';

const daysAgo = (days: number) => shiftDay(new Date().toISOString().slice(0, 10), { days: -days });

test('a member takes along what only they have logged in to, and joint accounts go on with the others’ login', async () => {
  const home = await server.createHousehold();
  const robin = await joinHousehold(server, home, 'robin@example.com');
  await joinHousehold(server, home, 'kim@example.com');
  const hers = createBank();
  hers.accounts.push(toAccount(OWN, 'Robin’s Checking', ['depository', 'checking'], 700));
  for (const [index, account_id] of [CHECKING, CARD, OWN].entries()) {
    for (const days of [40, 25, 10])
      tell(hers, { account_id, amount: days + index, date: daysAgo(days), name: 'Mill' });
  }
  await link({ ...home, ...robin }, hers);
  const his = renew(hers);
  his.accounts = his.accounts.filter(({ name }) => name !== 'Robin’s Checking');
  await link(home, his);

  // Plaid is down for a while.
  startedPlaid().fail('/item/remove', { status: 500, code: 'INTERNAL_SERVER_ERROR' });
  await robin.graphql(LEAVE, { userId: robin.id });
  await server.runJobs();
  expect([hers.isRemoved, his.isRemoved]).toEqual([false, false]);
  await sync(home, 2 * MINUTE_MS);
  expect([hers.isRemoved, his.isRemoved]).toEqual([true, false]);
  expect(server.lastMail('kim@example.com')?.text).toMatch(/are no longer updated, .*:\nRobin’s Checking$/);

  tell(hers, { account_id: OWN, amount: -2500, date: daysAgo(0), name: 'New wage' });
  tell(his, { account_id: his.accounts[0]!.account_id, amount: 12, date: daysAgo(0), name: 'Florist' });
  await sync(home, DAY_MS);
  expect((await readRows(home)).slice(9)).toMatchObject([{ name: 'Florist' }]);
  const { accounts } = await home.graphql('{ accounts { displayName syncDisabled } }');
  expect(accounts).toEqual([
    { displayName: 'Everyday Checking', syncDisabled: false },
    { displayName: 'Maple Card', syncDisabled: false },
    { displayName: 'Robin’s Checking', syncDisabled: true },
  ]);
});
