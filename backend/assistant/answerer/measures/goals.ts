import { maxBy, upperFirst } from 'es-toolkit';
import { countMonths, endOfMonth, startOfMonth } from '../../../frame/months.ts';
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
import { describePeriod } from '../periods.ts';
import { bold, compose, countOf, formatDay, formatMonth, nameAll, tellFigure, type Sentence } from '../sentences.ts';
import { inWays, type Measure } from './measure.ts';
import { toSpan } from './money/side.ts';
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
  const [period = {}] = ask.periods;
  const { startDate, endDate = ask.today } = period;
  // How much it is up is for its accounts to tell.
  if (ask.change && ask.about.length === 0) return undefined;
  const isWhole = startDate?.endsWith('-01') && (endDate === endOfMonth(endDate) || endDate >= ask.today);
  if (!isWhole) return undefined;
  const goals = await read(ask, toSpan(period));
  const added = goals.filter((goal) => goal.added);
  const parts = added.map((goal) => `${formatDollars(goal.added ?? 0)} to ${toMarkdown(goal.name)}`);
  const grown = sumDollars(goals, (goal) => goal.grown ?? 0);
  const figure = {
    amount: sumDollars(added, (goal) => goal.added ?? 0),
    say: (amount: number, rest = '') => `You put ${bold(amount)}${rest} toward ${nameAll(ask.matches) || 'your goals'}`,
    when: describePeriod(period, ask.today),
  };
  const answer = compose('Goals', [
    tellFigure(figure),
    added.length > 1 && `That is ${joinNames(parts)}.`,
    grown !== figure.amount && `With what investments gained or lost it is ${formatDollars(grown)}.`,
  ]);
  return { ...answer, figure };
}

/** "When will we reach it?" */
function tellOfCompletion({ targetDate, forecastDate }: Goal) {
  const plan = forecastDate
    ? `As planned, you reach it in ${formatMonth(forecastDate)}`
    : 'Nothing is planned for it that would reach the target';
  return `${plan}${targetDate ? `; the target date is ${formatDay(targetDate)}` : ''}.`;
}

const isReached = ({ status, percent }: Goal) => status === 'completed' || (percent ?? 0) >= 100;

/** "How much do we have to save each month?" */
function tellOfPace(goal: Goal, today: string) {
  const months = goal.targetDate ? countMonths(startOfMonth(today), startOfMonth(goal.targetDate)) : 0;
  const pace = Math.ceil((missingOf(goal) * 100) / months) / 100;
  return months > 0 && `That takes ${bold(pace)} a month until ${formatMonth(goal.targetDate ?? '')}.`;
}

/** What is saved for retirement may be more than what its goal counts. */
async function tellOfAccounts({ name, saved }: Goal, { runTool }: Ask) {
  const { matches } = (await useTool(runTool, lookUpName, { name, kinds: ['accountType'] })).data;
  const [type, another] = matches;
  if (!type || another) return undefined;
  const { assets } = (await useTool(runTool, listBalances, { types: [type.id] })).data;
  return assets > saved && `All of your ${type.name} hold ${bold(assets)}.`;
}

function tellOne(goal: Goal, { tell, about, by, today }: Ask, ofAccounts?: Sentence): Answer {
  const { name, saved, target, percent } = goal;
  const say = (amount: number, rest = '') =>
    `For ${toMarkdown(name)} ${saved < 0 ? 'you still owe' : 'you have'} ${bold(Math.abs(amount))}${rest}`;
  const of = saved >= 0 && target ? ` of ${formatDollars(target)}${percent === null ? '' : ` (${percent}%)`}` : '';
  const state = STATUSES[goal.status as keyof typeof STATUSES] as string | undefined;
  const isOpen = saved >= 0 && missingOf(goal) > 0;
  const answer = compose(name, [
    isOpen && by === 'month' && tellOfPace(goal, today),
    `${say(saved)}${of}${state ? `, and it is ${state}` : ''}.`,
    isOpen && `${formatDollars(missingOf(goal))} to go.`,
    ofAccounts,
    isOpen && (tell === 'when' || about.includes('goals')) && tellOfCompletion(goal),
  ]);
  return { ...answer, one: name, figure: { amount: saved, say, when: '', isLevel: true } };
}

