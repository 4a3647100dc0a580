import { maxBy } from 'es-toolkit';
import { countMonths, endOfMonth } from '../../../frame/months.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, linkBlock } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import { readGoals } from '../../tools/readGoals.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { describePeriod, usualYear } from '../periods.ts';
import {
  bold,
  compose,
  countOf,
  formatAmount,
  formatDay,
  formatMonth,
  nameAll,
  tellFigure,
  type Sentence,
} from '../sentences.ts';
import { inWays, type Measure } from './measure.ts';
import { reckon, toMonths, toPace, toPrice } from './plans.ts';
import { isPicked, OF_THINGS, tellThings } from './things.ts';

type Goal = Awaited<ReturnType<typeof readGoals.run>>['data'][number];

/** "At risk", "on track", "ahead" or "completed" */
const stateOf = ({ status }: Goal) => status?.replace('_', ' ');
const missingOf = ({ target, saved }: Goal) => (target ? Math.max(0, difference(target, saved)) : 0);

const read = async (
  { filters: { goals, except }, runTool }: Ask,
  span: { startDate?: string; endDate?: string } = {},
) => (await useTool(runTool, readGoals, { goals, except, ...span })).data;

const OF_MOVING: Ask['about'] = ['transfers', 'payments', 'saving', 'spending'];

/** "How much did we put toward the goals in November?", "How much have they grown this year?" */
async function tellAdded(ask: Ask): Promise<Answer | undefined> {
  const { periods, matches, about, change, today } = ask;
  const isOfGrowth = change !== undefined && change !== 'state';
  const { startDate, endDate = today } = periods[0] ?? (isOfGrowth ? usualYear(today) : {});
  // "Did we put in more in May?" is held against another time.
  if (!startDate?.endsWith('-01') || (isOfGrowth && about.some((each) => OF_MOVING.includes(each)))) return undefined;
  // Months are counted as a whole.
  const span = { startDate, endDate: endOfMonth(endDate) };
  const goals = await read(ask, span);
  const added = sumDollars(goals, (goal) => goal.added ?? 0);
  const earned = sumDollars(goals, (goal) => goal.earned ?? 0);
  const parts = goals.flatMap((goal) => (goal.added ? `${formatDollars(goal.added)} to ${toMarkdown(goal.name)}` : []));
  const names = nameAll(matches) || 'your goals';
  const figure = {
    amount: isOfGrowth ? sumDollars([added, earned], (each) => each) : added,
    say: (amount: number, rest = '') => {
      if (isOfGrowth) return `${bold(amount)}${rest} came to ${names}`;
      return amount < 0
        ? `You took ${bold(-amount)}${rest} out of ${names}`
        : `You put ${bold(amount)}${rest} toward ${names}`;
    },
    when: describePeriod(span, today),
  };
  const answer = compose('Goals', [
    tellFigure(figure),
    isOfGrowth && `You put in ${formatDollars(added)}.`,
    !isOfGrowth && parts.length > 1 && `That is ${joinNames(parts)}.`,
    earned !== 0 &&
      `Interest, dividends and prices ${earned > 0 ? 'added' : 'took'} ${formatDollars(Math.abs(earned))}.`,
  ]);
  return { ...answer, figure, isNothing: parts.length === 0 && earned === 0 };
}

/** "How much do we have to save each month?", "What if we put in 100 more a month?", "or 5,000 now?" */
function tellPlan(goal: Goal, ask: Ask): Sentence[] {
  const { saved, planned = 0, targetDate, forecastDate } = goal;
  const { only, today } = ask;
  const [pace = 0, once = 0] = [toPace(ask), toPrice(ask)];
  const isBeside = pace === 0 || only.includes('extra');
  const plan =
    pace + once > 0
      ? { pace: pace + (isBeside ? planned : 0) }
      : { months: toMonths(ask) ?? countMonths(today, targetDate ?? today) };
  return [
    `${formatDollars(missingOf(goal))} to go.`,
    once > 0 && `With ${formatDollars(once)} more you would have ${bold(difference(saved, -once))}.`,
    reckon({ ...plan, amount: difference(missingOf(goal), once) }, today),
    `${planned > 0 ? `With the ${formatDollars(planned)} a month that you put in now` : 'As planned'}, you ${forecastDate ? `reach it in ${formatMonth(forecastDate)}` : 'never reach it'}.`,
    targetDate ? `The target date is ${formatDay(targetDate)}.` : '',
  ];
}

