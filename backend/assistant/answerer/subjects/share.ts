import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { describeNames } from '../findNames.ts';
import { describePeriod, lastDays, lastMonths, RECENT_DAYS, type Period } from '../periods.ts';
import { bold, compose } from '../sentences.ts';
import type { Subject } from '../subject.ts';
import { INCOME_LEADS, MONEY_NAMES, toSpan, withOnePeriod } from './money/sums.ts';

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
    const members = names.matches.filter(({ kind }) => kind === 'member');
    // "Sam's share of the groceries" is no share of all spending.
    if (members.length > 0 && members.length < names.matches.length) return undefined;
    const sumUp = async (span: Period) =>
      (await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(span) })).data.total;
    const recent = lastDays(today, RECENT_DAYS);
    // Taxes, say, aren't paid each month.
    const isRecent = !periods[0] && (await sumUp(recent)).count > 0;
    const period = periods[0] ?? (isRecent ? recent : lastMonths(today, 12));
    const part = await sumUp(period);
    const { income, spending } = (await useTool(runTool, sumMoney, toSpan(period))).data.total;
    const isOfIncome = has('income', 'shareOfIncome');
    // "How much of my income is from the business?" Both its sides are told, since it may spend more than it earns.
    const isOfBusiness = isOfIncome && part.income > 0 && names.matches.every(({ kind }) => kind === 'business');
    const isEarned = isOfBusiness || (isOfIncome && part.income > Math.max(part.spending, 0));
    const [whole, what] = isOfIncome ? [income, 'income'] : [spending, 'spending'];
    const when = describePeriod(period, today);
    if (whole <= 0) return compose(names.title, [`I found no ${what} ${when}.`]);
    const sum = isEarned ? part.income : part.spending;
    const how = isEarned
      ? `came${describeNames(names.matches, { ...INCOME_LEADS, business: 'from' })}`
      : `was spent${names.phrase}`;
    return compose(names.title, [
      `**${((100 * sum) / whole).toFixed(1)}%** of your ${what} ${when} ${how}: ${bold(sum)} of ${formatDollars(whole)}.`,
      isOfBusiness && part.spending > 0 && `${formatDollars(part.spending)} was spent${names.phrase}.`,
    ]);
  },
};
