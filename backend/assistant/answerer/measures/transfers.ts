import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import { describeNames } from '../findNames.ts';
import { describePeriod } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, formatDay } from '../sentences.ts';
import type { Measure } from './measure.ts';
import { choosePeriod, toSpan } from './money/side.ts';

const isInto = (lead: string) => ['to', 'into', 'toward', 'towards', 'in'].includes(lead);

/** "Did we move money to savings?", "How much went into the brokerage?" */
export const transfers: Measure = {
  noun: 'transfers',
  examples: ['How much did I move to savings this year?'],
  marks: ['about transfers', 'about payments'],
  names: ['account', 'accountType'],
  own: ['account', 'accountType'],
  answers: [
    'about saving',
    'about balances',
    'tell sum',
    'tell count',
    'tell when',
    'order latest',
    'by payment',
    'period',
    'limits',
  ],
  async tell(ask) {
    const { about, matches, leads, tell, order, periods, filters, today, runTool } = ask;
    // Only what reached an account is looked for.
    if (matches.length === 0 || leads.includes('from') || !(about.includes('transfers') || leads.some(isInto)))
      return undefined;
    const { types, ...others } = filters;
    const { accounts } = (await useTool(runTool, listBalances, { accounts: filters.accounts, types })).data;
    // What goes to a loan is paid, and counts as spending.
    if (accounts.length === 0 || accounts.some(({ isOwed }) => isOwed)) return undefined;
    const isOne = tell === 'when' || order === 'latest';
    const period = isOne && periods.length === 0 ? { endDate: today } : choosePeriod(ask);
    const find = (span: { startDate?: string; endDate?: string; limit?: number }) =>
      useTool(runTool, findTransactions, {
        ...others,
        ...span,
        accounts: accounts.map(({ id }) => id),
        kind: 'transfersIn',
      });
    const to = `${describeNames(matches, { account: 'to', accountType: 'to' })}${ask.without}`;
    const found = await find({ ...toSpan(period), limit: isOne ? 1 : undefined });
    const when = describePeriod(period, today);
    if (found.data.count === 0) {
      const [last] = (await find({ endDate: period.endDate, limit: 1 })).data.transactions;
      return composeNothing(runTool, 'Transfers', [
        `I found no transfers${to} ${when}.`,
        last && `The latest was one of ${bold(last.amount)} on ${formatDay(last.date)}.`,
      ]);
    }
    const { count, sum, transactions } = found.data;
    const [latest] = transactions;
    const tellLatest =
      latest && `The latest${isOne ? `${to} was ${bold(latest.amount)}` : ' was'} on ${formatDay(latest.date)}.`;
    const answer = compose(
      'Transfers',
      [!isOne && `You moved ${bold(sum)}${to} ${when}, in ${countOf(count, 'transfer')}.`, tellLatest],
      found.blocks,
    );
    return isOne ? answer : { ...answer, amount: sum };
  },
};
