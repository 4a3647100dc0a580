import { loadCategory, loadCategoryGroup, type Category, type CategoryGroup } from '../categories/categories.ts';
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
import { keepMoney } from './books.ts';
import { ceaseToKeep, keepNonMonthly } from './nonMonthly.ts';
import { ownerOfCategory, ownerOfGroup, plan } from './plans.ts';
import { emptyRollover, readChangesOfRollover, saveRollover, type RolloverInput } from './rollovers.ts';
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

/** Whether one of the values that decide which budget pays for something is to be another. Absent and null leave it. */
const isAnother = (record: Record<string, unknown> | null, values: Record<string, unknown>) =>
  Object.entries(values).some(([name, value]) => (value ?? record?.[name]) !== record?.[name]);

/** Categories and groups are written together with how their budgets roll over. */
export const categoryMutations = {
  createCategory: async (_: unknown, { input }: MutationCreateCategoryArgs, context: Context) =>
    saveCategoryBudget(context, await createCategory(context, input), input),
  async updateCategory(_: unknown, { input }: MutationUpdateCategoryArgs, context: Context) {
    const changes = await readChangesOfRollover(context, ownerOfCategory(input.id ?? ''), input);
    const before = await loadCategory(context, input.id);
    const update = () => updateCategory(context, input);
    const { group: groupId, budgetVariability: variability, excludeFromBudget } = input;
    const isMoving = isAnother(before, { groupId, variability, excludeFromBudget });
    const category = await (isMoving ? keepMoney(context, update) : update());
    return saveCategoryBudget(context, category, { ...input, ...changes });
  },
  updateCategoryOrderInCategoryGroup: async (
    _: unknown,
    { id, categoryGroupId, order }: MutationUpdateCategoryOrderInCategoryGroupArgs,
    context: Context,
  ) => {
    const move = () => moveCategory(context, id, categoryGroupId, order);
    const isMoving = isAnother(await loadCategory(context, id), { groupId: categoryGroupId });
    return { category: await (isMoving ? keepMoney(context, move) : move()) };
  },
  async deleteCategory(_: unknown, { id, moveToCategoryId }: MutationDeleteCategoryArgs, context: Context) {
    const successors = new Map(moveToCategoryId ? [[id, moveToCategoryId]] : []);
    await keepMoney(context, () => deleteCategory(context, id, moveToCategoryId), successors);
    return { deleted: true };
  },
  async restoreCategory(_: unknown, { id }: MutationRestoreCategoryArgs, context: Context) {
    const before = await loadCategory(context, id);
    const category = await restoreCategory(context, id);
    if (before?.isDisabled) await emptyRollover(context, ownerOfCategory(id));
    return { category };
  },

  async createCategoryGroup(_: unknown, { input }: MutationCreateCategoryGroupArgs, context: Context) {
    const categoryGroup = await createCategoryGroup(context, input);
    await saveRolloverOf(context, ownerOfGroup(categoryGroup.id), categoryGroup, input);
    return { categoryGroup };
  },
  async updateCategoryGroup(_: unknown, { input }: MutationUpdateCategoryGroupArgs, context: Context) {
    const owner = ownerOfGroup(input.id ?? '');
    const changes = await readChangesOfRollover(context, owner, input);
    const before = await loadCategoryGroup(context, input.id);
    const update = () => updateCategoryGroup(context, input);
    const { groupLevelBudgetingEnabled, budgetVariability: variability } = input;
    const isMoving = isAnother(before, { groupLevelBudgetingEnabled, variability });
    const categoryGroup = await (isMoving ? keepMoney(context, update) : update());
    await saveRolloverOf(context, owner, categoryGroup, { ...input, ...changes });
    await keepIfNonMonthly(context, categoryGroup.id, input);
    return { categoryGroup };
  },
  async deleteCategoryGroup(_: unknown, { id, moveToGroupId }: MutationDeleteCategoryGroupArgs, context: Context) {
    await keepMoney(context, () => deleteCategoryGroup(context, id, moveToGroupId));
    return { deleted: true };
  },
};
