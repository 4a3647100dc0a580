import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { describePeriod, lastDays, RECENT_DAYS } from '../periods.ts';
import { bold, compose } from '../sentences.ts';
import type { Subject } from '../subject.ts';
import { MONEY_NAMES, toSpan, withOnePeriod } from './money/sums.ts';

/** "What share of my income goes to housing?" */
export const share: Subject = {
  about: [
    ['share', 'name'],
    ['shareOfIncome', 'name'],
  ],
  also: ['spending', 'income', 'period', 'secondPeriod'],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const reading = withOnePeriod(asked);
    if (!reading) return undefined;
    const { has, names, periods, today, runTool } = reading;
    const period = periods[0] ?? lastDays(today, RECENT_DAYS);
    const part = (await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period) })).data.total.spending;
    const { income, spending } = (await useTool(runTool, sumMoney, toSpan(period))).data.total;
    const [whole, what] = has('income', 'shareOfIncome') ? [income, 'income'] : [spending, 'spending'];
    const when = describePeriod(period, today);
    if (whole <= 0) return compose(names.title, [`I found no ${what} ${when}.`]);
    return compose(names.title, [
      `**${((100 * part) / whole).toFixed(1)}%** of your ${what} ${when} was spent${names.phrase}: ${bold(part)} of ${formatDollars(whole)}.`,
    ]);
  },
};
