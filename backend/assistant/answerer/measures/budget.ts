import { sumBy } from 'es-toolkit';
import { addMonths, countMonths, startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference } from '../../tools/readMoney.ts';
import { readMonthBudget } from '../../tools/readMonthBudget.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { chooseNearest, lastMonths, unitOf } from '../periods.ts';
import { bold, compose, countOf, formatMonth } from '../sentences.ts';
import type { Ask } from '../ask.ts';
import { inWays, type Measure } from './measure.ts';
import { OF_THINGS, tellThings } from './things.ts';

const SHOWN_ROWS = 3;
const MAX_MONTHS = 24;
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
  const used = planned > 0 ? ` (${Math.round((100 * actual) / planned)}%)` : '';
  return `You ${left} ${budget}: ${formatDollars(actual)} spent of ${formatDollars(planned)} planned${used}${rest}.`;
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

const toKind = ({ about }: Ask) =>
  about.includes('income') ? 'income' : about.includes('spending') ? 'spending' : undefined;

const listNamed = ({ only, filters }: Ask) => [
  ...(only.includes('flexible') ? ['flexible'] : []),
  ...(filters.categories ?? []),
];

async function read(ask: Ask, month: string) {
  const named = listNamed(ask);
  const categories = named.length > 0 ? named : undefined;
  const { data, blocks } = await useTool(ask.runTool, readMonthBudget, { month, kind: toKind(ask), categories });
  const spending = categories ? addUp(data.rows) : data.expenses;
  return { data, blocks, spending };
}

/** A budget is that of a month. "Ever" is about as many as are looked at. */
function listMonths({ periods, by, tell, rest, isYesOrNo, isPast, today }: Ask) {
  // "Did we stay within it every month?"
  const isOfEach = (by === 'month' && (isYesOrNo || rest === 'over' || tell === 'count')) || tell === 'often';
  const usual = isOfEach ? lastMonths(today, 11) : { startDate: today, endDate: today };
  const { startDate, endDate: end = today } = chooseNearest({ periods, isPast, today }) ?? usual;
  // What is to come of a year isn't spent yet.
  const endDate = !startDate || (startDate <= today && end > today) ? today : end;
  const count = startDate ? countMonths(startOfMonth(startDate), startOfMonth(endDate)) + 1 : MAX_MONTHS;
  const last = startOfMonth(endDate);
  return count > MAX_MONTHS ? [] : Array.from({ length: count }, (_, index) => addMonths(last, index - count + 1));
}

/** "Have we ever gone over the grocery budget?", "our restaurant budget in October and November" */
async function tellMonths(ask: Ask, months: string[]) {
  const found = await Promise.all(
    months.map(async (month) => {
      const { spending } = await read(ask, month);
      return { month, ...(spending ?? addUp([])) };
    }),
  );
  const planned = found.filter((each) => each.planned > 0);
  const [first, last] = [planned[0], planned.at(-1)];
  if (!first || !last || toKind(ask) === 'income') return undefined;
  const over = planned.filter(({ remaining }) => remaining < 0);
  const all = addUp(planned);
  const budget = `your budget${describeNames(ask.matches, LEADS)}`;
  const list = joinNames(over.map(({ month, remaining }) => `${formatMonth(month)} (${formatDollars(-remaining)})`));
  return compose('Budget', [
    over.length > 0
      ? `You were over ${budget} in **${over.length}** of ${countOf(planned.length, 'month')}: ${list}.`
      : `You were within ${budget} in each of ${countOf(planned.length, 'month')}.`,
    `From ${formatMonth(first.month)} to ${formatMonth(last.month)}, ${formatDollars(all.actual)} was spent of ${formatDollars(all.planned)} planned.`,
  ]);
}

/** "Which budget has the most left?", "Where are we over by more than $20?" */
async function pickBudgets(ask: Ask) {
  const [month, ...others] = listMonths(ask);
  // A price is for what is free to spend.
  const isPrice = ask.limits?.min !== undefined && ask.limits.max !== undefined;
  if (!month || others.length > 0 || isPrice) return undefined;
  const { rows } = (await read(ask, month)).data;
  const rest = ask.rest ?? (ask.order === 'worst' ? 'over' : undefined);
  const things = rows
    .filter(
      ({ kind, type, remaining }) =>
        kind !== 'flexible' && type === 'expense' && (rest === 'left' ? remaining > 0 : rest ? remaining < 0 : true),
    )
    .map(({ name, remaining, planned }) => ({ name, amount: rest ? Math.abs(remaining) : planned }));
  // Of one alone none is the worst.
  if (ask.order && things.length < 2) return undefined;
  return tellThings(ask, {
    subject: 'Budget',
    noun: rest === 'left' ? 'remaining budget' : rest ? 'overspent budget' : 'budget',
    things,
    which: ` in ${formatMonth(month)}`,
  });
}