/** "How are our goals doing?", "How much is missing for all of them?", "Which one is the largest?" */
async function tellGoals(ask: Ask): Promise<Answer | undefined> {
  const { rest, order, only, tell, limits, without } = ask;
  // "The house" is a goal only for who saves for it.
  if (ask.matches.some(({ isUsual }) => isUsual) && !ask.about.some((each) => each === 'saving' || each === 'goals'))
    return undefined;
  // When one was reached isn't known.
  if (tell === 'when' && ask.isPast) return undefined;
  // There may be anything, and what is left without a name is of the budget.
  if (ask.matches.length === 0 && !ask.about.includes('goals') && !only.includes('reached')) return undefined;
  const goals = await read(ask);
  const [goal, ...others] = goals;
  if (!goal) {
    const link = linkBlock('/goals', 'Create a goal', 'Set a target and put money toward it');
    return compose('Goals', ["You don't have any goals yet."], link);
  }
  // Of one alone none is the furthest behind.
  if (others.length === 0) return order ? undefined : tellOne(goal, ask, await tellOfAccounts(goal, ask));
  if (order === 'next') {
    const closest = maxBy(
      goals.filter((each) => !isReached(each)),
      ({ percent }) => percent ?? 0,
    );
    return closest && tellOne(closest, ask);
  }
  // Of several, there is no one day.
  if (tell === 'when') return undefined;
  const reached = goals.filter(isReached);
  const isRanked = order !== undefined || limits !== undefined;
  const isOfProgress = isRanked && (ask.change === 'state' || order === 'worst' || order === 'best');
  const asked = rest ? goals.filter((each) => missingOf(each) > 0) : goals;
  const amountOf = (each: Goal) =>
    isOfProgress
      ? (each.percent ?? 0)
      : rest
        ? missingOf(each)
        : isRanked
          ? (each.target ?? 0)
          : Math.max(each.saved, 0);
  const sum = sumDollars(asked, amountOf);
  const say = (amount: number, more = '') =>
    rest ? `${bold(amount)}${more} is missing for your goals` : `You have saved ${bold(amount)}${more} for your goals`;
  const states = Object.entries(STATUSES).map(([status, state]) => {
    const found = goals.filter((each) => each.status === status);
    return found.length > 0 && `${upperFirst(state)}: ${nameAll(found)}.`;
  });
  const answer = tellThings(ask, {
    subject: 'Goals',
    noun: 'goal',
    things: asked.map((each) => ({ name: each.name, amount: amountOf(each) })),
    unit: isOfProgress ? 'percent' : undefined,
    figure: { amount: sum, say, when: '', isLevel: true },
    whole: only.includes('reached')
      ? [
          `You have reached **${reached.length}** of ${countOf(goals.length, 'goal')}${reached.length > 0 ? `: ${nameAll(reached)}` : ''}.`,
        ]
      : rest
        ? [
            `${say(sum)}: ${joinNames(asked.map((each) => `${formatDollars(missingOf(each))} for ${toMarkdown(each.name)}`))}.`,
          ]
        : [`You have saved ${bold(sum)} for ${countOf(goals.length, 'goal')}${without}.`, ...states],
  });
  const [late, another] = goals.filter(({ status }) => status === 'at_risk');
  return late && !another ? { ...answer, one: late.name } : answer;
}

/** What is saved for, and how far it has come: "How much do we still need for the down payment?" */
export const goals: Measure = {
  noun: 'goals',
  examples: ['How are my savings goals doing?'],
  marks: ['about goals', 'rest left', 'tell held', 'only reached'],
  names: ['goal'],
  own: ['goal'],
  ...inWays(
    [
      ...(['about goals', 'about saving', 'about transfers', 'about payments'] as const),
      ...(['tell sum', 'tell held', 'except'] as const),
    ],
    [
      { asks: ['period'], answers: ['change more'], tell: tellAdded },
      { asks: ['rest left'], answers: ['by month', 'tell average'], tell: tellGoals },
      {
        answers: [
          ...(['order worst', 'order best', 'order next', 'rest left', 'change state', 'share any'] as const),
          ...(['only covered', 'only reached', 'only coming', 'tell when', 'period', 'later'] as const),
          ...OF_THINGS,
        ],
        tell: tellGoals,
      },
    ],
  ),
};
