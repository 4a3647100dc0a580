import { sortBy, upperFirst } from 'es-toolkit';
import { addMonths } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { sumDollars } from '../../tools/readMoney.ts';
import { readMonthBudget } from '../../tools/readMonthBudget.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { chooseNearest, describeWhole, listSpans, unitOf, usualYear } from '../periods.ts';
import { hasDirection } from '../request.ts';
import { bold, compose, countOf, formatGap, formatMonth, listAmounts, nameAll } from '../sentences.ts';
import type { Measure } from './measure.ts';
import { PER_MONTH } from './plans.ts';
import { OF_THINGS, tellThings } from './things.ts';

const SHOWN_ROWS = 3;
const MAX_MONTHS = 24;

type Row = Awaited<ReturnType<typeof readMonthBudget.run>>['data']['rows'][number];
type Month = ReturnType<typeof listSpans>[number];
type Figures = Pick<Row, 'planned' | 'carried' | 'actual' | 'remaining' | 'leftOut'>;

const addUp = (rows: Figures[]): Figures => {
  const sumOf = (key: keyof Figures) => sumDollars(rows, (row) => row[key]);
  return {
    planned: sumOf('planned'),
    carried: sumOf('carried'),
    actual: sumOf('actual'),
    remaining: sumOf('remaining'),
    leftOut: sumOf('leftOut'),
  };
};

/** "You have **$5.00** left in your budget for Pets" */
export const sayLeft = (left: number, budget: string) =>
  `You ${left < 0 ? `are ${bold(-left)} over` : `have ${bold(left)} left in`} your ${budget}`;

/** Why what was spent doesn't lessen what is left, or the other way round. */
function tellLeftOut({ planned, carried, leftOut }: Figures) {
  if (planned + carried === 0 || leftOut === 0) return undefined;
  return leftOut > 0
    ? `The budget leaves out ${formatDollars(leftOut)} that became known later.`
    : `The budget still counts ${formatDollars(-leftOut)} that no longer shows up.`;
}

/** "How much is left?" is answered by that first, and "What's our budget?" by what was planned. */
function describe(budget: string, { planned, carried, actual, remaining }: Figures, isOfRest: boolean, verb: string) {
  const done = `${formatDollars(actual)} ${verb}`;
  const used = planned > 0 ? ` (${Math.round((100 * actual) / planned)}%)` : '';
  const more = carried === 0 ? '' : `, with ${formatGap(carried)} from earlier months`;
  return isOfRest
    ? `${sayLeft(remaining, budget)}: ${done} of ${formatDollars(planned)} planned${used}${more}.`
    : `Your ${budget} is ${bold(planned)}: ${done}${used}, ${bold(Math.abs(remaining))} ${remaining < 0 ? 'over' : 'left'}${more}.`;
}

/** "Budget for Groceries", or what these count in where they have none of their own. */
function nameBudget({ matches }: Ask, rows: Row[]) {
  if (rows.every(({ kind }) => kind === 'flexible')) return 'flexible budget';
  const named = rows.some(({ sharedBy }) => sharedBy.length > 0) ? rows : matches;
  return named.length > 0 ? `budget for ${nameAll(named)}` : 'budget';
}

/** The budgets of a month that were asked for, with what they come to. */
export async function readBudget(ask: Ask, month: string) {
  const { about, only, matches, filters, runTool } = ask;
  const categories = only.includes('flexible') ? ['flexible'] : filters.categories;
  // "How much have I got left for fun?" is about no income.
  const isIncome = matches.length > 0 ? matches.every(({ type }) => type === 'income') : about.includes('income');
  const kind = isIncome ? 'income' : undefined;
  const { data, blocks } = await useTool(runTool, readMonthBudget, { month, kind, categories });
  const total = isIncome ? data.income : data.expenses;
  const figures = categories || !total ? addUp(data.rows) : total;
  return { ...data, blocks, figures, isIncome, budget: nameBudget(ask, data.rows) };
}

const isOfParts = (by: Ask['by']) => by === 'category' || by === 'anything';

/** Whether it held: "Are we over?", "Did we stay within it?" */
const isOfLimit = ({ rest, change }: Ask) => rest === 'over' || rest === 'kept' || change === 'less';

