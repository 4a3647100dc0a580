import { useTool } from '../../../tools/defineTool.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod, lastMonths } from '../../periods.ts';
import { bold, compose } from '../../sentences.ts';
import type { Subject } from '../../subject.ts';
import { MONEY_NAMES, tellOfNothing, toSide, toSpan, withOnePeriod } from './sums.ts';

const DAYS = { weekends: 2, weekdays: 5 };

/** "Do we spend more on weekends than on weekdays?" There are more of these, so a day of each is compared. */
export const weekends: Subject = {
  about: [['weekends', 'weekdays']],
  also: ['spending', 'more', 'less', 'compare', 'difference', 'period', 'secondPeriod'],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const reading = withOnePeriod(asked);
    if (!reading) return undefined;
    const { names, periods, today, runTool } = reading;
    const period = periods[0] ?? lastMonths(today, 12);
    const { phrase } = toSide(reading);
    const sumOf = async (days: keyof typeof DAYS) => {
      const filters = { ...names.filters, ...toSpan(period), kind: 'spending' as const, days };
      return (await useTool(runTool, sumMoney, filters)).data.total.spending;
    };
    const sums = { weekends: await sumOf('weekends'), weekdays: await sumOf('weekdays') };
    if (sums.weekends === 0 && sums.weekdays === 0) return tellOfNothing(reading, period);
    const isMore = sums.weekends / DAYS.weekends > sums.weekdays / DAYS.weekdays;
    return compose('Spending on weekends', [
      `You spent ${bold(sums.weekends)}${phrase} on weekends and ${bold(sums.weekdays)} on weekdays ${describePeriod(period, today)}.`,
      `For each day, that is ${isMore ? 'more' : 'less'} on weekends.`,
    ]);
  },
};
