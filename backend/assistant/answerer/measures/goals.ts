import { sumBy } from 'es-toolkit';
import { endOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, linkBlock } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference } from '../../tools/readMoney.ts';
import { readGoals } from '../../tools/readGoals.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { describePeriod } from '../periods.ts';
import { bold, compose, countOf, formatDay, formatMonth, tellFigure } from '../sentences.ts';
import { inWays, type Measure } from './measure.ts';
import { toSpan } from './money/side.ts';
import { OF_THINGS, tellThings } from './things.ts';

/** How a goal is doing, in words for one and for several. */
const STATUSES = [
  { status: 'completed', one: 'it is reached', several: 'Reached' },
  { status: 'ahead', one: 'it is ahead of plan', several: 'Ahead of plan' },
  { status: 'on_track', one: 'it is on track', several: 'On track' },
  { status: 'at_risk', one: 'it is at risk', several: 'At risk of missing the target date' },
];

type Goal = Awaited<ReturnType<typeof readGoals.run>>['data'][number];

const missingOf = ({ target, saved }: Goal) => (target === null ? 0 : Math.max(0, difference(target, saved)));
const sumUp = (goals: Goal[], amountOf: (goal: Goal) => number) =>
  sumBy(goals, (goal) => Math.round(amountOf(goal) * 100)) / 100;
const joinGoals = (goals: Goal[]) => joinNames(goals.map(({ name }) => toMarkdown(name)));

const read = async (
  { filters: { goals, except }, runTool }: Ask,
  span: { startDate?: string; endDate?: string } = {},
) => (await useTool(runTool, readGoals, { goals, except, ...span })).data;

