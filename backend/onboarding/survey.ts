/*
 * Holds the survey's fixed answers and stores which goals a member chose. A row refers to its goal
 * by id, and `listChosenGoals` joins the goal's name back in from `FINANCIAL_GOALS`. `chooseGoals`
 * checks the whole input first, then deletes, inserts and returns the new list.
 */
import { MAX_OTHER_PRIORITY_LENGTH } from '../../common/rules/limits.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { optionalText } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { found } from '../frame/refusal.ts';
import type { SetUserOnboardingFinancialGoalInput } from '../generated/resolvers.ts';

/** Answers refer to these ids. The app recognises "Other" by its name. */
export const FINANCIAL_GOALS = [
  { id: '100000000000000001', name: 'See all my money in one place' },
  { id: '100000000000000002', name: 'Understand my spending' },
  { id: '100000000000000003', name: 'Stick to a budget' },
  { id: '100000000000000004', name: 'Save for something big' },
  { id: '100000000000000005', name: 'Pay down debt' },
  { id: '100000000000000006', name: 'Grow my investments' },
  { id: '100000000000000007', name: 'Manage money with a partner' },
  { id: '100000000000000008', name: 'Other' },
];

/** The app asks a further question after "ai" and "other". */
export const ATTRIBUTION_CHANNELS = [
  { name: 'friend', displayName: 'Friend or family' },
  { name: 'search', displayName: 'Web search' },
  { name: 'app_store', displayName: 'App store' },
  { name: 'social_media', displayName: 'Social media' },
  { name: 'podcast', displayName: 'Podcast or video' },
  { name: 'article', displayName: 'Article or review' },
  { name: 'ai', displayName: 'AI assistant' },
  { name: 'other', displayName: 'Other' },
];

const findGoal = (id: string) => FINANCIAL_GOALS.find((goal) => goal.id === id);

export async function listChosenGoals({ db, userId }: Scope) {
  const rows = await db
    .selectFrom('chosenFinancialGoal')
    .selectAll()
    .where('userId', '=', userId)
    .orderBy('id')
    .execute();
  // The goal is undefined if a stored id is no longer in the list, so ids in use must stay there.
  return rows.map((row) => ({ ...row, onboardingFinancialGoal: findGoal(row.goalId) }));
}

/** Replaces the member's choice. */
export async function chooseGoals(scope: Scope, choices: readonly SetUserOnboardingFinancialGoalInput[]) {
  const { db, userId } = scope;
  // A goal given twice is kept once, with its last text: "a", then "b" for the same id leaves "b".
  // The table allows each goal once per member.
  const distinct = new Map(choices.map((choice) => [choice.onboardingFinancialGoal, choice.otherText]));
  // Built before the delete, because an unknown goal throws here and the old choice must survive
  // that.
  const rows = [...distinct].map(([goalId, otherText]) => ({
    id: newId(),
    userId,
    goalId: found(findGoal(goalId), 'priority').id,
    otherText: optionalText(otherText, 'otherText', MAX_OTHER_PRIORITY_LENGTH),
  }));
  // Goes before the insert, or a goal that is chosen again would clash with its old row.
  await db.deleteFrom('chosenFinancialGoal').where('userId', '=', userId).execute();
  await insertMany(db, 'chosenFinancialGoal', rows);
  return listChosenGoals(scope);
}
