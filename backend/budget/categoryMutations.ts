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

/** The kind that an input gives a budget, unless it also says whether that rolls over. */
const readNewKind = ({ budgetVariability, rolloverEnabled }: Omit<UpdateCategoryGroupInput, 'id'>) =>
  typeof rolloverEnabled === 'boolean' ? undefined : budgetVariability;

/** Saves how the budget of a category or group rolls over. What isn't non-monthly any more ceases to do so by itself. */
async function saveRolloverOf(
  scope: Scope,
  owner: Owner,
  { id, type, variability }: Category | CategoryGroup,
  input: RolloverInput & Omit<UpdateCategoryGroupInput, 'id'>,
) {
  // Only expenses roll over, whatever a form sends along for a type that doesn't show these fields.
  await saveRollover(scope, owner, type === 'expense' ? input : { rolloverEnabled: false }, variability);
  const kind = readNewKind(input);
  if (kind && kind !== 'non_monthly') await ceaseToKeep(scope, (each) => each === id);
}

/** Lets what is moved to the non-monthly bucket roll over as long as it is there, provided that something is planned by now. */
async function keepIfNonMonthly(scope: Scope, id: string, input: Omit<UpdateCategoryGroupInput, 'id'>) {
  if (readNewKind(input) !== 'non_monthly') return;
  await keepNonMonthly(scope, startOfMonth(scope.today()), (each) => each === id);
}

/** Runs the change of a category, and saves its budget. What the input plans replaces what it has taken along from another. */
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
