import { loadCategoryGroup, type Category, type CategoryGroup } from '../categories/categories.ts';
import { createCategory, updateCategory } from '../categories/editing.ts';
import { createCategoryGroup, updateCategoryGroup } from '../categories/groups.ts';
import type { Context, Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import type {
  MutationCreateCategoryArgs,
  MutationCreateCategoryGroupArgs,
  MutationUpdateCategoryArgs,
  MutationUpdateCategoryGroupArgs,
  UpdateCategoryInput,
} from '../generated/resolvers.ts';
import { takeOver } from './editing.ts';
import { ownerOfCategory, ownerOfGroup, plan } from './plans.ts';
import { saveRollover, type RolloverInput } from './rollovers.ts';
import type { Owner } from './tables.ts';

/** Only expenses roll over, whatever a form sends along for a type that doesn't show these fields. */
const saveRolloverOf = (
  scope: Scope,
  owner: Owner,
  { type, variability }: Category | CategoryGroup,
  input: RolloverInput,
) => saveRollover(scope, owner, type === 'expense' ? input : { rolloverEnabled: false }, variability);

async function saveCategoryBudget(scope: Scope, category: Category, input: Omit<UpdateCategoryInput, 'id'>) {
  const owner = ownerOfCategory(category.id);
  await saveRolloverOf(scope, owner, category, input);
  const { rolloverFutureBudgetAllocation: amount, applyRolloverBudgetToFutureMonths: isApplied } = input;
  if (typeof amount === 'number' && isApplied !== false) {
    const cents = toCents(amount, 'rolloverFutureBudgetAllocation');
    await plan(scope, owner, startOfMonth(scope.today()), cents, { toFuture: true });
  }
  return { category };
}

/** Categories and groups are written together with how their budgets roll over. */
export const categoryMutations = {
  createCategory: async (_: unknown, { input }: MutationCreateCategoryArgs, context: Context) =>
    saveCategoryBudget(context, await createCategory(context, input), input),
  updateCategory: async (_: unknown, { input }: MutationUpdateCategoryArgs, context: Context) =>
    saveCategoryBudget(context, await updateCategory(context, input), input),

  async createCategoryGroup(_: unknown, { input }: MutationCreateCategoryGroupArgs, context: Context) {
    const categoryGroup = await createCategoryGroup(context, input);
    await saveRolloverOf(context, ownerOfGroup(categoryGroup.id), categoryGroup, input);
    return { categoryGroup };
  },
  async updateCategoryGroup(_: unknown, { input }: MutationUpdateCategoryGroupArgs, context: Context) {
    const before = await loadCategoryGroup(context, input.id);
    if (before && input.groupLevelBudgetingEnabled && !before.groupLevelBudgetingEnabled) {
      await takeOver(context, ownerOfGroup(before.id), ({ byGroup }) => byGroup.get(before.id));
    }
    const categoryGroup = await updateCategoryGroup(context, input);
    await saveRolloverOf(context, ownerOfGroup(categoryGroup.id), categoryGroup, input);
    return { categoryGroup };
  },
};