/** How far one goal has come, and when it is reached. */
function tellOne(goal: Goal, ask: Ask): Answer {
  const { name, saved, available = saved, target, percent } = goal;
  const has = available < saved ? 'you have saved' : 'you have';
  const say = (amount: number, rest = '') =>
    `For ${toMarkdown(name)} ${saved < 0 ? 'you still owe' : has} ${bold(Math.abs(amount))}${rest}`;
  const of = target ? ` of ${formatDollars(target)} (${percent ?? 0}%)` : '';
  const state = stateOf(goal);
  const answer = compose(name, [
    `${say(saved, of)}${state ? `, and it is ${state}` : ''}.`,
    available < saved && `${formatDollars(available)} of it is available to spend.`,
    ...(missingOf(goal) > 0 ? tellPlan(goal, ask) : []),
  ]);
  return { ...answer, one: name, figure: { amount: saved, say, when: '', isLevel: true } };
}

/** "How are our goals doing?", "How much is missing for all of them?", "Which one is the largest?" */
async function tellGoals(ask: Ask): Promise<Answer | undefined> {
  const { matches, about, rest, order, only, tell, periods, without, today } = ask;
  // "The house" is a goal only for who saves for it, and what is left without a name is of the budget.
  const isNamed = matches.length > 0 && (about.includes('saving') || !matches.some(({ isUsual }) => isUsual));
  // What there was earlier isn't known.
  if (!(isNamed || about.includes('goals')) || periods.some(({ endDate = '' }) => endDate < today)) return undefined;
  const goals = await read(ask);
  const [goal, another] = goals;
  if (!goal) {
    const link = linkBlock('/goals', 'Create a goal', 'Set a target and put money toward it');
    return compose('Goals', ["You don't have any goals yet."], link);
  }
  // Of one alone none is the furthest behind, and of several there is neither one day nor one pace.
  if (!another) return order ? undefined : tellOne(goal, ask);
  if (tell === 'when' || tell === 'average') return undefined;
  const closest = order === 'next' && maxBy(goals.filter(missingOf), ({ percent }) => percent ?? 0);
  if (closest) return tellOne(closest, ask);
  const unit = order === 'worst' ? 'percent' : undefined;
  const things = goals.map((each) => {
    const { name, saved, target, percent } = each;
    const size = isPicked(ask) ? target : Math.max(saved, 0);
    const amount = (unit ? percent : rest ? missingOf(each) : size) ?? 0;
    const told = [formatAmount(amount, unit), stateOf(each)].filter(Boolean).join(', ');
    return { name, amount, text: `${toMarkdown(name)} (${told})` };
  });
  const say = (amount: number, more = '') =>
    `${rest ? `${bold(amount)}${more} is missing` : `You have saved ${bold(amount)}${more}`} for your goals${without}`;
  const figure = { amount: sumDollars(things, ({ amount }) => amount), say, when: '', isLevel: true };
  const reached = goals.filter(({ percent }) => (percent ?? 0) >= 100);
  return tellThings(ask, {
    subject: 'Goals',
    noun: 'goal',
    things,
    unit,
    isOfState: true,
    figure,
    whole: [
      only.includes('reached') && `You have reached **${reached.length}** of ${countOf(goals.length, 'goal')}.`,
      `${say(figure.amount)}: ${joinNames(things.map(({ text }) => text))}.`,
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
      ...(['about goals', 'about saving', 'about transfers', 'about payments', 'tell sum'] as const),
      ...(['except', 'period', 'later', 'only reached', 'only coming'] as const),
    ],
    [
      { asks: ['period', 'change'], answers: [], tell: tellAdded },
      {
        asks: ['rest left', 'pace', 'only extra', 'only supposed'],
        answers: ['by month', 'tell average', 'tell when', 'change state', ...OF_THINGS],
        tell: tellGoals,
      },
      {
        answers: [
          ...(['order worst', 'order best', 'order next', 'rest left', 'change state', 'change any'] as const),
          ...(['share any', 'only covered', 'tell when', 'against', ...OF_THINGS] as const),
        ],
        tell: tellGoals,
      },
    ],
  ),
};
