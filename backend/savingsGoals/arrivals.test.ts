/*
 * Follows one transaction through an arrival that is begun, filled, ended and taken back, and
 * reads the goal's balance after each step that could move it. The goal is reached only through a
 * stored rule, so the test covers both the matching and the delayed link.
 */
import { findOrAddMerchant } from '../merchants/merchants.ts';
import { createGoalsHome } from '../testing/goals.ts';
import { setUpTestServer } from '../testing/testServer.ts';
import { addToArrival, beginArrival, endArrival, readArrival, takeBackArrival } from '../transactions/arrivals.ts';

const server = setUpTestServer();

test('what a rule gives to a goal counts as soon as it is seen, and no longer', async () => {
  const home = await createGoalsHome(server);
  const { scope } = home;
  const goalId = await home.addGoal();
  const definition = {
    merchantNameCriteria: [{ operator: 'equals', value: 'acme' }],
    linkSavingsGoalAction: goalId,
  };
  // The definition is inserted as JSON text, the form in which the column takes it.
  const rule = { id: 'rule', position: 0, definition: JSON.stringify(definition) };
  await scope.db.insertInto('rule').values(rule).execute();
  const read = async () => (await home.read()).goal(goalId)?.currentBalance;

  await beginArrival(scope, 'file');
  const row = { accountId: home.potId, date: '2026-03-02', cents: 40_00, statement: 'ACME', isManual: false };
  const merchantId = await findOrAddMerchant(scope, 'Acme', 'merchant');
  await addToArrival(scope, [{ ...row, id: 'one', merchantId, categoryId: home.categoryId('paychecks') }], 'file');
  // The arrival hasn't ended, so the rule's link may not move money yet.
  expect(await read()).toBe(0);
  await endArrival(scope, 'file', await readArrival(scope, 'file'));
  // The row's 4000 cents are read back as 40.
  expect(await read()).toBe(40);
  await takeBackArrival(scope, 'file');
  expect(await read()).toBe(0);
});
