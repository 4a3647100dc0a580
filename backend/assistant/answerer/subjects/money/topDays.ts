import { shiftDay } from '../../../../frame/dates.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod, lastMonths } from '../../periods.ts';
import { bold, compose } from '../../sentences.ts';
import type { Subject } from '../../subject.ts';
import { leaveOut, MONEY_NAMES, tellOfNothing, toSide, toSpan, withOnePeriod } from './sums.ts';

/** "What was our most expensive day?", "Which week did we spend the most?" */
export const topDays: Subject = {
  about: [['topDay'], ['topWeek'], ['when', 'largest', 'period'], ['whichWeek', 'largest']],
  also: ['spending', 'except', 'excepted', 'period', 'secondPeriod'],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const left = leaveOut(asked);
    const reading = left && withOnePeriod(left);
    if (!reading) return undefined;
    const { has, names, periods, today, runTool } = reading;
    const { phrase } = toSide(reading);
    const [unit, days] = has('topWeek', 'whichWeek') ? (['week', 6] as const) : (['day', 0] as const);
    const period = periods[0] ?? lastMonths(today, 12);
    const filters = { ...names.filters, kind: 'spending' as const };
    const { data } = await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), by: unit });
    const [top] = data.rows;
    if (!top || top.spending <= 0) return tellOfNothing(reading, period);
    // A week may reach beyond the period, which counts only what lies within.
    const [startDate = ''] = [top.id, period.startDate ?? ''].sort().reverse();
    const [endDate = ''] = [shiftDay(top.id, { days }), period.endDate ?? today].sort();
    const { blocks } = await useTool(runTool, findTransactions, { ...filters, startDate, endDate, orderBy: 'amount' });
    return compose(
      'Spending',
      [
        `The most that you spent in a ${unit}${phrase} ${describePeriod(period, today)} was ${bold(top.spending)}, ${describePeriod({ startDate, endDate }, today)}.`,
      ],
      blocks,
    );
  },
};
