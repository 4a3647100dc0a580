import { sumBy } from 'es-toolkit';
import { startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference } from '../../tools/readMoney.ts';
import { readMonthBudget } from '../../tools/readMonthBudget.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { chooseNearest, unitOf } from '../periods.ts';
import { bold, compose, formatMonth } from '../sentences.ts';
import type { Measure } from './measure.ts';

const SHOWN_ROWS = 3;
const LEADS = { category: 'for', group: 'for' } as const;

interface Figures {
  planned: number;
  actual: number;
  remaining: number;
}

const addUp = (rows: Figures[]): Figures => {
  const sumOf = (key: keyof Figures) => sumBy(rows, (row) => Math.round(row[key] * 100)) / 100;
  return { planned: sumOf('planned'), actual: sumOf('actual'), remaining: sumOf('remaining') };
};

const describeSpending = (budget: string, { planned, actual, remaining }: Figures) => {
  const left = remaining < 0 ? `are ${bold(-remaining)} over` : `have ${bold(remaining)} left in`;
  // What earlier months have left over, or overspent.
  const carried = difference(remaining, difference(planned, actual));
  const rest = carried === 0 ? '' : `, with ${formatDollars(carried)} carried over from earlier months`;
  return `You ${left} ${budget}: ${formatDollars(actual)} spent of ${formatDollars(planned)} planned${rest}.`;
};

const describeIncome = (what: string, { planned, actual }: Figures) =>
  `You have earned ${bold(actual)} of the ${formatDollars(planned)} that you planned${what}.`;

type Row = Awaited<ReturnType<typeof readMonthBudget.run>>['data']['rows'][number];

const describeFlexible = ({ remaining }: Figures) =>
  `Your flexible budget ${remaining < 0 ? `is ${bold(-remaining)} over` : `has ${bold(remaining)} left`}.`;

const isOver = ({ kind, type, remaining }: Row) => kind !== 'flexible' && type === 'expense' && remaining < 0;

/** Each budget that several share has a sentence of its own; the others are summed up in one. */
function describeRows(rows: Row[], phrase: string, month: string) {
  const shared = rows.filter(({ kind, sharedBy }) => kind === 'flexible' || sharedBy.length > 0);
  const own = rows.filter((row) => !shared.includes(row));
  const list = (names: string[]) => joinNames(names.map(toMarkdown));
  const describe = (name: string, figures: Figures, isIncome: boolean) =>
    isIncome
      ? describeIncome(`${name} in ${month}`, figures)
      : describeSpending(`your budget${name} in ${month}`, figures);
  const whatIsOwn = shared.length === 0 ? phrase : ` for ${list(own.map(({ name }) => name))}`;
  return [
    own.length > 0 && describe(whatIsOwn, addUp(own), own[0]?.type === 'income'),
    ...shared.flatMap((row) => [
      row.kind === 'flexible'
        ? describeSpending(`your flexible budget in ${month}`, row)
        : describe(` for ${toMarkdown(row.name)}`, row, row.type === 'income'),
      row.sharedBy.length > 0 &&
        `${list(row.sharedBy)} ${row.sharedBy.length > 1 ? 'have no budgets of their own and count' : 'has no budget of its own and counts'} in this one.`,
    ]),
  ];
}

/** What a month's plan leaves: "How much is left for groceries?", "Where are we over?" */
export const budget: Measure = {
  noun: 'the budget',
  examples: ['How much is left in my budget?', 'Which categories are over budget?'],
  marks: ['about budget', 'rest left', 'only flexible'],
  names: ['category', 'group'],
  answers: [
    'tell held',
    'about spending',
    'about income',
    'tell sum',
    'by payment',
    'by anything',
    'by category',
    'by month',
    'change state',
    'tell average',
    'period',
    'order most',
    'later',
  ],
  async tell({ about, by, tell, rest, order, only, isYesOrNo, matches, filters, periods, isPast, today, runTool }) {
    // "Did we stay within it every month?"
    if ((by === 'month' && isYesOrNo) || (tell === 'average' && by !== 'month')) return undefined;
    // What is furthest over is told, and neither what has the most left nor what a day does.
    if (rest && (order || periods.some((period) => unitOf(period) === 'day'))) return undefined;
    const { startDate, endDate } = chooseNearest({ periods, isPast, today }) ?? { startDate: today };
    // There is one for each month, and none for a year.
    if (!startDate || periods.length > 1 || (endDate && startOfMonth(endDate) !== startOfMonth(startDate)))
      return undefined;
    const kind = about.includes('income') ? 'income' : about.includes('spending') ? 'spending' : undefined;
    const isFlexible = only.includes('flexible');
    const named = [...(isFlexible ? ['flexible'] : []), ...(filters.categories ?? [])];
    const { data, blocks } = await useTool(runTool, readMonthBudget, {
      month: startDate,
      kind,
      categories: named.length > 0 ? named : undefined,
    });
    const month = formatMonth(data.month);
    if (!data.hasBudget) return compose('Budget', ["You haven't made a budget yet."], blocks);
    if (named.length > 0) {
      const phrase = describeNames(matches, LEADS);
      const nothing = isFlexible
        ? 'You have no flexible budget: each category has its own.'
        : `I found no budget${phrase} in ${month}.`;
      return compose('Budget', data.rows.length > 0 ? describeRows(data.rows, phrase, month) : [nothing], blocks);
    }

    const { income, expenses, rows } = data;
    if (!income || !expenses) return undefined;
    if (kind === 'income') return compose('Budget', [describeIncome(` in ${month}`, income)], blocks);
    const flexible = rows.find((row) => row.kind === 'flexible');
    const furthest = rows
      .filter(isOver)
      .sort((a, b) => a.remaining - b.remaining)
      .slice(0, SHOWN_ROWS);
    return compose(
      'Budget',
      [
        describeSpending(`your budget in ${month}`, expenses),
        flexible && describeFlexible(flexible),
        !kind && `${formatDollars(income.actual)} of ${formatDollars(income.planned)} income has come in.`,
        furthest.length > 0 &&
          `Furthest over: ${joinNames(furthest.map((each) => `${toMarkdown(each.name)} (${formatDollars(-each.remaining)})`))}.`,
      ],
      blocks,
    );
  },
};
