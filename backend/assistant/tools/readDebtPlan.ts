import { readPlan } from '../../debtPaydown/plan.ts';
import { fromCents } from '../../frame/money.ts';
import { amount, defineTool, listOf } from './defineTool.ts';

export const readDebtPlan = defineTool({
  name: 'readDebtPlan',
  description:
    'When each debt is paid off if its payments go on as planned, or with more each month, and the interest until then; ' +
    'null where that is unknown or too far away.',
  parameters: {
    accounts: listOf('Ids of the debts’ accounts; absent for all'),
    extra: amount('Dollars paid each month besides what is planned, toward the highest interest rate first'),
    once: amount('Dollars paid in this month alone, in the same order'),
  },
  describe: () => ({ title: 'Following your debts' }),
  async run(scope, { accounts, extra, once }) {
    const more = { additionalMonthlyPayment: extra, additionalOneTimePayment: once };
    const input = (extra ?? once) ? { debtPaydownMethod: 'avalanche' as const, ...more } : null;
    const plan = await readPlan(scope, input, accounts);
    const data = {
      debtFreeDate: plan.adjustedDebtFreeDate,
      interest: plan.adjustedProjectedInterest,
      debts: plan.debtAccountProjections.map(({ account, debtFreeDate }) => ({
        name: account.name,
        paidOffOn: debtFreeDate,
        /** Each month, as planned */
        payment: fromCents(account.plannedPaymentCents ?? account.minimumPaymentCents ?? 0),
      })),
    };
    return { data, blocks: [] };
  },
});
