import { sortBy, upperFirst } from 'es-toolkit';
import { addMonths, countMonths, startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import { readMonthBudget } from '../../tools/readMonthBudget.ts';
import type { Answer } from '../../types.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { chooseNearest, unitOf, usualYear } from '../periods.ts';
import { bold, compose, countOf, formatMonth, judgeGap, listAmounts, type Sentence } from '../sentences.ts';
import type { Ask } from '../ask.ts';
import { inWays, type Measure } from './measure.ts';
import { OF_THINGS, tellThings } from './things.ts';

const SHOWN_ROWS = 3;
const MAX_MONTHS = 24;
const LEADS = { category: 'for', group: 'for' } as const;

type Data = Awaited<ReturnType<typeof readMonthBudget.run>>['data'];
type Row = Data['rows'][number];
type Figures = Pick<Row, 'planned' | 'actual' | 'remaining'>;

const addUp = (rows: Figures[]): Figures => {
  const sumOf = (key: keyof Figures) => sumDollars(rows, (row) => row[key]);
  return { planned: sumOf('planned'), actual: sumOf('actual'), remaining: sumOf('remaining') };
};

/** "How much is left?" is answered by that first, and "What's our budget?" by what was planned. */
const describeSpending = (budget: string, { planned, actual, remaining }: Figures, isOfRest: boolean) => {
  // What earlier months have left over, or overspent.
  const carried = difference(remaining, difference(planned, actual));
  const rest =
    carried === 0
      ? ''
      : `, with ${formatDollars(Math.abs(carried))} ${carried > 0 ? 'carried over from' : 'overspent in'} earlier months`;
  const used = planned > 0 ? ` (${Math.round((100 * actual) / planned)}%)` : '';
  const [left, over] = [bold(Math.abs(remaining)), remaining < 0];
  return isOfRest
    ? `You ${over ? `are ${left} over` : `have ${left} left in`} ${budget}: ${formatDollars(actual)} spent of ${formatDollars(planned)} planned${used}${rest}.`
    : `${upperFirst(budget)} is ${bold(planned)}: ${formatDollars(actual)} is spent${used}, and ${over ? `you are ${left} over` : `${left} is left`}${rest}.`;
};

const describeIncome = (what: string, { planned, actual }: Figures) =>
  `You have earned ${bold(actual)} of the ${formatDollars(planned)} that you planned${what}.`;

/** Each budget that several share has a sentence of its own; the others are summed up in one. */
function describeNamed(rows: Row[], phrase: string, when: string, isOfRest: boolean): Sentence[] {
  const [own, shared] = [
    rows.filter(({ kind, sharedBy }) => kind !== 'flexible' && sharedBy.length === 0),
    rows.filter(({ kind, sharedBy }) => kind === 'flexible' || sharedBy.length > 0),
  ];
  const list = (names: string[]) => joinNames(names.map(toMarkdown));
  const describe = (name: string, figures: Figures, type: Row['type'] | undefined) =>
    type === 'income'
      ? describeIncome(`${name} ${when}`, figures)
      : describeSpending(`your budget${name} ${when}`, figures, isOfRest);
  return [
    own.length > 0 &&
      describe(shared.length === 0 ? phrase : ` for ${list(own.map(({ name }) => name))}`, addUp(own), own[0]?.type),
    ...shared.flatMap((row) => [
      row.kind === 'flexible'
        ? describeSpending(`your flexible budget ${when}`, row, isOfRest)
        : describe(` for ${toMarkdown(row.name)}`, row, row.type),
      row.sharedBy.length > 0 &&
        `${list(row.sharedBy)} ${row.sharedBy.length > 1 ? 'have no budgets of their own and count' : 'has no budget of its own and counts'} in this one.`,
    ]),
  ];
}

/** All of a month, with what is furthest over. */
function describeAll(
  { income, expenses, rows }: Data,
  over: Row[],
  when: string,
  kind: string | undefined,
  isOfRest: boolean,
): Sentence[] {
  const flexible = rows.find((row) => row.kind === 'flexible');
  if (kind === 'income') return [income && describeIncome(` ${when}`, income)];
  return [
    expenses && describeSpending(`your budget ${when}`, expenses, isOfRest),
    flexible &&
      `Your flexible budget ${flexible.remaining < 0 ? `is ${bold(-flexible.remaining)} over` : `has ${bold(flexible.remaining)} left`}.`,
    !kind &&
      !isOfRest &&
      income &&
      `${formatDollars(income.actual)} of ${formatDollars(income.planned)} income has come in.`,
    over.length > 0 &&
      `${countOf(over.length, 'budget')} ${over.length > 1 ? 'are' : 'is'} over${over.length > SHOWN_ROWS ? ', most of all' : ':'} ${listAmounts(over.slice(0, SHOWN_ROWS), ({ remaining }) => -remaining)}.`,
  ];
}

async function read(ask: Ask, month: string) {
  const { about, only, matches, filters, runTool } = ask;
  const named = [...(only.includes('flexible') ? ['flexible'] : []), ...(filters.categories ?? [])];
  // "How much have I got left for fun?" is about no income.
  const isOfIncome = about.includes('income') && matches.every(({ type }) => type === 'income');
  const kind = isOfIncome ? 'income' : about.includes('spending') ? 'spending' : undefined;
  const categories = named.length > 0 ? named : undefined;
  const { data, blocks } = await useTool(runTool, readMonthBudget, { month, kind, categories });
  const figures = categories ? addUp(data.rows) : ((kind === 'income' ? data.income : data.expenses) ?? addUp([]));
  return { data, blocks, figures, kind, isNamed: categories !== undefined };
}

/** A budget is that of a month. "Ever" is about as many as are looked at. */
function listMonths({ periods, by, tell, rest, isYesOrNo, isPast, today }: Ask) {
  // "Did we stay within it every month?"
  const isOfEach = (by === 'month' && (isYesOrNo || rest === 'over' || tell === 'count')) || tell === 'often';
  const usual = isOfEach ? usualYear(today) : { startDate: today, endDate: today };
  const asked = chooseNearest({ periods, isPast, today });
  // What is left "before the end of the month" is left now.
  const { startDate, endDate: end = today } = asked && (isPast || !asked.isUpTo) ? asked : usual;
  // What is to come of a year isn't spent yet.
  const endDate = !startDate || (startDate <= today && end > today) ? today : end;
  const count = startDate ? countMonths(startOfMonth(startDate), startOfMonth(endDate)) + 1 : MAX_MONTHS;
  const last = startOfMonth(endDate);
  return count > MAX_MONTHS ? [] : Array.from({ length: count }, (_, index) => addMonths(last, index - count + 1));
}

/** "Have we ever gone over the grocery budget?", "our restaurant budget in October and November" */
async function tellMonths(ask: Ask, months: string[]) {
  const found = await Promise.all(
    months.map(async (month) => ({ month, name: formatMonth(month), ...(await read(ask, month)).figures })),
  );
  const planned = found.filter((each) => each.planned > 0);
  const [first, last] = [planned[0], planned.at(-1)];
  if (!first || !last || ask.about.includes('income')) return undefined;
  const over = planned.filter(({ remaining }) => remaining < 0);
  const all = addUp(planned);
  const budget = `your budget${describeNames(ask.matches, LEADS)}`;
  const list = listAmounts(over, ({ remaining }) => -remaining);
  return compose('Budget', [
    over.length > 0
      ? `You were over ${budget} in **${over.length}** of ${countOf(planned.length, 'month')}: ${list}.`
      : `You were within ${budget} in each of ${countOf(planned.length, 'month')}.`,
    `From ${first.name} to ${last.name}, ${formatDollars(all.actual)} was spent of ${formatDollars(all.planned)} planned.`,
  ]);
}

/** "How much is left for groceries?", "Where are we over by more than $20?", "the biggest budget" */
async function tellBudget(ask: Ask): Promise<Answer | undefined> {
  const { matches, excepted, only, by, order, change } = ask;
  const months = listMonths(ask);
  const [month, another] = months;
  if (!month) return undefined;
  // Of several that are still to come, there is nothing to tell yet.
  if (another) return month > ask.today || by === 'category' || by === 'anything' ? undefined : tellMonths(ask, months);
  const { data, blocks, figures, kind, isNamed } = await read(ask, month);
  const [phrase, when] = [describeNames(matches, LEADS), `in ${formatMonth(month)}`];
  if (!data.hasBudget) return compose('Budget', ["You haven't made a budget yet."], blocks);
  if (isNamed && data.rows.length === 0) {
    const nothing = only.includes('flexible')
      ? 'You have no flexible budget: each category has its own.'
      : `I found no budget${phrase} ${when}.`;
    return compose('Budget', [nothing], blocks);
  }
  // Of one alone none is the worst, and what is left without one is for two answers to tell.
  if (order ? isNamed : excepted.length > 0) return undefined;
  const spending = data.rows.filter(
    ({ id, kind: of, type }) => of !== 'flexible' && type === 'expense' && !excepted.some((match) => match.id === id),
  );
  const over = sortBy(
    spending.filter(({ remaining }) => remaining < 0),
    ['remaining'],
  );
  const rest = order === 'worst' ? 'over' : ask.rest;
  const asked = rest === 'over' ? over : rest ? spending.filter(({ remaining }) => remaining > 0) : spending;
  // "Did we spend more than budgeted?"
  const verdict =
    !only.includes('coming') && judgeGap(-figures.remaining, { ...ask, change: rest === 'over' ? 'more' : change });
  const isOfRest = Boolean(verdict) || rest !== undefined;
  const things = asked.map(({ name, remaining, planned }) => ({ name, amount: rest ? Math.abs(remaining) : planned }));
  const say = (amount: number, more = '') =>
    `You ${amount < 0 ? 'are' : 'have'} ${bold(Math.abs(amount))}${more} ${amount < 0 ? 'over' : 'left in'} your budget${phrase}`;
  return tellThings(
    { ...ask, by: undefined },
    {
      subject: 'Budget',
      noun: rest === 'over' ? 'overspent budget' : rest ? 'remaining budget' : 'budget',
      things,
      which: `${phrase} ${when}`,
      figure: { amount: figures.remaining, say, when },
      whole:
        by && by !== 'month' && rest
          ? undefined
          : [
              verdict,
              ...(isNamed
                ? describeNamed(data.rows, phrase, when, isOfRest)
                : describeAll(data, over, when, kind, isOfRest)),
            ],
      show: (shown) => (shown === things ? blocks : []),
    },
  );
}

const ways = inWays(
  [
    ...([
      'about budget',
      'about payments',
      'about spending',
      'only flexible',
      'tell held',
      'tell sum',
      'tell used',
    ] as const),
    ...(['rest', 'period', 'by category', 'by anything', 'change more', 'change less'] as const),
  ],
  [
    { asks: ['by month', 'tell often'], answers: ['tell average', 'tell count'], tell: tellBudget },
    {
      answers: ['about income', 'change state', 'later', 'only coming', 'share any', 'order worst', ...OF_THINGS],
      tell: tellBudget,
    },
  ],
);

/** What a month's plan leaves: "How much is left for groceries?", "Where are we over?" */
export const budget: Measure = {
  noun: 'the budget',
  examples: ['How much is left in my budget?', 'Which categories are over budget?'],
  marks: ['about budget', 'rest left', 'only flexible', 'only coming'],
  names: ['group', 'category'],
  answers: ways.answers,
  async tell(ask) {
    const { about, change, rest, periods } = ask;
    // What is left of a day or a week, or will be of a month, is for what is free to spend, and so is "Can I spend 200?"
    const isShort =
      (ask.isYesOrNo && (ask.count ?? ask.sumLimits?.max) !== undefined) ||
      periods.some((period) => ['day', 'week'].includes(unitOf(period) ?? '')) ||
      (ask.parts.includes('later') && ask.matches.length === 0);
    // "Did we spend more than budgeted?" holds what was spent against the plan. Anything else that grew is told over time.
    const isOfPlan = about.includes('budget') && about.length > 1;
    const isOfTime = (change === 'more' || change === 'less') && !isOfPlan;
    return (rest === 'left' && isShort) || isOfTime ? undefined : ways.tell(ask);
  },
};