/** A budget is that of a month. "Ever" is about as many as are looked at. */
function listMonths(ask: Ask) {
  const { only, by, tell, today } = ask;
  const isOfEach = only.includes('covered') || tell === 'often' || (by === 'month' && isOfLimit(ask));
  const period = chooseNearest(ask) ?? (isOfEach ? usualYear(today) : { startDate: today });
  const { startDate = addMonths(today, 1 - MAX_MONTHS), endDate = today } = period;
  // What is to come of a year isn't spent yet.
  const last = startDate > today ? endDate : today;
  return listSpans({ startDate, endDate }, 'month', last).slice(-MAX_MONTHS);
}

/** "Have we ever gone over the grocery budget?", "our restaurant budget in October and November" */
async function tellMonths(ask: Ask, months: Month[]) {
  const read = months.map(async (month) => ({ ...month, ...(await readBudget(ask, month.startDate)) }));
  const planned = (await Promise.all(read)).filter(({ figures }) => figures.planned > 0);
  const [first, last] = [planned[0], planned.at(-1)];
  if (!first || !last) return undefined;
  const all = addUp(planned.map(({ figures }) => figures));
  const over = planned
    .map(({ startDate, figures }) => ({ name: formatMonth(startDate), amount: -figures.remaining }))
    .filter(({ amount }) => amount > 0);
  const list = over.length > 0 ? `: ${listAmounts(over, ({ amount }) => amount)}` : '';
  const when = describeWhole({ startDate: first.startDate, endDate: last.endDate }, ask.today);
  const answer = compose('Budget', [
    `You were over your ${last.budget} in **${over.length}** of ${countOf(planned.length, 'month')}${list}.`,
    `${upperFirst(when)}, ${formatDollars(all.actual)} was spent of ${formatDollars(all.planned)} planned.`,
  ]);
  return { ...answer, parts: over };
}

/** What each budget has left or is over, or else what it is, the largest first. */
function toThings(rows: Row[], rest: Ask['rest']) {
  const things = rows
    .filter(({ type }) => type === 'expense')
    .map(({ name, planned, remaining }) => ({
      name,
      amount: rest === 'over' ? -remaining : rest ? remaining : planned,
    }));
  return sortBy(things, [({ amount }) => -amount]).filter(({ amount }) => amount > 0);
}

const tellFlexible = ({ kind, remaining }: Row) => kind === 'flexible' && `${sayLeft(remaining, 'flexible budget')}.`;

/** Beside all of a month, the budgets that are most over. */
function tellMostOver(rows: Row[]) {
  const own = rows.filter(({ kind }) => kind !== 'flexible');
  const over = toThings(own, 'over').slice(0, SHOWN_ROWS);
  return over.length > 0 && `Most over budget: ${listAmounts(over, ({ amount }) => amount)}.`;
}

/** What has no budget of its own counts in one that several share. */
const tellShared = ({ name, sharedBy }: Row) =>
  sharedBy.length > 0 && `This is all of ${toMarkdown(name)}, which includes ${joinNames(sharedBy.map(toMarkdown))}.`;

/** What the budget's page calls "Left to budget". */
async function tellLeftToBudget(ask: Ask, month: string) {
  const { hasBudget, income, expenses, goals, debts, leftToBudget, blocks } = await readBudget(ask, month);
  if (!hasBudget || !income || !expenses) return compose('Budget', ["You haven't made a budget yet."], blocks);
  const planned = [
    { name: 'spending', amount: expenses.planned },
    { name: 'goals', amount: goals },
    { name: 'debts', amount: debts },
  ].filter(({ amount }) => amount !== 0);
  const others = joinNames(planned.map(({ name, amount }) => `${formatDollars(amount)} for ${name}`));
  const left = `${bold(leftToBudget)} is left to budget in ${formatMonth(month)}`;
  const less = others && `, less ${others}`;
  return compose('Budget', [`${left}: ${formatDollars(income.planned)} of planned income${less}.`], blocks);
}

