import { useTool } from '../../tools/defineTool.ts';
import { findTransactions } from '../../tools/findTransactions.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { describePeriod, lastMonths } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { compose, countOf, formatDay } from '../sentences.ts';
import type { Reading, Subject } from '../subject.ts';
import { countDays, MONEY_NAMES, toSpan, withOnePeriod } from './money/sums.ts';
import { findCategory } from './recurring.ts';

const UNITS = [
  { unit: 'week', days: 7 },
  { unit: 'month', days: 365 / 12 },
  { unit: 'year', days: 365 },
];

/** 24 times in a year is "about twice a month". */
function describeRate(count: number, days: number) {
  const { unit, days: length } = UNITS.find((each) => (count * each.days) / days >= 0.9) ?? { unit: 'year', days: 365 };
  const times = Math.max(1, Math.round((count * length) / days));
  return `about ${times === 1 ? 'once' : times === 2 ? 'twice' : `${times} times`} a ${unit}`;
}

/** "How often do I get paid?" is about the paychecks, not about interest. */
async function findAsked({ has, names, runTool }: Reading) {
  if (!has('income')) return names.filters;
  if (names.matches.length > 0) return { ...names.filters, kind: 'income' as const };
  return { categories: await findCategory(runTool, 'paychecks') };
}

/** "How often do we eat out?" */
export const frequency: Subject = {
  about: [['howOften']],
  also: ['spending', 'income', 'transactions', 'period', 'secondPeriod'],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const reading = withOnePeriod(asked);
    const filters = reading && (await findAsked(reading));
    // Without a name, that would be every transaction there is.
    if (!reading || !filters || !Object.values(filters).some(Boolean)) return undefined;
    const { names, periods, today, runTool } = reading;
    const period = periods[0] ?? lastMonths(today, 12);
    const { total, recordsBegin } = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period) })).data;
    const when = describePeriod(period, today);
    if (total.count === 0) {
      return composeNothing(runTool, 'Transactions', [`I found no transactions${names.phrase} ${when}.`]);
    }
    const { days } = countDays(period, recordsBegin, today);
    const { data, blocks } = await useTool(runTool, findTransactions, {
      ...filters,
      endDate: period.endDate,
      limit: 1,
    });
    const [latest] = data.transactions;
    return compose(
      'Transactions',
      [
        `I found **${countOf(total.count, 'transaction')}**${names.phrase} ${when}: ${describeRate(total.count, days)}.`,
        latest && `The latest was on ${formatDay(latest.date)}.`,
      ],
      blocks,
    );
  },
};
