import type { Scope } from '../../frame/context.ts';
import { fromCents } from '../../frame/money.ts';
import { startOfMonth } from '../../frame/months.ts';
import { isPayingDown, listEarlierGoals } from '../../earlierGoals/earlierGoals.ts';
import { readCompletion, readCurrentCents } from '../../earlierGoals/figures.ts';
import { hasEarlierGoals } from '../../earlierGoals/updateState.ts';
import { loadFigures, sumPlanned } from '../../savingsGoals/figures.ts';
import { listGoals } from '../../savingsGoals/goals.ts';
import { listBlock } from '../blocks/blocks.ts';
import { day, defineTool, listOf } from './defineTool.ts';

interface Span {
  startDate: string;
  endDate: string;
}

interface GoalFigures {
  id: string;
  name: string;
  /** Below zero for what a goal that pays down still owes. */
  saved: number;
  /** What is still there, without what has been spent of it. */
  available?: number;
  target: number | null;
  percent: number | null;
  /** "at_risk", "on_track" and so on, where there is a target date. */
  status?: string | null;
  /** For each month */
  planned?: number;
  /** In the months that were asked for, or in this one: what people put in, less what they took out. */
  added?: number;
  /** In the same months: interest, dividends and what prices did, in the accounts that are the goal's as a whole. */
  earned?: number;
  targetDate?: string | null;
  /** The end of the month in which the target is reached if all goes as planned. */
  forecastDate?: string | null;
}

/** As the goals' cards have it: 100 only once it is reached. */
function toPercent(progress: number) {
  const percent = Math.round(progress * 100);
  return percent === 100 && progress < 1 ? Number((progress * 100).toFixed(2)) : percent;
}

/** Those that are over are told of only by their names. */
const isAsked =
  (ids: string[] = []) =>
  ({ id, archivedAt }: { id: string; archivedAt: string | null }) =>
    ids.length > 0 ? ids.includes(id) : !archivedAt;

async function readEarlierGoals(scope: Scope, ids?: string[]): Promise<GoalFigures[]> {
  const goals = (await listEarlierGoals(scope)).filter(isAsked(ids));
  return Promise.all(
    goals.map(async (goal) => ({
      id: goal.id,
      name: goal.name,
      saved: fromCents(await readCurrentCents(scope, goal)),
      target: isPayingDown(goal) ? 0 : fromCents(goal.targetCents),
      percent: toPercent((await readCompletion(scope, goal)) / 100),
    })),
  );
}

async function readSavingsGoals(scope: Scope, ids: string[] | undefined, span: Span): Promise<GoalFigures[]> {
  const goals = (await listGoals(scope)).filter(isAsked(ids));
  const rows = await Promise.all(
    goals.map(async ({ id, name, targetCents, targetDate }) => {
      const figures = await loadFigures(scope, id);
      return figures
        ? {
            id,
            name,
            saved: fromCents(figures.netContribution),
            available: fromCents(figures.withSpending),
            target: fromCents(targetCents),
            percent: targetCents ? toPercent(figures.progress) : null,
            status: await figures.readStatus(),
            planned: fromCents(sumPlanned(figures.currentBudget)),
            added: fromCents(figures.sumAdded(span.startDate, span.endDate)),
            earned: fromCents(figures.sumEarned(span.startDate, span.endDate)),
            targetDate,
            forecastDate: await figures.getForecast(),
          }
        : [];
    }),
  );
  return rows.flat();
}

export const readGoals = defineTool({
  name: 'readGoals',
  description: "The household's goals with what each has, its target and how it is going, in dollars.",
  parameters: {
    goals: listOf('Ids of goals; absent for all'),
    except: listOf('Ids of goals to leave out'),
    startDate: day('The first of the months in which what was added is told; absent for this month'),
    endDate: day('The last of them'),
  },
  describe: () => ({ title: 'Checking your goals' }),
  async run(scope, { goals: ids, except = [], startDate = scope.today(), endDate = scope.today() }) {
    const span = { startDate: startOfMonth(startDate), endDate: startOfMonth(endDate) };
    const found = await ((await hasEarlierGoals(scope))
      ? readEarlierGoals(scope, ids)
      : readSavingsGoals(scope, ids, span));
    const goals = found.filter(({ id }) => !except.includes(id));
    return {
      data: goals,
      blocks: listBlock(
        'goals',
        goals.map(({ id }) => id),
      ),
    };
  },
});
