import type { Category, CategoryGroup } from '../categories/categories.ts';
import { deleteCategory, restoreCategory } from '../categories/deletion.ts';
import { createCategory, moveCategory, updateCategory } from '../categories/editing.ts';
import { createCategoryGroup, deleteCategoryGroup, updateCategoryGroup } from '../categories/groups.ts';
import type { Context, Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import type {
  MutationCreateCategoryArgs,
  MutationCreateCategoryGroupArgs,
  MutationDeleteCategoryArgs,
  MutationDeleteCategoryGroupArgs,
  MutationRestoreCategoryArgs,
  MutationUpdateCategoryArgs,
  MutationUpdateCategoryGroupArgs,
  MutationUpdateCategoryOrderInCategoryGroupArgs,
  UpdateCategoryGroupInput,
  UpdateCategoryInput,
} from '../generated/resolvers.ts';
import { saveRollover, type RolloverInput } from './funds.ts';
import { giveWay } from './merging.ts';
import { ceaseToKeep, keepNonMonthly } from './nonMonthly.ts';
import { plan } from './planning.ts';
import { ownerOfCategory, ownerOfGroup } from './plans.ts';
import { reorganise } from './reorganising.ts';
import type { Owner } from './tables.ts';

/** The variability that an input gives a category or group, unless it also says whether their budget rolls over. */
const readNewVariability = ({ budgetVariability, rolloverEnabled }: Omit<UpdateCategoryGroupInput, 'id'>) =>
  typeof rolloverEnabled === 'boolean' ? undefined : budgetVariability;

/** Saves how the budget of a category or group rolls over. If that began only because it was non-monthly, it ends with that. */
async function saveRolloverOf(
  scope: Scope,
  owner: Owner,
  { id, type, variability }: Category | CategoryGroup,
  input: RolloverInput & Omit<UpdateCategoryGroupInput, 'id'>,
) {
  // Only expenses roll over, whatever a form sends along for a type that doesn't show these fields.
  await saveRollover(scope, owner, type === 'expense' ? input : { rolloverEnabled: false }, variability);
  const newVariability = readNewVariability(input);
  if (newVariability && newVariability !== 'non_monthly') await ceaseToKeep(scope, (each) => each === id);
}

/** Lets a budget that was moved to the non-monthly bucket roll over while it is there, if anything is planned for it. */
async function keepIfNonMonthly(scope: Scope, id: string, input: Omit<UpdateCategoryGroupInput, 'id'>) {
  if (readNewVariability(input) !== 'non_monthly') return;
  await keepNonMonthly(scope, startOfMonth(scope.today()), (each) => each === id);
}

/** Writes a category and its budget. An amount in the input replaces what the category took along from a common budget. */
async function saveCategory(scope: Scope, input: Omit<UpdateCategoryInput, 'id'>, change: () => Promise<Category>) {
  const category = await reorganise(scope, async () => {
    const changed = await change();
    await saveRolloverOf(scope, ownerOfCategory(changed.id), changed, input);
    return changed;
  });
  const { rolloverFutureBudgetAllocation: amount, applyRolloverBudgetToFutureMonths: isApplied } = input;
  if (typeof amount === 'number' && isApplied !== false) {
    const cents = toCents(amount, 'rolloverFutureBudgetAllocation');
    await plan(scope, ownerOfCategory(category.id), startOfMonth(scope.today()), cents, { toFuture: true });
  }
  await keepIfNonMonthly(scope, category.id, input);
  return { category };
}

/** Categories and groups are written together with how their budgets roll over. */
export const categoryMutations = {
  createCategory: (_: unknown, { input }: MutationCreateCategoryArgs, context: Context) =>
    saveCategory(context, input, () => createCategory(context, input)),
  updateCategory: (_: unknown, { input }: MutationUpdateCategoryArgs, context: Context) =>
    saveCategory(context, input, () => updateCategory(context, input)),
  updateCategoryOrderInCategoryGroup: async (
    _: unknown,
    { id, categoryGroupId, order }: MutationUpdateCategoryOrderInCategoryGroupArgs,
    context: Context,
  ) => ({ category: await reorganise(context, () => moveCategory(context, id, categoryGroupId, order)) }),
  async deleteCategory(_: unknown, { id, moveToCategoryId }: MutationDeleteCategoryArgs, context: Context) {
    await giveWay(context, id, moveToCategoryId, () => deleteCategory(context, id, moveToCategoryId));
    return { deleted: true };
  },
  restoreCategory: async (_: unknown, { id }: MutationRestoreCategoryArgs, context: Context) => ({
    category: await restoreCategory(context, id),
  }),

  async createCategoryGroup(_: unknown, { input }: MutationCreateCategoryGroupArgs, context: Context) {
    const categoryGroup = await createCategoryGroup(context, input);
    await saveRolloverOf(context, ownerOfGroup(categoryGroup.id), categoryGroup, input);
    return { categoryGroup };
  },
  async updateCategoryGroup(_: unknown, { input }: MutationUpdateCategoryGroupArgs, context: Context) {
    const categoryGroup = await reorganise(context, async () => {
      const changed = await updateCategoryGroup(context, input);
      await saveRolloverOf(context, ownerOfGroup(changed.id), changed, input);
      return changed;
    });
    await keepIfNonMonthly(context, categoryGroup.id, input);
    return { categoryGroup };
  },
  async deleteCategoryGroup(_: unknown, { id, moveToGroupId }: MutationDeleteCategoryGroupArgs, context: Context) {
    await reorganise(context, () => deleteCategoryGroup(context, id, moveToGroupId));
    return { deleted: true };
  },
};
