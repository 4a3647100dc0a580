import { AMOUNT_ABOVE_ZERO_MESSAGE } from '../../common/rules/texts.ts';
import { loadCategory, loadCategoryGroup } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type {
  BudgetTarget,
  MoveMoneyMutationInput,
  UpdateBudgetSettingsMutationInput,
  UpdateOrCreateBudgetItemMutationInput,
  UpdateOrCreateFlexBudgetItemMutationInput,
} from '../generated/resolvers.ts';
import { readPreferences, updatePreferences } from '../household/preferences.ts';
import { readBudget, type Budget } from './budget.ts';
import { saveRollover } from './funds.ts';
import { ceaseToKeep, keepNonMonthly, planOwn } from './nonMonthly.ts';
import { isInBudget } from './plannable.ts';
import { plan } from './planning.ts';
import { FLEXIBLE_BUCKET, keyOf, ownerOfCategory, ownerOfGroup } from './plans.ts';
import { reorganise } from './reorganising.ts';
import { readSetup } from './setup.ts';
import type { Owner } from './tables.ts';

interface Choice {
  categoryId?: string | null;
  categoryGroupId?: string | null;
  budgetTarget?: BudgetTarget | null;
}

/** The one budget that an input names, provided that it can have a plan of its own. */
export async function requirePlanOwner(
  scope: Scope,
  { categoryId, categoryGroupId, budgetTarget }: Choice,
  field: string,
) {
  const isOne = [categoryId, categoryGroupId, budgetTarget].filter(Boolean).length === 1;
  if (!isOne) throw new Refusal('Please choose a budget.', { field });
  if (budgetTarget) return FLEXIBLE_BUCKET;

  if (categoryGroupId) {
    const group = found(await loadCategoryGroup(scope, categoryGroupId), 'group');
    if (group.type === 'transfer' || !group.groupLevelBudgetingEnabled) {
      throw new Refusal('This group has no budget of its own.', { field });
    }
    return ownerOfGroup(group.id);
  }
  const category = found(await loadCategory(scope, categoryId), 'category');
  const group = found(await loadCategoryGroup(scope, category.groupId), 'group');
  if (!isInBudget(category) || group.groupLevelBudgetingEnabled) {
    throw new Refusal('This category has no budget of its own.', { field });
  }
  return ownerOfCategory(category.id);
}

/** An owner's plan for a month as the schema's `BudgetItem`, which has one id for both. */
export async function readBudgetItem(scope: Scope, owner: Owner, month: string) {
  const amount = fromCents((await readSetup(scope)).plannedIn(keyOf(owner), month));
  return {
    ...owner,
    id: `${keyOf(owner)}:${month}`,
    budgetAmount: amount,
    plannedCashFlowAmount: amount,
    budgetTarget: owner === FLEXIBLE_BUCKET ? 'flex_expense' : null,
  };
}

async function setAmount(scope: Scope, owner: Owner, input: UpdateOrCreateFlexBudgetItemMutationInput) {
  const month = startOfMonth(input.startDate ?? scope.today());
  const toFuture = input.applyToFuture ?? false;
  await planOwn(scope, owner, month, toCents(input.amount ?? 0, 'amount'), { toFuture });
  return readBudgetItem(scope, owner, month);
}

export const setBudgetAmount = async (scope: Scope, input: UpdateOrCreateBudgetItemMutationInput) =>
  setAmount(scope, await requirePlanOwner(scope, input, 'categoryId'), input);

export async function setFlexibleAmount(scope: Scope, input: UpdateOrCreateFlexBudgetItemMutationInput) {
  // It would show nowhere.
  if ((await readPreferences(scope)).budgetSystem !== 'fixed_and_flex') {
    throw new Refusal('The flexible budget has been turned off, so its amount was not saved.');
  }
  return setAmount(scope, FLEXIBLE_BUCKET, input);
}

function amountsOf({ byCategory, byGroup, flexible }: Budget, { categoryId, categoryGroupId }: Owner) {
  const own = categoryId ? byCategory.get(categoryId) : categoryGroupId ? byGroup.get(categoryGroupId) : flexible;
  const { planned, remaining } = found(own?.[0], 'budget');
  return { planned: planned ?? 0, remaining: remaining ?? 0 };
}

/**
 * Whether a plan is no part of the whole budget's: what was moved there would be missing. That holds for the parts of a
 * flexible budget, and for the flexible bucket where each category counts.
 */
function isOutside({ isFlex, categories, groups }: Budget, owner: Owner) {
  if (owner === FLEXIBLE_BUCKET) return !isFlex;
  return isFlex && [...categories, ...groups].find(({ id }) => id === keyOf(owner))?.variability === 'flexible';
}

/** Takes from one month's plan what it adds to another's. */
export async function moveMoney(scope: Scope, input: MoveMoneyMutationInput) {
  const { fromCategoryId, fromCategoryGroupId, fromBudgetTarget, toCategoryId, toCategoryGroupId, toBudgetTarget } =
    input;
  const month = startOfMonth(input.startDate ?? scope.today());
  const from = await requirePlanOwner(
    scope,
    { categoryId: fromCategoryId, categoryGroupId: fromCategoryGroupId, budgetTarget: fromBudgetTarget },
    'fromCategoryId',
  );
  const to = await requirePlanOwner(
    scope,
    { categoryId: toCategoryId, categoryGroupId: toCategoryGroupId, budgetTarget: toBudgetTarget },
    'toCategoryId',
  );
  if (keyOf(from) === keyOf(to)) throw new Refusal('Please choose two different budgets.', { field: 'toCategoryId' });

  const cents = toCents(input.amount ?? 0, 'amount');
  const budget = await readBudget(scope, month, month);
  if (isOutside(budget, from) !== isOutside(budget, to)) {
    throw new Refusal("Money can't be moved between these two budgets.", { field: 'toCategoryId' });
  }
  const source = amountsOf(budget, from);
  if (cents <= 0) throw new Refusal(AMOUNT_ABOVE_ZERO_MESSAGE, { field: 'amount' });
  if (cents > source.remaining) throw new Refusal('This is more than the budget has left.', { field: 'amount' });

  await plan(scope, from, month, source.planned - cents);
  await planOwn(scope, to, month, amountsOf(budget, to).planned + cents);
  return {
    fromBudgetItem: await readBudgetItem(scope, from, month),
    toBudgetItem: await readBudgetItem(scope, to, month),
  };
}

function toSystem(text?: string | null) {
  if (!text) return undefined;
  if (text === 'fixed_and_flex' || text === 'groups_and_categories') return text;
  throw new Refusal('Please choose one of the systems.', { field: 'budgetSystem' });
}

export async function updateSettings(scope: Scope, input: UpdateBudgetSettingsMutationInput) {
  const budgetSystem = toSystem(input.budgetSystem);
  const before = await readPreferences(scope);
  return reorganise(scope, async () => {
    const settings = await updatePreferences(scope, {
      budgetSystem,
      budgetApplyToFutureMonthsDefault: input.budgetApplyToFutureMonthsDefault ?? undefined,
    });
    await saveRollover(scope, FLEXIBLE_BUCKET, input);
    const isOther = settings.budgetSystem !== before.budgetSystem;
    if (isOther && budgetSystem === 'fixed_and_flex') await keepNonMonthly(scope, startOfMonth(scope.today()));
    else if (isOther) await ceaseToKeep(scope);
    return settings;
  });
}
