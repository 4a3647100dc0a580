import { sortBy, upperFirst } from 'es-toolkit';
import { addMonths, countMonths, endOfMonth, startOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import { readMonthBudget } from '../../tools/readMonthBudget.ts';
import type { Answer } from '../../types.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { chooseNearest, describeWhole, unitOf, usualYear } from '../periods.ts';
import { bold, compose, countOf, formatMonth, listAmounts, type Sentence } from '../sentences.ts';
import type { Ask } from '../ask.ts';
import type { Measure } from './measure.ts';
import { PER_MONTH } from './plans.ts';
import { OF_THINGS, tellThings } from './things.ts';

const SHOWN_ROWS = 3;
const MAX_MONTHS = 24;

type Row = Awaited<ReturnType<typeof readMonthBudget.run>>['data']['rows'][number];
type Figures = Pick<Row, 'planned' | 'actual' | 'remaining'>;

const addUp = (rows: Figures[]): Figures => {
  const sumOf = (key: keyof Figures) => sumDollars(rows, (row) => row[key]);
  return { planned: sumOf('planned'), actual: sumOf('actual'), remaining: sumOf('remaining') };
};

/** "How much is left?" is answered by that first, and "What's our budget?" by what was planned. */
function describe(budget: string, { planned, actual, remaining }: Figures, isOfRest: boolean) {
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
}

/** "Budget for Groceries", or what these count in where they have none of their own. */
function nameBudget({ matches, only }: Ask, rows: Row[]) {
  const isShared = rows.some(({ sharedBy }) => sharedBy.length > 0);
  const isFlexible = isShared && rows.every(({ kind }) => kind === 'flexible');
  if (only.includes('flexible') || isFlexible) return 'flexible budget';
  const named = isShared ? rows.map((row) => ({ ...row, kind: 'category' as const })) : matches;
  return `budget${describeNames(named, { category: 'for', group: 'for' })}`;
}

/** The budgets of a month that were asked for, with what they come to. */
export async function readBudget(ask: Ask, month: string) {
  const { about, only, matches, filters, runTool } = ask;
  const categories = only.includes('flexible') ? ['flexible'] : filters.categories;
  // "How much have I got left for fun?" is about no income.
  const kind = about.includes('income') && matches.every(({ type }) => type === 'income') ? 'income' : undefined;
  const { data, blocks } = await useTool(runTool, readMonthBudget, { month, kind, categories });
  const isIncome = (kind ?? categories) !== undefined && data.rows.every(({ type }) => type === 'income');
  const figures = categories ? addUp(data.rows) : ((kind ? data.income : data.expenses) ?? addUp([]));
  return { ...data, blocks, figures, isIncome, budget: nameBudget(ask, data.rows) };
}

/** A budget is that of a month. "Ever" is about as many as are looked at. */
function listMonths({ periods, only, against, by, tell, rest, isYesOrNo, isPast, today }: Ask) {
  // "Did we stay within it every month?", "Is it realistic?"
  const isJudged = (only.includes('covered') || against) && tell !== 'held' && !rest;
  const isOfEach =
    isJudged || tell === 'often' || (by === 'month' && (isYesOrNo || rest === 'over' || tell === 'count'));
  const asked = chooseNearest({ periods, isPast, today });
  // What is left "before the end of the month" is left now.
  const period = asked && (isPast || !asked.isUpTo) ? asked : isOfEach ? usualYear(today) : { startDate: today };
  const { startDate = addMonths(today, 1 - MAX_MONTHS), endDate = today } = period;
  // What is to come of a year isn't spent yet.
  const last = startOfMonth(startDate <= today && endDate > today ? today : endDate);
  const count = countMonths(startOfMonth(startDate), last) + 1;
  return Array.from({ length: Math.min(count, MAX_MONTHS) }, (_, index) => addMonths(last, -index)).reverse();
}

/** "Have we ever gone over the grocery budget?", "our restaurant budget in October and November" */
async function tellMonths(ask: Ask, months: string[]) {
  const found = await Promise.all(
    months.map(async (month) => {
      const { budget, figures } = await readBudget(ask, month);
      return { month, name: formatMonth(month), budget: `your ${budget}`, ...figures };
    }),
  );
  const planned = found.filter((each) => each.planned > 0);
  const [first, last] = [planned[0], planned.at(-1)];
  if (!first || !last || ask.about.includes('income')) return undefined;
  const over = planned.filter(({ remaining }) => remaining < 0);
  const all = addUp(planned);
  const when = describeWhole({ startDate: first.month, endDate: endOfMonth(last.month) }, ask.today);
  const answer = compose('Budget', [
    over.length > 0
      ? `You were over ${last.budget} in **${over.length}** of ${countOf(planned.length, 'month')}: ${listAmounts(over, ({ remaining }) => -remaining)}.`
      : `You were within ${last.budget} in ${planned.length > 1 ? `each of ${countOf(planned.length, 'month')}` : first.name}.`,
    `${upperFirst(when)}, ${formatDollars(all.actual)} was spent of ${formatDollars(all.planned)} planned.`,
  ]);
  return { ...answer, parts: over.map(({ name, remaining }) => ({ name, amount: -remaining })) };
}

/** What each budget has left or is over, or else what it is, the largest first. */
const toThings = (rows: Row[], rest: Ask['rest']) =>
  sortBy(
    rows
      .filter(({ kind, type }) => kind !== 'flexible' && type === 'expense')
      .map(({ name, planned, remaining }) => ({
        name,
        amount: rest ? remaining * (rest === 'over' ? -1 : 1) : planned,
      }))
      .filter(({ amount }) => amount > 0),
    [({ amount }) => -amount],
  );

/** Beside all of a month, the budgets that are over. */
function tellOfAll(rows: Row[]): Sentence[] {
  const flexible = rows.find(({ kind }) => kind === 'flexible');
  const over = toThings(rows, 'over');
  const most = over.length > SHOWN_ROWS ? ', most of all' : ':';
  return [
    flexible &&
      `Your flexible budget ${flexible.remaining < 0 ? `is ${bold(-flexible.remaining)} over` : `has ${bold(flexible.remaining)} left`}.`,
    over.length > 0 &&
      `${countOf(over.length, 'budget')} ${over.length > 1 ? 'are' : 'is'} over${most} ${listAmounts(over.slice(0, SHOWN_ROWS), ({ amount }) => amount)}.`,
  ];
}

/** What has no budget of its own counts in one that several share. */
const tellOfShared = (rows: Row[]): Sentence[] =>
  rows.map(
    ({ name, sharedBy }) =>
      sharedBy.length > 0 &&
      `${joinNames(sharedBy.map(toMarkdown))} ${sharedBy.length > 1 ? 'have no budgets of their own and count' : 'has no budget of its own and counts'} in ${toMarkdown(name)}.`,
  );

/** "How much is left for groceries?", "Where are we over by more than $20?", "the biggest budget" */
async function tellBudget(ask: Ask): Promise<Answer | undefined> {
  const { matches, excepted, only, by, order, change, isYesOrNo } = ask;
  const months = listMonths(ask);
  const [month = ask.today, another] = months;
  const isOfParts = by === 'category' || by === 'anything';
  // Of several that are still to come, there is nothing to tell yet.
  if (another) return month > ask.today || isOfParts ? undefined : tellMonths(ask, months);
  const { hasBudget, rows, figures, isIncome, budget, blocks } = await readBudget(ask, month);
  const when = `in ${formatMonth(month)}`;
  if (!hasBudget) return compose('Budget', ["You haven't made a budget yet."], blocks);
  if (rows.length === 0) return compose('Budget', [`You have no ${budget} ${when}.`], blocks);
  // "Did we spend more than budgeted?", "What do we spend the most on compared to the budget?"
  const isSpent = ask.about.includes('spending');
  const rest = change === 'more' || order === 'worst' || (order === 'most' && isSpent) ? 'over' : ask.rest;
  const isOfOne = matches.length > 0 || only.includes('flexible');
  // Of one alone none is the worst, and what is left without one is for two answers to tell.
  if (order && (isOfOne || by === 'month')) return undefined;
  if (isOfOne ? isOfParts && rest === 'over' : excepted.length > 0) return undefined;
  // What is spent on interest isn't what was to be earned by it.
  if (isIncome && isSpent) return undefined;
  const things = toThings(rows, rest);
  const { planned, actual, remaining } = figures;
  // A month's plan is told by the week and the year as well.
  const per = by && PER_MONTH[by];
  // "Are we over?", "Did we stay within it?"
  const isJudged = isYesOrNo && !ask.isChoice && !only.includes('coming') && (rest === 'over' || change === 'less');
  const say = (amount: number, more = '') => `You have ${bold(amount)}${more} left in your ${budget}`;
  const answer = tellThings(
    { ...ask, by: undefined, order: order === 'worst' ? 'most' : order, limits: isOfOne ? undefined : ask.limits },
    {
      subject: 'Budget',
      noun: rest === 'over' ? 'overspent budget' : rest ? 'remaining budget' : 'budget',
      things,
      which: ` ${when}`,
      figure: { amount: remaining, say, when },
      whole:
        isOfParts && rest && !isOfOne
          ? undefined
          : [
              per !== undefined && `Your ${budget} comes to ${bold(planned / per)} a ${by}.`,
              isJudged && (remaining < 0 === (rest === 'over') ? 'Yes.' : 'No.'),
              isIncome
                ? `You have earned ${bold(actual)} of the ${formatDollars(planned)} in your ${budget} ${when}.`
                : describe(`your ${budget} ${when}`, figures, isJudged || rest !== undefined),
              ...(isOfOne ? tellOfShared(rows) : tellOfAll(rows)),
            ],
      show: (shown) => (shown === things ? blocks : []),
    },
  );
  // Those that are over don't add up to what is left.
  return { ...answer, parts: isOfParts ? answer.parts : undefined };
}

/** What a month's plan leaves: "How much is left for groceries?", "Where are we over?" */
export const budget: Measure = {
  noun: 'the budget',
  examples: ['How much is left in my budget?', 'Which categories are over budget?'],
  marks: ['about budget', 'about saving', 'rest left', 'tell limit', 'only flexible', 'only coming', 'later'],
  names: ['group', 'category'],
  answers: [
    ...(['about payments', 'about spending', 'about income', 'tell average', 'tell count', 'tell often'] as const),
    ...(['tell used', 'rest', 'period', 'later', 'change more', 'change less', 'change state', 'share any'] as const),
    ...(['by category', 'by week', 'by month', 'by year', 'order worst', 'only covered'] as const),
    ...(['against', ...OF_THINGS] as const),
  ],
  async tell(ask) {
    const { about, tell, by, rest, change, periods, matches, parts } = ask;
    const isToCome = parts.includes('later') && matches.length === 0;
    // What is left of a day or a week, or will be of a month, is for what is free to spend, and so is "Can I spend 200?"
    const isShort =
      isToCome ||
      by === 'day' ||
      (!ask.order && ask.count !== undefined) ||
      (ask.isYesOrNo && ask.sumLimits?.max !== undefined) ||
      periods.some((period) => ['day', 'week'].includes(unitOf(period) ?? ''));
    // What is cheaper, and an average without months, is told of spending.
    const isOfSpending =
      (tell === 'average' && !by) ||
      ((change === 'more' || change === 'less') && (rest === 'left' || !about.includes('budget')));
    const isOfMoney = (rest === 'left' && isShort) || (isToCome && !about.includes('budget'));
    // What is put aside "for travel" is what its budget has left.
    const isSaved = about.includes('saving');
    if (isOfSpending || isOfMoney || (isSaved && !ask.leads.includes('for'))) return undefined;
    return tellBudget(isSaved ? { ...ask, rest: 'left' } : ask);
  },
};
