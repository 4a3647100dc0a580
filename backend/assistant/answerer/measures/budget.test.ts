import { openChat } from '../../../testing/assistant.ts';
import { createBudgetingHome } from '../../../testing/budgeting.ts';
import { setUpTestServer } from '../../../testing/testServer.ts';

const server = setUpTestServer();

test('what came from earlier months is what the budget carried, and "left to budget" is the figure of its page', async () => {
  const home = await createBudgetingHome(server);
  await home.scope.db.deleteFrom('savingsGoalPlan').execute();
  await home.plan('paychecks', '2026-02-01', 3000, true);
  await home.plan('groceries', '2026-02-01', 600, true);
  await home.update('groceries', { rolloverEnabled: true, rolloverStartMonth: '2026-02-01' });
  const id = await home.add('Market', -100, 'groceries', { date: '2026-02-10' });
  await home.scope.db.updateTable('transaction').set({ wasUnknown: true }).where('id', '=', id).execute();
  const chat = await openChat(server, home);
  const ask = async (question: string) => (await chat.ask(question))?.content;
  expect(await ask('How much was left for groceries in February?')).toMatch(
    /\*\*\$600\.00\*\* left.* planned \(17%\)\. The budget leaves out \$100\.00 that became known later\.$/m,
  );
  expect(await ask('How much is left for groceries in March?')).toMatch(/with \+\$600\.00 from earlier months\.$/m);
  expect(await ask('What is my left to budget?')).toContain('**$2,400.00** is left to budget in March 2026');
});
