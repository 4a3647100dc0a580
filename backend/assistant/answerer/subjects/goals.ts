import { sumBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, linkBlock } from '../../blocks/blocks.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference } from '../../tools/readMoney.ts';
import { readGoals } from '../../tools/readGoals.ts';
import { joinNames } from '../findNames.ts';
import { bold, compose, countOf, formatDay, formatMonth } from '../sentences.ts';
import type { Subject } from '../subject.ts';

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

export const goals: Subject = {
  about: [['goals']],
  also: ['howMuch', 'howMany', 'have', 'doing', 'remaining', 'need', 'worth', 'when', 'reach', 'contribute'],
  told: ['howMany', 'doing', 'remaining', 'need', 'worth', 'when', 'reach', 'contribute'],
  nameKinds: ['goal'],
  async answer({ has, names, runTool }) {
    // How many are reached isn't counted.
    if (has('howMany') && has('remaining')) return undefined;
    const { data, blocks } = await useTool(runTool, readGoals, { goals: names.filters.goals });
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
          isOpen && has('when', 'reach') && tellOfCompletion(goal),
        ],
        blocks,
      );
    }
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

/** "How much have I saved for the house?" */
export const savedForGoal: Subject = {
  ...goals,
  about: [['cashFlow', 'name']],
  also: ['howMuch', 'have', 'remaining'],
};

/** "How is my emergency fund doing?", "How much do I still need for the laptop?" */
export const bareGoal: Subject = {
  ...goals,
  about: [
    ['name', 'doing'],
    ['name', 'need'],
    ['name', 'reach'],
    ['name', 'contribute'],
    ['name', 'have'],
    ['name', 'howMuch'],
  ],
  also: ['when'],
};

/** "Emergency Fund" */
export const bareGoalName: Subject = { ...goals, about: [['name']], also: [] };
