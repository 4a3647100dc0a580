/*
 * Holds the rules of moving planned money, as pure functions without state. A display budget is
 * first flattened into a `CalculableBudget`, which the proposal, the checks and the mutation input
 * search by id. The proposal picks the other side and an amount from what is left,
 * `completeAmount` restores the cents that whole dollars hide, and the validators decide whether
 * the result may be sent. After that, `buildMoveMoneyMutationInput` names each side by its kind,
 * and the cache update reads this input back against the display budget.
 */
import { maxBy, minBy, partition } from 'es-toolkit';
import {
  BudgetTarget,
  BudgetVariability,
  CategoryGroupType,
  type BudgetTimeframeInput,
  type MoveMoneyMutationInput,
} from '@common/generated/graphql';
import { formatBudgetAmount, type BudgetAmounts, type BudgetSectionType } from '@common/lib/budget/amounts';
import type { DisplayBudget, DisplayBudgetGroup, DisplayBudgetItem } from '@common/lib/budget/displayTypes';
import { parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import { formatCurrencyCentsOptional } from '@common/lib/money';
import { AMOUNT_ABOVE_ZERO_MESSAGE, AMOUNT_REQUIRED_MESSAGE } from '@common/rules/texts';

/** The id of the flexible bucket, wherever a category's or a group's may stand. */
export const FLEXIBLE_ID: string = BudgetVariability.FLEXIBLE;

/**
 * Everything is optional because a form may be half filled. The validators and
 * `buildMoveMoneyMutationInput` cope with gaps.
 */
export type MoveMoneyValues = {
  /** A category, a group that is budgeted as a whole, or the flexible bucket. */
  fromCategoryId?: string;
  toCategoryId?: string;
  amount?: Maybe<number>;
};

/**
 * The part of a display group that an item can also supply, so that `toGroup` can put both into
 * one list.
 */
type CalculableGroup = Pick<
  DisplayBudgetGroup,
  'id' | 'type' | 'groupLevelBudgetingEnabled' | 'budgetedAmounts' | 'unbudgetedCategories'
>;

/** A month's budget as one list of categories and one of groups. */
export interface CalculableBudget {
  details: { byCategory: readonly DisplayBudgetItem[]; byCategoryGroups: readonly CalculableGroup[] };
}

const NO_AMOUNTS: BudgetAmounts = {};

/**
 * Gives an item that stands for a whole group the shape of a group. It brings no unbudgeted
 * categories of its own, so a lookup among those finds nothing through it.
 */
const toGroup = ({ id, groupType, groupLevelBudgetingEnabled, amounts }: DisplayBudgetItem): CalculableGroup => ({
  id,
  type: groupType,
  groupLevelBudgetingEnabled,
  budgetedAmounts: amounts ?? NO_AMOUNTS,
  unbudgetedCategories: [],
});

/**
 * Sections of every type are flattened together, so a caller that wants one type has to filter by
 * it, as `getCandidates` does.
 */
export function convertDisplayBudgetToCalculableBudget(
  { displayTypes }: DisplayBudget,
  isFlexBudgeting: boolean,
): CalculableBudget {
  const groups = displayTypes.flatMap(({ displayGroups }) => displayGroups);
  const items = groups.flatMap(({ budgetedCategories }) => budgetedCategories);
  if (!isFlexBudgeting) return { details: { byCategory: items, byCategoryGroups: groups } };

  // The buckets list the groups that are budgeted as a whole among their categories. A flexible one is no budget by itself.
  const [wholeGroups, categories] = partition(items, ({ itemType }) => itemType === 'category_group');
  // A flexible whole group ends up in neither list, so looking up its id finds nothing and counts
  // as 0 left.
  const own = wholeGroups.filter(({ budgetVariability }) => budgetVariability !== BudgetVariability.FLEXIBLE);
  // The buckets themselves stay among the groups, which is how the flexible one can be found by
  // its id.
  return { details: { byCategory: categories, byCategoryGroups: [...own.map(toGroup), ...groups] } };
}

/**
 * A null or undefined id matches nothing, since the ids in the lists are strings.
 */
const hasId = (id: Maybe<string>) => (each: { id: string }) => each.id === id;

const isGroupId = ({ details }: CalculableBudget, id: Maybe<string>) => details.byCategoryGroups.some(hasId(id));

/**
 * `isGroup` selects the list, and an id of the other kind gives undefined. Unbudgeted categories
 * are reachable through their groups only, so they are gathered here to be found as well.
 */
function getAmountsFromCalculableBudget(
  { details: { byCategory, byCategoryGroups } }: CalculableBudget,
  id: Maybe<string>,
  isGroup: boolean,
): BudgetAmounts | undefined {
  if (isGroup) return byCategoryGroups.find(hasId(id))?.budgetedAmounts;
  const unbudgeted = byCategoryGroups.flatMap(({ unbudgetedCategories }) => unbudgetedCategories);
  return [...unbudgeted, ...byCategory].find(hasId(id))?.amounts;
}

/** What is left of a budget, whichever kind its id is of. */
export const getAvailable = (budget: CalculableBudget, id: Maybe<string>) =>
  getAmountsFromCalculableBudget(budget, id, isGroupId(budget, id))?.available ?? 0;

/** Never more than there is. */
const toWholeDollars = (available: number) => (available > 0 ? Math.floor(available) : Math.round(available) + 0);

/**
 * The budgets that a proposal may draw on or fill, limited to one type. A plan is held either by a
 * group or by its categories, so categories flagged for group-level budgeting are left out and
 * groups without it are too. In a flexible budget the bucket replaces its categories.
 */
function getCandidates({ details }: CalculableBudget, groupType: BudgetSectionType, isFlexBudgeting: boolean) {
  const categories = details.byCategory.filter(
    (item) =>
      item.groupType === groupType &&
      !item.groupLevelBudgetingEnabled &&
      !(isFlexBudgeting && item.budgetVariability === BudgetVariability.FLEXIBLE),
  );
  const groups = details.byCategoryGroups.filter(
    ({ id, type, groupLevelBudgetingEnabled }) =>
      type === groupType && (groupLevelBudgetingEnabled || (isFlexBudgeting && id === FLEXIBLE_ID)),
  );
  return [
    ...categories.map(({ id, amounts }) => ({ id, available: amounts?.available ?? 0 })),
    ...groups.map(({ id, budgetedAmounts }) => ({ id, available: budgetedAmounts.available ?? 0 })),
  ];
}

/** A proposal: an overspent budget is filled from the one with the most left, and what is left fills the most overspent. */
export function getInitialFormValues(
  budget: CalculableBudget,
  pressedId: string,
  groupType: BudgetSectionType,
  isGroup: boolean,
  isFlexBudgeting = false,
): MoveMoneyValues & { amount: number } {
  // Rounding comes before the case is chosen: 80.6 becomes 80, -45.5 becomes -45, and both 0.3 and
  // -0.3 become 0 and count as nothing left.
  const available = toWholeDollars(getAmountsFromCalculableBudget(budget, pressedId, isGroup)?.available ?? 0);
  const candidates = getCandidates(budget, groupType, isFlexBudgeting);
  // Of equals, the first.
  const most = maxBy(candidates, (each) => each.available);
  const least = minBy(candidates, (each) => each.available);
  // Keeps a budget from being proposed as both sides when it is itself the one with the most or
  // the least left. That side then stays open.
  const unlessPressed = (id: string | undefined) => (id === pressedId ? undefined : id);
  const fillPressed = (amount: number) => ({
    fromCategoryId: unlessPressed(most?.id),
    toCategoryId: pressedId,
    amount,
  });

  const mostAvailable = most?.available ?? 0;
  // With -45.5 left and 100.25 in the fullest budget, 45 is proposed. This has to come before the
  // check for the least, because an overspent budget that has the least left must still be filled.
  if (available < 0) return fillPressed(Math.min(-available, Math.abs(mostAvailable)));
  // No shortfall says how much is wanted, so all that the fullest budget has is offered, cents
  // included.
  if (available === 0) return fillPressed(mostAvailable);
  // The pressed budget has money but no other has less, so it becomes the target, and the amount
  // is left for the person to enter.
  if (least?.id === pressedId) return fillPressed(0);
  // With 80 left and the most overspent at -30.2, 30 is proposed. If the least is not below zero,
  // the amount is 0.
  return {
    fromCategoryId: pressedId,
    toCategoryId: unlessPressed(least?.id),
    amount: Math.min(available, Math.floor(Math.max(0, -(least?.available ?? 0)))),
  };
}

/** What to move between two budgets that a person has chosen, in whole dollars. */
export function getAvailableAmount(
  budget: Maybe<CalculableBudget>,
  groupType: BudgetSectionType,
  fromId: Maybe<string>,
  toId: Maybe<string>,
): number {
  // Until both sides are chosen there is nothing to suggest, and the caller treats 0 as no
  // suggestion.
  if (!budget || !fromId || !toId) return 0;
  // Uses the proposal for the target as if it had been pressed, but takes only its amount, because
  // the source is already chosen.
  const { amount } = getInitialFormValues(budget, toId, groupType, isGroupId(budget, toId));
  // Capped by what the chosen source has left, with an overspent source giving 0.
  return Math.floor(Math.max(0, Math.min(getAvailable(budget, fromId), amount)));
}

/** Whoever types what is left, as it is shown in whole dollars, means all of it. */
export function completeAmount<Values extends MoveMoneyValues>(values: Values, budget: CalculableBudget): Values {
  const available = getAvailable(budget, values.fromCategoryId);
  // With 12.67 left, shown as 13, a typed 13 becomes 12.67 and so passes the check against what is
  // left. With 12.30 left, a typed 12 becomes 12.30 and leaves no cents behind. Other amounts come
  // back unchanged.
  return available > 0 && values.amount === formatBudgetAmount(available) ? { ...values, amount: available } : values;
}

/** The first thing that keeps a move from being sent. */
export function validateValues(
  { fromCategoryId, toCategoryId, amount }: MoveMoneyValues,
  budget: CalculableBudget,
): { title: string; message: string } | undefined {
  const selection = (message: string) => ({ title: 'Invalid Selection', message });
  const invalidAmount = (message: string) => ({ title: 'Invalid Amount', message });

  // The order of the checks decides which alert comes up when several things are wrong, beginning
  // with the missing source.
  if (!fromCategoryId) return selection('Please select a budget to transfer from.');
  if (!toCategoryId) return selection('Please select a budget to transfer to.');
  if (!amount || amount < 0) return invalidAmount(AMOUNT_ABOVE_ZERO_MESSAGE);
  if (fromCategoryId === toCategoryId) return selection('From budget must be different than to budget.');

  const available = getAvailable(budget, fromCategoryId);
  // Moving exactly what is left is allowed.
  if (amount <= available) return undefined;
  // What is left is floored for the alert, so 49.50 reads as $49 and the text does not promise
  // more than there is.
  const [entered, left] = [amount, toWholeDollars(available)].map(formatCurrencyCentsOptional);
  return invalidAmount(`The amount you entered (${entered}) is greater than the ${left} remaining for this budget.`);
}

/** The message of each field that isn't right yet. */
export function validateMoveMoneyForm(
  { fromCategoryId, toCategoryId, amount }: MoveMoneyValues,
  budget: CalculableBudget,
): Partial<Record<keyof MoveMoneyValues, string>> {
  // Without a source this is 0, so a positive amount gets the message about the "From" balance.
  const available = fromCategoryId ? getAvailable(budget, fromCategoryId) : 0;

  function getAmountMessage() {
    if (amount === undefined || amount === null) return AMOUNT_REQUIRED_MESSAGE;
    if (amount <= 0) return 'Please enter an amount greater than $0.';
    if (amount <= available) return undefined;
    return available > 0
      ? `Please ensure the amount is lower than or equal to ${formatCurrencyCentsOptional(available)}.`
      : 'Please ensure the "From" category has a balance greater than $0.';
  }

  const amountMessage = getAmountMessage();
  // Spreading false or undefined adds no key, so a field that is fine is absent from the result.
  return {
    ...(!fromCategoryId && { fromCategoryId: 'Please select a category.' }),
    ...(!toCategoryId && { toCategoryId: 'Please select a category.' }),
    ...(amountMessage && { amount: amountMessage }),
  };
}

type MoveMoney = {
  timeframe: BudgetTimeframeInput;
  amount: number;
  /** The first day of the month. */
  startDate: string;
  fromCategoryId?: string;
  toCategoryId?: string;
  budget: Maybe<CalculableBudget>;
};

/**
 * Each side goes into the field for its kind: category, whole group or the flexible target. If a
 * side or the budget is missing, the result carries just the timeframe, amount and start date.
 */
export function buildMoveMoneyMutationInput({
  fromCategoryId: fromId,
  toCategoryId: toId,
  budget,
  ...move
}: MoveMoney): MoveMoneyMutationInput {
  if (!budget || !fromId || !toId) return move;

  function getSide(side: 'from' | 'to', id: string): MoveMoneyMutationInput {
    // Has to come before the group check, because the bucket is also listed among the groups and
    // would otherwise be sent as a group id.
    if (id === FLEXIBLE_ID) return { [`${side}BudgetTarget`]: BudgetTarget.FLEX_EXPENSE };
    // The assertion is needed because the check above does not narrow `budget` inside a function
    // declaration. For `from` and a group, the key becomes `fromCategoryGroupId`.
    return { [isGroupId(budget!, id) ? `${side}CategoryGroupId` : `${side}CategoryId`]: id };
  }
  return { ...move, ...getSide('from', fromId), ...getSide('to', toId) };
}

/**
 * Searches the display budget, limited to the section of the given type. A missing budget or
 * section acts as an empty list and gives undefined.
 */
function getAmountsFromDisplayBudget(
  budget: Maybe<DisplayBudget>,
  id: Maybe<string>,
  isGroup: boolean,
  type: BudgetSectionType,
): BudgetAmounts | undefined {
  const groups = budget?.displayTypes.find((each) => each.type === type)?.displayGroups ?? [];
  if (isGroup) return groups.find(hasId(id))?.budgetedAmounts;
  return groups
    .flatMap(({ budgetedCategories, unbudgetedCategories }) => [...budgetedCategories, ...unbudgetedCategories])
    .find(hasId(id))?.amounts;
}

/** The two planned amounts after a move. Nothing for the flexible bucket, which has no id in the input. */
export function calculateMoveMoneyOptimisticUpdates(
  input: MoveMoneyMutationInput,
  budget: Maybe<DisplayBudget>,
  groupType: BudgetSectionType,
) {
  function getUpdate(categoryId: Maybe<string>, groupId: Maybe<string>, change: number) {
    const id = groupId ?? categoryId;
    const isGroup = Boolean(groupId);
    const amounts = id && getAmountsFromDisplayBudget(budget, id, isGroup, groupType);
    if (!amounts) return undefined;
    const startDate = parseISODate(input.startDate ?? '');
    // A budget without a plan counts as 0, so moving 25 to it plans 25.
    return { id, amount: (amounts.budgeted ?? 0) + change, isGroup, applyToFuture: false, startDate };
  }

  const amount = input.amount ?? 0;
  const fromUpdate = getUpdate(input.fromCategoryId, input.fromCategoryGroupId, -amount);
  const toUpdate = getUpdate(input.toCategoryId, input.toCategoryGroupId, amount);
  // Both sides or neither: a single update would make planned money appear or vanish in the
  // totals.
  return fromUpdate && toUpdate && { fromUpdate, toUpdate };
}

/** The categories that share the flexible budget, so that nothing can be moved to or from one of them. */
export function getFlexCategoryIdsFromDisplayBudget(budget: Maybe<DisplayBudget>): string[] {
  const group = budget?.displayTypes
    .find(({ type }) => type === CategoryGroupType.EXPENSE)
    ?.displayGroups.find(({ budgetVariability }) => budgetVariability === BudgetVariability.FLEXIBLE);
  // Unbudgeted categories are included, since they belong to the bucket too. Without such a bucket
  // the list is empty.
  return [...(group?.budgetedCategories ?? []), ...(group?.unbudgetedCategories ?? [])].map(({ id }) => id);
}
