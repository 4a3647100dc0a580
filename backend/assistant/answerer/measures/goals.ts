import { maxBy } from 'es-toolkit';
import { shiftDay } from '../../../frame/dates.ts';
import { countMonths, endOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, linkBlock } from '../../blocks/blocks.ts';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { lookUpName } from '../../tools/lookUpName.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import { readGoals } from '../../tools/readGoals.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { describePeriod, type Period } from '../periods.ts';
import {
  bold,
  compose,
  countOf,
  formatDay,
  formatMonth,
  listAmounts,
  nameAll,
  tellFigure,
  type Sentence,
} from '../sentences.ts';
import { inWays, type Measure } from './measure.ts';
import { toSpan } from './money/side.ts';
import { reckon, toMonths, toPace, toPrice } from './plans.ts';
import { OF_THINGS, tellThings } from './things.ts';

/** How a goal is doing. */
const STATUSES = { completed: 'reached', ahead: 'ahead of plan', on_track: 'on track', at_risk: 'at risk' } as const;

type Goal = Awaited<ReturnType<typeof readGoals.run>>['data'][number];

const missingOf = ({ target, saved }: Goal) => (target === null ? 0 : Math.max(0, difference(target, saved)));

const read = async (
  { filters: { goals, except }, runTool }: Ask,
  span: { startDate?: string; endDate?: string } = {},
) => (await useTool(runTool, readGoals, { goals, except, ...span })).data;

/** "How much did we put toward the goals in November?" Months are counted as a whole. */
async function tellAdded(ask: Ask) {
  const { change, periods, than, today } = ask;
  // What there is more "than last month" came since, and what there is more by itself within a year.
  const [{ endDate: before = endOfMonth(shiftDay(today, { years: -1 })) } = {}] = than.periods;
  const [asked = { startDate: shiftDay(before, { days: 1 }), endDate: endOfMonth(today) }]: Period[] = periods;
  const [period = asked] = asked.beside ?? [];
  const { startDate, endDate = today } = period;
  const isWhole = startDate?.endsWith('-01') && (endDate === endOfMonth(endDate) || endDate >= today);
  // How much it is up is for its accounts to tell, and how it does now by how far it has come.
  const isOfOther = (change ?? than.periods[0]) && ask.about.join() !== 'goals';
  if (!isWhole || (periods[0] && than.periods[0]) || (change === 'state' ? endDate >= today : isOfOther))
    return undefined;
  const goals = await read(ask, toSpan(period));
  const added = goals.filter((goal) => goal.added);
  const grown = sumDollars(goals, (goal) => goal.grown ?? 0);
  const figure = {
    amount: sumDollars(added, (goal) => goal.added ?? 0),
    say: (amount: number, rest = '') => `You put ${bold(amount)}${rest} toward ${nameAll(ask.matches) || 'your goals'}`,
    when: describePeriod(period, today),
  };
  const parts = added.map((goal) => `${formatDollars(goal.added ?? 0)} to ${toMarkdown(goal.name)}`);
  const answer = compose('Goals', [
    tellFigure(figure),
    added.length > 1 && `That is ${joinNames(parts)}.`,
    grown !== figure.amount && `With what investments gained or lost it is ${formatDollars(grown)}.`,
  ]);
  return { ...answer, figure };
}

/** What is saved for retirement may be more than what its goal counts. */
async function tellOfAccounts({ name, saved }: Goal, { runTool }: Ask) {
  const { matches } = (await useTool(runTool, lookUpName, { name, kinds: ['accountType'] })).data;
  const [type, another] = matches;
  if (!type || another) return undefined;
  const { assets } = (await useTool(runTool, listBalances, { types: [type.id] })).data;
  return assets > saved && `All of your ${type.name} hold ${bold(assets)}.`;
}

/** "How much do we have to save each month?", "What if we put in 100 more a month?", "or 5,000 now?" */
function tellOfPlan(goal: Goal, ask: Ask): Sentence[] {
  const { by, only, today } = ask;
  const [pace = 0, once = 0] = [toPace(ask), toPrice(ask)];
  const isBeside = pace === 0 || only.includes('extra');
  // Where nothing changes, it is until the target date, or the one that was named.
  const months =
    by === 'month' || by === 'anything' ? (toMonths(ask) ?? countMonths(today, goal.targetDate ?? today)) : undefined;
  const plan = pace + once > 0 ? { pace: pace + (isBeside ? (goal.planned ?? 0) : 0) } : { months };
  return [
    once > 0 && `With ${formatDollars(once)} more you would have ${bold(difference(goal.saved, -once))}.`,
    reckon({ ...plan, amount: difference(missingOf(goal), once) }, today),
  ];
}

