import { listDebtAccounts, readPlan } from '../../debtPaydown/plan.ts';
import { amount, defineTool, listOf } from './defineTool.ts';

export const readDebtPlan = defineTool({
  name: 'readDebtPlan',
  description:
    'When each debt is paid off if its payments go on as planned, or with more each month, and the interest until then; ' +
    'null where that is unknown or too far away. Debts whose terms are missing add no interest to the sum.',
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
    const others = (await listDebtAccounts(scope)).filter(
      ({ id, excludeFromDebtPaydown }) => excludeFromDebtPaydown && (accounts?.includes(id) ?? true),
    );
    const data = {
      debtFreeDate: plan.adjustedDebtFreeDate,
      interest: plan.adjustedProjectedInterest,
      debts: plan.debtAccountProjections.map(({ account, principal, debtFreeDate, payment, isPaidInFull }) => ({
        id: account.id,
        name: account.name,
        owed: principal,
        paidOffOn: debtFreeDate,
        /** Each month, as planned; 0 where nobody has entered it. */
        payment,
        /** A card of which nothing is left over from one month to the next */
        isPaidInFull,
        isRateKnown: isPaidInFull || (account.type === 'credit' ? account.apr : account.interestRate) !== null,
      })),
      /** Debts that the household leaves out of its plan */
      leftOut: others.map(({ name }) => ({ name })),
    };
    return { data, blocks: [] };
  },
});
