import { readPlan } from '../../debtPaydown/plan.ts';
import { defineTool, listOf } from './defineTool.ts';

export const readDebtPlan = defineTool({
  name: 'readDebtPlan',
  description:
    'When each debt is paid off if its payments go on as planned; null where that is unknown or too far away.',
  parameters: { accounts: listOf('Ids of the debts’ accounts; absent for all') },
  describe: () => ({ title: 'Following your debts' }),
  async run(scope, { accounts }) {
    const { debtAccountProjections, debtFreeDate } = await readPlan(scope, null);
    const data = {
      debtFreeDate,
      debts: debtAccountProjections
        .filter(({ account }) => !accounts || accounts.includes(account.id))
        .map(({ account, ...figures }) => ({ id: account.id, name: account.name, paidOffOn: figures.debtFreeDate })),
    };
    return { data, blocks: [] };
  },
});
