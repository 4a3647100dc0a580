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

/** Only expenses roll over, whatever a form sends along for a type that doesn't show these fields. */
const saveRolloverOf = (
  scope: Scope,
  owner: Owner,
  { type, variability }: Category | CategoryGroup,
  input: RolloverInput,
) => saveRollover(scope, owner, type === 'expense' ? input : { rolloverEnabled: false }, variability);

/** What is moved to the non-monthly bucket rolls over as long as it is there, unless the input says otherwise. */
async function keepIfNonMonthly(scope: Scope, id: string, input: UpdateCategoryGroupInput | UpdateCategoryInput) {
  if (!input.budgetVariability || typeof input.rolloverEnabled === 'boolean') return;
  const isMeant = (each: string) => each === id;
  if (input.budgetVariability !== 'non_monthly') await ceaseToKeep(scope, isMeant);
  else await keepNonMonthly(scope, startOfMonth(scope.today()), isMeant);
}

async function saveCategoryBudget(scope: Scope, category: Category, input: Omit<UpdateCategoryInput, 'id'>) {
  const owner = ownerOfCategory(category.id);
  await saveRolloverOf(scope, owner, category, input);
  const { rolloverFutureBudgetAllocation: amount, applyRolloverBudgetToFutureMonths: isApplied } = input;
  if (typeof amount === 'number' && isApplied !== false) {
    const cents = toCents(amount, 'rolloverFutureBudgetAllocation');
    await plan(scope, owner, startOfMonth(scope.today()), cents, { toFuture: true });
  }
  await keepIfNonMonthly(scope, category.id, input);
  return { category };
}

/** Categories and groups are written together with how their budgets roll over. */
export const categoryMutations = {
  createCategory: async (_: unknown, { input }: MutationCreateCategoryArgs, context: Context) =>
    saveCategoryBudget(context, await createCategory(context, input), input),
  updateCategory: (_: unknown, { input }: MutationUpdateCategoryArgs, context: Context) =>
    reorganise(context, async () => saveCategoryBudget(context, await updateCategory(context, input), input)),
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
  updateCategoryGroup: (_: unknown, { input }: MutationUpdateCategoryGroupArgs, context: Context) =>
    reorganise(context, async () => {
      const categoryGroup = await updateCategoryGroup(context, input);
      await saveRolloverOf(context, ownerOfGroup(categoryGroup.id), categoryGroup, input);
      await keepIfNonMonthly(context, categoryGroup.id, input);
      return { categoryGroup };
    }),
  async deleteCategoryGroup(_: unknown, { id, moveToGroupId }: MutationDeleteCategoryGroupArgs, context: Context) {
    await reorganise(context, () => deleteCategoryGroup(context, id, moveToGroupId));
    return { deleted: true };
  },
};