async function tellMonth(ask: Ask) {
  const months = listMonths(ask);
  const [first, another] = months;
  if (!first) return undefined;
  if (another) return tellMonths(ask, months);
  const kind = toKind(ask);
  const named = listNamed(ask);
  const { data, blocks } = await read(ask, first);
  const month = formatMonth(data.month);
  const say = (amount: number, rest = '') =>
    `You ${amount < 0 ? 'are' : 'have'} ${bold(Math.abs(amount))}${rest} ${amount < 0 ? 'over' : 'left in'} your budget${describeNames(ask.matches, LEADS)}`;
  const toFigure = (amount: number) => ({ amount, say, when: `in ${month}` });
  if (!data.hasBudget) return compose('Budget', ["You haven't made a budget yet."], blocks);
  if (named.length > 0) {
    const phrase = describeNames(ask.matches, LEADS);
    const nothing = ask.only.includes('flexible')
      ? 'You have no flexible budget: each category has its own.'
      : `I found no budget${phrase} in ${month}.`;
    const answer = compose('Budget', data.rows.length > 0 ? describeRows(data.rows, phrase, month) : [nothing], blocks);
    return data.rows.length > 0 ? { ...answer, figure: toFigure(addUp(data.rows).remaining) } : answer;
  }
  const { income, expenses, rows } = data;
  if (!income || !expenses) return undefined;
  if (kind === 'income') return compose('Budget', [describeIncome(` in ${month}`, income)], blocks);
  const flexible = rows.find((row) => row.kind === 'flexible');
  const furthest = rows
    .filter(isOver)
    .sort((a, b) => a.remaining - b.remaining)
    .slice(0, SHOWN_ROWS);
  const answer = compose(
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
  return { ...answer, figure: toFigure(expenses.remaining) };
}

const ways = inWays(
  [
    ...([
      'about budget',
      'about payments',
      'rest',
      'only flexible',
      'tell held',
      'about spending',
      'tell sum',
      'period',
    ] as const),
    ...(['by category', 'by anything'] as const),
  ],
  [
    // What is furthest over is told in any case.
    { answers: ['about income', 'change state', 'later', 'share any'], tell: tellMonth },
    { asks: ['by month', 'tell often'], answers: ['tell average', 'tell count'], tell: tellMonth },
    {
      asks: ['order most', 'order least', 'order worst', 'limits', 'tell count'],
      answers: OF_THINGS,
      tell: pickBudgets,
    },
  ],
);

/** What a month's plan leaves: "How much is left for groceries?", "Where are we over?" */
export const budget: Measure = {
  noun: 'the budget',
  examples: ['How much is left in my budget?', 'Which categories are over budget?'],
  marks: ['about budget', 'rest left', 'only flexible'],
  names: ['category', 'group'],
  answers: [...ways.answers, 'change more', 'change less'],
  async tell(ask) {
    const { about, change, rest, periods, parts } = ask;
    // What is left of a day or a week is for what is free to spend.
    if (rest === 'left' && periods.some((period) => ['day', 'week'].includes(unitOf(period) ?? ''))) return undefined;
    if (change !== 'more' && change !== 'less') return ways.tell(ask);
    // "Did we spend more than budgeted?" holds what was spent against the plan.
    const isOfPlan = about.includes('budget') && (about.includes('spending') || about.includes('payments'));
    if (!isOfPlan) return undefined;
    const answer = await ways.tell({ ...ask, parts: parts.filter((part) => !part.startsWith('change')) });
    const isAsked = ask.isYesOrNo && answer?.figure;
    const isTrue = isAsked && isAsked.amount < 0 === (change === 'more');
    return isAsked ? { ...answer, content: `${isTrue ? 'Yes' : 'No'}. ${answer.content}` } : answer;
  },
};