/** "How much did we put toward the goals in November?" Months are counted as a whole. */
async function tellAdded(ask: Ask) {
  const [period = {}] = ask.periods;
  const { startDate, endDate = ask.today } = period;
  // "Did we reach any this year?" asks for no sum.
  if (ask.isYesOrNo && ask.about.every((each) => each === 'goals')) return undefined;
  // How much it is up is for its accounts to tell.
  if (ask.change && ask.about.length === 0) return undefined;
  const isWhole = startDate?.endsWith('-01') && (endDate === endOfMonth(endDate) || endDate >= ask.today);
  if (!isWhole) return undefined;
  const goals = await read(ask, toSpan(period));
  const added = goals.filter((goal) => goal.added);
  const parts = added.map((goal) => `${formatDollars(goal.added ?? 0)} to ${toMarkdown(goal.name)}`);
  const grown = sumUp(goals, (goal) => goal.grown ?? 0);
  const names = ask.matches.map(({ name }) => toMarkdown(name));
  const figure = {
    amount: sumUp(added, (goal) => goal.added ?? 0),
    say: (amount: number, rest = '') => `You put ${bold(amount)}${rest} toward ${joinNames(names) || 'your goals'}`,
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

function tellOne(goal: Goal, { tell, about }: Ask): Answer {
  const { name, saved, target, percent, status } = goal;
  const state = STATUSES.find((each) => each.status === status)?.one;
  const share = percent === null ? '' : ` (${percent}%)`;
  const say = (amount: number, rest = '') =>
    `For ${toMarkdown(name)} ${saved < 0 ? 'you still owe' : 'you have'} ${bold(Math.abs(amount))}${rest}`;
  const of = saved >= 0 && target ? ` of ${formatDollars(target)}${share}` : '';
  const isOpen = saved >= 0 && missingOf(goal) > 0;
  const answer = compose(name, [
    `${say(saved)}${of}${state ? `, and ${state}` : ''}.`,
    isOpen && `${formatDollars(missingOf(goal))} to go.`,
    isOpen && (tell === 'when' || about.includes('goals')) && tellOfCompletion(goal),
  ]);
  return { ...answer, figure: { amount: saved, say, when: '', isLevel: true } };
}

const tellOfStatuses = (goals: Goal[]) =>
  STATUSES.map(({ status, several }) => {
    const found = goals.filter((goal) => goal.status === status);
    return found.length > 0 && `${several}: ${joinGoals(found)}.`;
  });

/** "How are our goals doing?", "How much is missing for all of them?", "Which one is the largest?" */
async function tellGoals(ask: Ask): Promise<Answer | undefined> {
  const { rest, order, only } = ask;
  // There may be anything.
  if (ask.matches.length === 0 && !ask.about.includes('goals') && !rest && !only.includes('reached')) return undefined;
  const goals = await read(ask);
  const [goal, ...others] = goals;
  if (!goal) {
    const link = linkBlock('/goals', 'Create a goal', 'Set a target and put money toward it');
    return compose('Goals', ["You don't have any goals yet."], link);
  }
  // Of one alone none is the furthest behind.
  if (others.length === 0) return order ? undefined : tellOne(goal, ask);
  const isReached = ({ status, percent }: Goal) => status === 'completed' || (percent ?? 0) >= 100;
  if (only.includes('reached') && !order && ask.tell !== 'when') {
    const reached = goals.filter(isReached);
    const names = reached.length > 0 ? `: ${joinGoals(reached)}` : '';
    return compose('Goals', [`You have reached **${reached.length}** of ${countOf(goals.length, 'goal')}${names}.`]);
  }
  if (order === 'next') {
    const [closest] = goals.filter((each) => !isReached(each)).sort((a, b) => (b.percent ?? 0) - (a.percent ?? 0));
    return closest && { ...tellOne(closest, ask), one: closest.name };
  }
  // Of several, there is no one day.
  if (ask.tell === 'when') return undefined;
  const isOfProgress = ask.change === 'state';
  const isRanked = order !== undefined || ask.limits !== undefined;
  const asked = rest ? goals.filter((each) => missingOf(each) > 0) : goals;
  const amountOf = rest ? missingOf : ({ target, saved }: Goal) => (isRanked ? (target ?? 0) : Math.max(saved, 0));
  const things = asked.map((each) => ({
    name: each.name,
    amount: isOfProgress && isRanked ? (each.percent ?? 0) : amountOf(each),
  }));
  const sum = sumUp(asked, amountOf);
  const say = (amount: number, rest = '') =>
    rest ? `${bold(amount)}${rest} is missing for your goals` : `You have saved ${bold(amount)}${rest} for your goals`;
  const parts = things.map(({ name, amount }) => `${formatDollars(amount)} for ${toMarkdown(name)}`);
  const atRisk = goals.filter(({ status }) => status === 'at_risk');
  const answer = tellThings(ask, {
    subject: 'Goals',
    noun: 'goal',
    things,
    unit: isOfProgress && isRanked ? 'percent' : undefined,
    figure: { amount: sum, say, when: '', isLevel: true },
    whole: rest
      ? [`${bold(sum)} is missing for your goals: ${joinNames(parts)}.`]
      : [`You have saved ${bold(sum)} for ${countOf(goals.length, 'goal')}${ask.without}.`, ...tellOfStatuses(goals)],
  });
  return atRisk.length === 1 && !isRanked ? { ...answer, one: atRisk[0]?.name } : answer;
}

/** What is saved for, and how far it has come: "How much do we still need for the down payment?" */
export const goals: Measure = {
  noun: 'goals',
  examples: ['How are my savings goals doing?'],
  marks: ['about goals', 'rest left', 'tell held', 'only reached'],
  names: ['goal'],
  own: ['goal'],
  ...inWays(
    ['about goals', 'about saving', 'about transfers', 'about payments', 'tell sum', 'tell held', 'except'],
    [
      { asks: ['period'], answers: ['change more'], tell: tellAdded },
      {
        answers: [...OF_THINGS, 'rest left', 'change state', 'share any', 'order next', 'only reached'],
        tell: tellGoals,
      },
      // When one was reached isn't known.
      {
        asks: ['tell when'],
        answers: ['only reached'],
        tell: async (ask) => (ask.isPast ? undefined : tellGoals(ask)),
      },
    ],
  ),
};
