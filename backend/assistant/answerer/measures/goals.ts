import { sumBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, linkBlock } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference } from '../../tools/readMoney.ts';
import { readGoals } from '../../tools/readGoals.ts';
import { joinNames } from '../findNames.ts';
import { bold, compose, countOf, formatDay, formatMonth } from '../sentences.ts';
import type { Measure } from './measure.ts';
import { isWithinMonth } from './money/average.ts';

const STATUSES: Record<string, string> = {
  at_risk: 'at risk',
  ahead: 'ahead of plan',
  on_track: 'on track',
  completed: 'reached',
};

/** "When will we reach it?" */
function tellOfCompletion({ targetDate, forecastDate }: { targetDate?: string | null; forecastDate?: string | null }) {
  const plan = forecastDate
    ? `As planned, you reach it in ${formatMonth(forecastDate)}`
    : 'Nothing is planned for it that would reach the target';
  return `${plan}${targetDate ? `; the target date is ${formatDay(targetDate)}` : ''}.`;
}

/** What is saved for, and how far it has come: "How much do we still need for the down payment?" */
export const goals: Measure = {
  noun: 'goals',
  examples: ['How are my savings goals doing?'],
  marks: ['about goals', 'rest left', 'tell held'],
  names: ['goal'],
  own: ['goal'],
  answers: [
    'about saving',
    'about transfers',
    'about payments',
    'period',
    'tell sum',
    'tell count',
    'tell when',
    'change state',
  ],
  async tell({ about, tell, rest, isPast, filters, periods, today, runTool }) {
    const { data, blocks } = await useTool(runTool, readGoals, { goals: filters.goals });
    // When one was reached isn't known.
    if (tell === 'when' && isPast) return undefined;
    const [period] = periods;
    if (period) {
      // Of other months it isn't known.
      if (rest || !isWithinMonth(period) || period.startDate?.slice(0, 7) !== today.slice(0, 7)) return undefined;
      const added = data.filter(({ savedThisMonth }) => savedThisMonth);
      const parts = added.map((each) => `${formatDollars(each.savedThisMonth ?? 0)} to ${toMarkdown(each.name)}`);
      const sum = bold(sumBy(added, ({ savedThisMonth = 0 }) => Math.round(savedThisMonth * 100)) / 100);
      return compose(
        'Goals',
        [`${sum} went toward your goals this month${parts.length > 0 ? `: ${joinNames(parts)}` : ''}.`],
        blocks,
      );
    }
    if (data.length === 0) {
      const link = linkBlock('/goals', 'Create a goal', 'Set a target and put money toward it');
      return compose('Goals', ["You don't have any goals yet."], link);
    }
    const [goal, ...others] = data;
    if (goal && others.length === 0) {
      const state = goal.status && STATUSES[goal.status] ? `, and it is ${STATUSES[goal.status]}` : '';
      const share = goal.percent === null ? '' : ` (${goal.percent}%)`;
      const toGo = goal.target ? difference(goal.target, goal.saved) : 0;
      const saved = `you have ${bold(goal.saved)}${goal.target ? ` of ${formatDollars(goal.target)}${share}` : ''}`;
      const what = goal.saved < 0 ? `you still owe ${bold(-goal.saved)}` : saved;
      const isOpen = goal.saved >= 0 && toGo > 0;
      return compose(
        goal.name,
        [
          `For ${toMarkdown(goal.name)} ${what}${state}.`,
          isOpen && `${formatDollars(toGo)} to go.`,
          isOpen && (tell === 'when' || about.includes('goals')) && tellOfCompletion(goal),
        ],
        blocks,
      );
    }
    // What is missing is another sum for each.
    if (rest) return undefined;
    const savings = data.filter(({ saved }) => saved >= 0);
    const cents = sumBy(savings, ({ saved }) => Math.round(saved * 100));
    const atRisk = data.filter(({ status }) => status === 'at_risk').map(({ name }) => toMarkdown(name));
    return compose(
      'Goals',
      [
        `You have saved ${bold(cents / 100)} for ${countOf(savings.length, 'goal')}.`,
        atRisk.length > 0 &&
          `At risk of missing ${atRisk.length === 1 ? 'its date' : 'their dates'}: ${joinNames(atRisk)}.`,
      ],
      blocks,
    );
  },
};
