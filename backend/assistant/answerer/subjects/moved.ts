import { useTool } from '../../tools/defineTool.ts';
import { listBalances } from '../../tools/accounts.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import { describeNames } from '../findNames.ts';
import { describePeriod, lastDays, RECENT_DAYS } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, countOf, formatDay } from '../sentences.ts';
import type { Subject } from '../subject.ts';
import { toSpan, withOnePeriod } from './money/sums.ts';

/** "Did we move money to savings?", "How much did we put into the brokerage?" */
export const moved: Subject = {
  about: [
    ['moved', 'name'],
    ['contribute', 'name'],
  ],
  also: ['howMuch', 'howMany', 'times', 'whenWas', 'latest', 'period', 'secondPeriod'],
  told: ['howMany', 'times'],
  nameKinds: ['account', 'accountType'],
  async answer(asked) {
    const reading = withOnePeriod(asked);
    if (!reading) return undefined;
    const { has, names, periods, today, runTool } = reading;
    const period = periods[0] ?? (has('whenWas', 'latest') ? { endDate: today } : lastDays(today, RECENT_DAYS));
    const { accounts, types } = names.filters;
    const balances = await useTool(runTool, listBalances, { accounts, types });
    const ids = balances.data.accounts.map(({ id }) => id);
    if (ids.length === 0) return undefined;
    const find = (span: { startDate?: string; endDate?: string; limit?: number }) =>
      useTool(runTool, findTransactions, { ...span, accounts: ids, kind: 'transfersIn' });
    const to = describeNames(names.matches, { account: 'to', accountType: 'to' });
    const isOne = has('whenWas', 'latest');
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
    return compose(
      'Transfers',
      [!isOne && `You moved ${bold(sum)}${to} ${when}, in ${countOf(count, 'transfer')}.`, tellLatest],
      found.blocks,
    );
  },
};

/** "How much went to savings?" What goes to a loan is paid, and counts as spending. */
export const wentTo: Subject = {
  ...moved,
  about: [['name', 'howMuch']],
  also: ['balance', 'period', 'secondPeriod'],
  told: ['balance'],
  async answer(reading) {
    const { accounts, types } = reading.names.filters;
    const { data } = await useTool(reading.runTool, listBalances, { accounts, types });
    return reading.isOfFlow && data.accounts.every(({ isOwed }) => !isOwed) ? moved.answer(reading) : undefined;
  },
};
