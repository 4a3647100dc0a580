import { maxBy, minBy, sumBy } from 'es-toolkit';
import { endOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { isRecorded } from '../../../transactions/records.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, type MoneyRow } from '../../tools/readMoney.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { describePeriod, lastMonths, startWithWholeMonth } from '../periods.ts';
import { composeNothing, tellOfGap, tellOfNoPast } from '../records.ts';
import { bold, compose, judgeSum } from '../sentences.ts';
import type { Measure } from './measure.ts';
import { toComparison, toPair } from './money/compare.ts';
import { choosePeriod, toSpan } from './money/side.ts';

/** The months that are over and known as a whole. */
const takeWhole = (months: MoneyRow[], today: string, recordsBegin: string | undefined) =>
  months.filter(({ id }) => id.slice(0, 7) < today.slice(0, 7) && isRecorded(id, recordsBegin));

/** What was saved in a month. */
function averageOf(whole: MoneyRow[]) {
  const cents = sumBy(whole, ({ saved }) => Math.round(saved * 100));
  return whole.length > 0 ? Math.round(cents / whole.length) / 100 : undefined;
}

/** "Savings by Sam came to $20.00": others than the whole household are named. */
function tellSaved(saved: number, phrase: string) {
  if (phrase) return `Savings${phrase} came to ${bold(saved)}`;
  return saved >= 0 ? `You saved ${bold(saved)}` : `You spent ${bold(-saved)} more than you earned`;
}

/** "How is the business doing?", with the figures of the dashboard's card. */
async function tellOfBusinesses({ filters, periods, today, runTool }: Ask) {
  const period = periods[0] ?? lastMonths(today, 1);
  const { data } = await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), by: 'business' });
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
}

/** Income and spending together, and what was left. */
export const saving: Measure = {
  noun: 'what was saved',
  examples: ['How much did I save last month?', 'In which month did I save the most this year?'],
  marks: ['about saving'],
  names: ['account', 'member', 'business'],
  own: ['business'],
  answers: [
    'about spending',
    'about income',
    'about payments',
    'tell sum',
    'tell average',
    'by month',
    'by business',
    'order most',
    'order least',
    'order worst',
    'period',
    'except',
    'than',
    'change',
    'share any',
    'share income',
    'sumLimits',
  ],
  async tell(ask) {
    const { matches, by, order, change, tell, filters, periods, than, today, runTool } = ask;
    if (by === 'business' || (matches.length > 0 && matches.every(({ kind }) => kind === 'business')))
      return tellOfBusinesses(ask);
    // Of one sum none is the largest.
    if (order && by !== 'month') return undefined;
    const phrase = describeNames(matches) + ask.without;
    const isCompared =
      periods.length + than.periods.length > 1 || than.periods.length > 0 || change === 'more' || change === 'less';
    const pair = isCompared
      ? toPair({ ...ask, periods: periods.length + than.periods.length > 0 ? periods : [lastMonths(today, 1)] })
      : undefined;
    const isFollowed = !pair && (change !== undefined || tell === 'average' || by === 'month');
    const period = pair?.now ?? (isFollowed && periods.length === 0 ? lastMonths(today, 12) : choosePeriod(ask));
    const now = isFollowed ? startWithWholeMonth(period) : period;
    const { data, blocks } = await useTool(runTool, sumMoney, {
      ...filters,
      ...toSpan(now),
      ...(pair && toComparison(pair.before)),
      by: pair ? undefined : 'month',
    });
    const { total, before, recordsBegin } = data;
    if (total.count === 0) {
      const nothing = `I found no income or spending${phrase} ${describePeriod(now, today)}.`;
      return composeNothing(runTool, 'Cash flow', [nothing]);
    }
    const noPast = pair && tellOfNoPast(pair.before, recordsBegin);
    const gap = before && !noPast ? difference(total.saved, before.saved) : undefined;
    const whole = takeWhole(data.rows, today, recordsBegin);
    const average = isFollowed && !order ? averageOf(whole) : undefined;
    const facts = [
      total.saved > 0 && total.income > 0 && `${((100 * total.saved) / total.income).toFixed(1)}% of the income`,
      pair &&
        gap !== undefined &&
        `${formatDollars(Math.abs(gap))} ${gap < 0 ? 'less' : 'more'} than ${describePeriod(pair.before, today)}`,
    ].filter(Boolean);
    const extreme =
      order && (order !== 'most' ? minBy(whole, ({ saved }) => saved) : maxBy(data.rows, ({ saved }) => saved));
    const [verdict, distance] = judgeSum(total.saved, ask.sumLimits);
    return compose(
      'Cash flow',
      [
        verdict,
        extreme &&
          `The ${order === 'most' ? 'most' : 'least'} was ${bold(extreme.saved)} ${describePeriod({ startDate: extreme.id, endDate: endOfMonth(extreme.id) }, today)}.`,
        average !== undefined && `${tellSaved(average, phrase)} a month on average.`,
        `${tellSaved(total.saved, phrase)} ${describePeriod(now, today)}: ${formatDollars(total.income)} came in and ${formatDollars(total.spending)} went out.`,
        distance,
        facts.length > 0 && `That is ${facts.join(', and ')}.`,
        noPast ?? tellOfGap(pair?.before ?? now, recordsBegin),
      ],
      noPast ? [] : blocks,
    );
  },
};