/** How far one goal has come, and when it is reached. */
async function tellOne(goal: Goal, ask: Ask): Promise<Answer> {
  const { name, saved, target, percent, status, targetDate, forecastDate } = goal;
  const say = (amount: number, rest = '') =>
    `For ${toMarkdown(name)} ${saved < 0 ? 'you still owe' : 'you have'} ${bold(Math.abs(amount))}${rest}`;
  const of = saved >= 0 && target ? ` of ${formatDollars(target)}${percent === null ? '' : ` (${percent}%)`}` : '';
  const state = STATUSES[status as keyof typeof STATUSES] as string | undefined;
  const isOpen = saved >= 0 && missingOf(goal) > 0;
  const plan = forecastDate
    ? `As planned, you reach it in ${formatMonth(forecastDate)}`
    : 'Nothing is planned for it that would reach the target';
  const answer = compose(name, [
    ...(isOpen ? tellOfPlan(goal, ask) : []),
    `${say(saved)}${of}${state ? `, and it is ${state}` : ''}.`,
    isOpen && `${formatDollars(missingOf(goal))} to go.`,
    await tellOfAccounts(goal, ask),
    isOpen && `${plan}${targetDate ? `; the target date is ${formatDay(targetDate)}` : ''}.`,
  ]);
  return { ...answer, one: name, figure: { amount: saved, say, when: '', isLevel: true } };
}

const isReached = ({ status, percent }: Goal) => status === 'completed' || (percent ?? 0) >= 100;

/** "How are our goals doing?", "How much is missing for all of them?", "Which one is the largest?" */
async function tellGoals(ask: Ask): Promise<Answer | undefined> {
  const { matches, about, rest, order, only, tell, limits, change, without } = ask;
  if (
    // "The house" is a goal only for who saves for it.
    (matches.some(({ isUsual }) => isUsual) && !about.includes('saving') && !about.includes('goals')) ||
    // What there was earlier isn't known, and neither is when one was reached.
    ask.periods.some(({ endDate = '' }) => endDate < ask.today) ||
    (tell === 'when' && ask.isPast) ||
    // There may be anything, and what is left without a name is of the budget.
    (matches.length === 0 && !about.includes('goals') && !only.includes('reached'))
  )
    return undefined;
  const goals = await read(ask);
  const [goal, ...others] = goals;
  if (!goal) {
    const link = linkBlock('/goals', 'Create a goal', 'Set a target and put money toward it');
    return compose('Goals', ["You don't have any goals yet."], link);
  }
  // Of one alone none is the furthest behind, and of several there is no one day.
  if (others.length === 0) return order ? undefined : tellOne(goal, ask);
  if (tell === 'when') return undefined;
  const open = goals.filter((each) => !isReached(each));
  const closest = order === 'next' && maxBy(open, ({ percent }) => percent ?? 0);
  if (closest) return tellOne(closest, ask);
  const isOfProgress = order === 'worst' || order === 'best' || (order && change === 'state');
  const isRanked = order !== undefined || limits !== undefined;
  const things = (rest ? open : goals).map((each) => {
    const { name, saved, target, percent, status } = each;
    const state = STATUSES[status as keyof typeof STATUSES] as string | undefined;
    return {
      name,
      state,
      text: isOfProgress
        ? `${toMarkdown(name)} (${[`${percent ?? 0}%`, state].filter(Boolean).join(', ')})`
        : undefined,
      amount: (isOfProgress ? percent : rest ? missingOf(each) : isRanked ? target : Math.max(saved, 0)) ?? 0,
    };
  });
  const say = (amount: number, more = '') =>
    (rest ? `${bold(amount)}${more} is missing` : `You have saved ${bold(amount)}${more}`) +
    ` for your goals${without}`;
  const figure = { amount: sumDollars(things, ({ amount }) => amount), say, when: '', isLevel: true };
  const reached = goals.length - open.length;
  return tellThings(ask, {
    subject: 'Goals',
    noun: 'goal',
    things,
    unit: isOfProgress ? 'percent' : undefined,
    isOfState: !isRanked && !rest,
    figure,
    whole: [
      only.includes('reached') && `You have reached **${reached}** of ${countOf(goals.length, 'goal')}.`,
      `${say(figure.amount)}: ${listAmounts(things, ({ amount, state }) => [formatDollars(amount), state].filter(Boolean).join(', '))}.`,
    ],
  });
}

/** What is saved for, and how far it has come: "How much do we still need for the down payment?" */
export const goals: Measure = {
  noun: 'goals',
  examples: ['How are my savings goals doing?'],
  marks: ['about goals', 'about saving', 'rest left', 'tell held', 'only reached'],
  names: ['goal'],
  own: ['goal'],
  ...inWays(
    [
      ...(['about goals', 'about saving', 'about transfers', 'about payments'] as const),
      ...(['tell sum', 'tell held', 'except', 'period', 'later', 'only reached', 'only coming'] as const),
    ],
    [
      {
        asks: ['period', 'change more', 'change less', 'change any'],
        answers: ['than', 'change state'],
        tell: tellAdded,
      },
      {
        asks: ['rest left', 'pace', 'only extra', 'only supposed'],
        answers: ['by month', 'tell average', 'tell when', 'change state', ...OF_THINGS],
        tell: tellGoals,
      },
      {
        answers: [
          ...([
            'order worst',
            'order best',
            'order next',
            'rest left',
            'change state',
            'change any',
            'share any',
          ] as const),
          ...(['only covered', 'tell when', 'against', ...OF_THINGS] as const),
        ],
        tell: tellGoals,
      },
    ],
  ),
};