/** "How much is left for groceries?", "Where are we over by more than $20?", "the biggest budget" */
async function tellMonth(ask: Ask, month: string): Promise<Answer> {
  const { about, matches, by, order, change, isYesOrNo } = ask;
  const { hasBudget, rows, figures, isIncome, budget, blocks } = await readBudget(ask, month);
  const when = `in ${formatMonth(month)}`;
  if (!hasBudget) return compose('Budget', ["You haven't made a budget yet."], blocks);
  if (rows.length === 0) return compose('Budget', [`You have no such budget ${when}.`], blocks);
  // "Did we spend more than budgeted?", "What do we spend the most on compared to the budget?"
  const isOver = change === 'more' || order === 'worst' || (order && about.includes('spending'));
  const rest = isOver ? 'over' : ask.rest;
  const isJudged = isYesOrNo && isOfLimit({ ...ask, rest });
  const things = toThings(rows, rest);
  const say = (amount: number, more = '') => `You have ${bold(amount)}${more} left in your ${budget}`;
  // A month's plan is told by the week and the year as well.
  const per = by && PER_MONTH[by];
  const whole = [
    isJudged && (figures.remaining < 0 === (rest === 'over') ? 'Yes.' : 'No.'),
    describe(`${budget} ${when}`, figures, isJudged || rest !== undefined, isIncome ? 'earned' : 'spent'),
    tellLeftOut(figures),
    per !== undefined && `That is ${bold(figures.planned / per)} a ${by}.`,
    ...(matches.length > 0 ? rows.map(tellShared) : [...rows.map(tellFlexible), tellMostOver(rows)]),
  ];
  return tellThings(
    { ...ask, by: undefined, order: order === 'worst' ? 'most' : order },
    {
      subject: 'Budget',
      noun: rest === 'over' ? 'overspent budget' : rest ? 'remaining budget' : 'budget',
      things,
      which: ` ${when}`,
      figure: { amount: figures.remaining, say, when },
      whole: isOfParts(by) ? undefined : whole,
      show: (shown) => (shown === things ? blocks : []),
    },
  );
}

/** What a month's plan leaves: "How much is left for groceries?", "Where are we over?" */
export const budget: Measure = {
  noun: 'the budget',
  examples: ['How much is left in my budget?', 'Which categories are over budget?'],
  marks: [
    ...(['about budget', 'about saving', 'tell held', 'tell limit', 'rest left'] as const),
    ...(['only flexible', 'only coming', 'later'] as const),
  ],
  names: ['group', 'category'],
  answers: [
    ...(['about payments', 'about spending', 'about income', 'tell average', 'tell count', 'tell often'] as const),
    ...(['tell used', 'rest', 'period', 'later', 'change more', 'change less', 'change state', 'share any'] as const),
    ...(['by category', 'by week', 'by month', 'by year', 'order worst', 'only covered'] as const),
    ...(['against', ...OF_THINGS] as const),
  ],
  async tell(ask) {
    const { about, only, tell, by, order, rest, all, periods, matches, excepted, parts, leads, today } = ask;
    const isOfBudget = about.includes('budget');
    const isLeftToBudget = isOfBudget && about.includes('saving') && rest === 'left';
    // What is left of a day or a week, will be of a month, or is enough, is for what is free to spend.
    const isOfMoney =
      !isOfBudget &&
      (periods.some((period) => ['day', 'week'].includes(unitOf(period) ?? '')) ||
        parts.includes('only covered') ||
        (parts.includes('later') && matches.length === 0));
    // What is cheaper, and an average or a number without months, is told of spending.
    const isOfSpending =
      (!by && ['average', 'count'].includes(tell ?? '')) || (hasDirection(ask) && (rest === 'left' || !isOfBudget));
    // What is put aside "for travel", or there for it, is what its budget has left.
    const isOfSavings =
      !leads.includes('for') && ((about.includes('saving') && !isLeftToBudget) || (tell === 'held' && !rest));
    // Of one alone none is the worst, and what is left without one is for two answers to tell.
    const isOfOthers = matches.length > 0 ? (order ?? isOfParts(by)) : excepted.length > 0;
    // What something will cost altogether isn't in one month's plan.
    const isOfWhole = all === 'time' && only.includes('coming');
    if (isOfMoney || isOfSpending || isOfSavings || isOfOthers || isOfWhole) return undefined;
    const months = listMonths(ask);
    const [month, another] = months;
    const isWhole = matches.length === 0 && !by && !order && !ask.change;
    if (!another) return month && (isLeftToBudget && isWhole ? tellLeftToBudget : tellMonth)(ask, month.startDate);
    // Of several that are still to come, there is nothing to tell yet.
    return isOfParts(by) || another.startDate > today ? undefined : tellMonths(ask, months);
  },
};
