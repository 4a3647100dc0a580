import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { joinNames } from '../findNames.ts';
import { describePeriod, lastMonths } from '../periods.ts';
import { bold, compose } from '../sentences.ts';
import type { Subject } from '../subject.ts';
import { toSpan, withOnePeriod } from './money/sums.ts';

/** "How is the business doing?", with the figures of the dashboard's card. */
export const businesses: Subject = {
  about: [['businessResult']],
  also: ['howMuch', 'doing', 'period', 'secondPeriod'],
  told: ['doing'],
  async answer(asked) {
    const reading = withOnePeriod(asked);
    if (!reading) return undefined;
    const { names, periods, today, runTool } = reading;
    const period = periods[0] ?? lastMonths(today, 1);
    const { data } = await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(period), by: 'business' });
    // What belongs to no business has no id.
    const rows = data.rows.filter(({ id }) => id).toSorted((a, b) => b.saved - a.saved);
    const when = describePeriod(period, today);
    const [first, ...others] = rows;
    if (!first) return compose('Businesses', [`I found no income or spending of a business ${when}.`]);
    const results = rows.map(({ name, saved }) => `${bold(saved)} for ${toMarkdown(name)}`);
    return compose('Businesses', [
      `Net income ${when} was ${joinNames(results)}.`,
      others.length === 0 && `${formatDollars(first.income)} came in and ${formatDollars(first.spending)} went out.`,
    ]);
  },
};

/** "How much do my businesses cost me?", "Which business earns more?" */
export const moneyOfBusinesses: Subject = {
  about: [
    ['ofBusinesses', 'spending'],
    ['ofBusinesses', 'income'],
  ],
  also: ['howMuch', 'more', 'largest', 'period', 'secondPeriod'],
  told: ['more', 'largest'],
  async answer(asked) {
    const reading = withOnePeriod(asked);
    if (!reading || (reading.has('spending') && reading.has('income'))) return undefined;
    const { has, periods, today, runTool } = reading;
    const period = periods[0] ?? lastMonths(today, 1);
    const filters = { ...toSpan(period), kind: has('income') ? 'income' : 'spending', by: 'business' } as const;
    const { rows } = (await useTool(runTool, sumMoney, filters)).data;
    // What belongs to no business has no id.
    const businesses = rows.flatMap(({ id }) => id || []);
    const when = describePeriod(period, today);
    if (businesses.length === 0) return compose('Businesses', [`I found no ${filters.kind} of a business ${when}.`]);
    const { data, blocks } = await useTool(runTool, sumMoney, { ...filters, businesses });
    const parts = data.rows.map((row) => `${formatDollars(row[filters.kind])} for ${toMarkdown(row.name)}`);
    const verb = has('income') ? 'earned' : 'spent';
    return compose(
      'Businesses',
      [`Your businesses ${verb} ${bold(data.total[filters.kind])} ${when}: ${joinNames(parts)}.`],
      blocks,
    );
  },
};

/** "How is Morgan Design Studio doing?" */
export const bareBusiness: Subject = {
  ...businesses,
  about: [
    ['name', 'doing'],
    ['name', 'businessResult'],
  ],
  also: ['period'],
  nameKinds: ['business'],
};
