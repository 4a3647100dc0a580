import { maxBy, minBy, sumBy } from 'es-toolkit';
import { endOfMonth } from '../../../frame/months.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, type MoneyRow } from '../../tools/readMoney.ts';
import { sumMoney } from '../../tools/sumMoney.ts';
import { describePeriod, lastDays, lastMonths, RECENT_DAYS, startWithWholeMonth } from '../periods.ts';
import { isRecorded } from '../../../transactions/records.ts';
import { composeNothing, tellOfGap, tellOfNoPast } from '../records.ts';
import { bold, compose, judgeSum } from '../sentences.ts';
import type { Subject } from '../subject.ts';
import { toComparison, toPair } from './money/compareMoney.ts';
import { toSpan, withOnePeriod } from './money/sums.ts';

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

/** Income and spending together, and what was left. */
export const cashFlow: Subject = {
  about: [['cashFlow'], ['income', 'spending'], ['summary', 'period']],
  also: [
    'howMuch',
    'share',
    'largest',
    'smallest',
    'more',
    'less',
    'compare',
    'difference',
    'change',
    'doing',
    'average',
    'byMonth',
    'period',
    'secondPeriod',
    'sumLimit',
  ],
  told: ['share', 'difference', 'change', 'doing'],
  nameKinds: ['account', 'member', 'business'],
  async answer(asked) {
    // Of one sum none is the largest.
    if (asked.has('largest', 'smallest') && !asked.has('byMonth')) return undefined;
    const isCompared = asked.has('compare', 'more', 'less');
    const reading = isCompared ? asked : withOnePeriod(asked);
    if (!reading) return undefined;
    const { has, names, periods, today, runTool } = reading;
    const pair = isCompared ? toPair(reading, lastMonths(today, 1)) : undefined;
    const isFollowed = !pair && has('change', 'doing', 'average', 'byMonth');
    const period = pair?.now ?? periods[0] ?? (isFollowed ? lastMonths(today, 12) : lastDays(today, RECENT_DAYS));
    const now = isFollowed ? startWithWholeMonth(period) : period;
    const { data, blocks } = await useTool(runTool, sumMoney, {
      ...names.filters,
      ...toSpan(now),
      ...(pair && toComparison(pair.before)),
      by: pair ? undefined : 'month',
    });
    const { total, before, recordsBegin } = data;
    if (total.count === 0) {
      const nothing = `I found no income or spending${names.phrase} ${describePeriod(now, today)}.`;
      return composeNothing(runTool, 'Cash flow', [nothing]);
    }
    const noPast = pair && tellOfNoPast(pair.before, recordsBegin);
    const change = before && !noPast ? difference(total.saved, before.saved) : undefined;
    const whole = takeWhole(data.rows, today, recordsBegin);
    const average = has('average', 'byMonth') ? averageOf(whole) : undefined;
    const facts = [
      total.saved > 0 && total.income > 0 && `${((100 * total.saved) / total.income).toFixed(1)}% of the income`,
      pair &&
        change !== undefined &&
        `${formatDollars(Math.abs(change))} ${change < 0 ? 'less' : 'more'} than ${describePeriod(pair.before, today)}`,
    ].filter(Boolean);
    const isLeast = has('smallest');
    const extreme = isLeast
      ? minBy(whole, ({ saved }) => saved)
      : has('byMonth') && has('largest')
        ? maxBy(data.rows, ({ saved }) => saved)
        : undefined;
    const [verdict, distance] = judgeSum(total.saved, reading.sumLimits);
    return compose(
      'Cash flow',
      [
        verdict,
        extreme &&
          `The ${isLeast ? 'least' : 'most'} was ${bold(extreme.saved)} ${describePeriod({ startDate: extreme.id, endDate: endOfMonth(extreme.id) }, today)}.`,
        average !== undefined && `${tellSaved(average, names.phrase)} a month on average.`,
        `${tellSaved(total.saved, names.phrase)} ${describePeriod(now, today)}: ${formatDollars(total.income)} came in and ${formatDollars(total.spending)} went out.`,
        distance,
        facts.length > 0 && `That is ${facts.join(', and ')}.`,
        noPast ?? tellOfGap(pair?.before ?? now, recordsBegin),
      ],
      noPast ? [] : blocks,
    );
  },
};

/** "How does this month compare to last month?" */
export const bareComparison: Subject = {
  ...cashFlow,
  about: [['compare', 'period', 'secondPeriod']],
  also: ['change', 'doing', 'difference'],
};
