import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { changedText, requiredText } from '../frame/input.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { BudgetVariability, CreateCategoryInput, UpdateCategoryInput } from '../generated/resolvers.ts';
import { loadCategoriesOfGroup, loadCategory, loadCategoryGroup, type Category } from './categories.ts';

export const MAX_NAME_LENGTH = 100;
const MAX_CATEGORIES = 1000;
/** Some emoji are made of many characters. */
const MAX_ICON_LENGTH = 30;

const VARIABILITIES: readonly BudgetVariability[] = ['fixed', 'flexible', 'non_monthly'];

/** Absent stays absent, so that an update leaves it alone. */
export function toVariability(text: string | null | undefined) {
  if (!text) return text === undefined ? undefined : null;
  const variability = VARIABILITIES.find((choice) => choice === text);
  if (!variability) throw new Refusal('Please choose one of the options.', { field: 'budgetVariability' });
  return variability;
}

/** Numbers records in the order given, counting from `first`. */
export async function saveOrder(
  { db }: Scope,
  table: 'category' | 'categoryGroup',
  records: { id: string; order: number }[],
  first: number,
) {
  for (const [index, { id, order }] of records.entries()) {
    if (order !== first + index) {
      await db
        .updateTable(table)
        .set({ order: first + index })
        .where('id', '=', id)
        .execute();
    }
  }
}

async function requireGroupOfType(scope: Scope, id: string | null | undefined, type: string | null | undefined) {
  const group = await loadCategoryGroup(scope, id);
  if (!group) throw new Refusal('Please choose a group.', { field: 'group' });
  if (type && type !== group.type) {
    throw new Refusal('This group holds categories of another type.', { field: 'group' });
  }
  return group;
}

export const reload = async (scope: Scope, id: string) => found(await loadCategory(scope, id), 'category');

/** Puts a category at a place in a group, both counted with the disabled ones; without a place, at the group's end. */
async function place(scope: Scope, category: Category, groupId: string, position = Infinity) {
  if (groupId !== category.groupId) {
    await scope.db.updateTable('category').set({ groupId }).where('id', '=', category.id).execute();
    await saveOrder(scope, 'category', await loadCategoriesOfGroup(scope, category.groupId), 0);
  }
  const others = (await loadCategoriesOfGroup(scope, groupId)).filter(({ id }) => id !== category.id);
  await saveOrder(scope, 'category', others.toSpliced(Math.max(0, position), 0, category), 0);
}

export async function moveCategory(scope: Scope, id: string, groupId: string, position: number) {
  const category = await reload(scope, id);
  const group = await requireGroupOfType(scope, groupId, category.type);
  await place(scope, category, group.id, position);
  return reload(scope, id);
}

export async function createCategory(scope: Scope, input: CreateCategoryInput) {
  await requireRoom(scope, 'category', MAX_CATEGORIES, 'categories');
  const group = await requireGroupOfType(scope, input.group, input.type);
  const createdAt = scope.now().toISOString();
  const id = newId();
  await scope.db
    .insertInto('category')
    .values({
      id,
      groupId: group.id,
      name: requiredText(input.name, 'name', MAX_NAME_LENGTH),
      icon: requiredText(input.icon, 'icon', MAX_ICON_LENGTH),
      order: (await loadCategoriesOfGroup(scope, group.id)).length,
      systemCategory: null,
      budgetVariability: toVariability(input.budgetVariability) ?? null,
      excludeFromBudget: input.excludeFromBudget ?? false,
      createdAt,
      updatedAt: createdAt,
    })
    .execute();
  return reload(scope, id);
}

export async function updateCategory(scope: Scope, input: UpdateCategoryInput) {
  const category = await reload(scope, input.id ?? '');
  const group = await requireGroupOfType(scope, input.group ?? category.groupId, input.type ?? category.type);
  const variability = toVariability(input.budgetVariability);
  await scope.db
    .updateTable('category')
    .set({
      name: changedText(input.name, 'name', MAX_NAME_LENGTH),
      icon: changedText(input.icon, 'icon', MAX_ICON_LENGTH),
      // Sent back unchanged it may be the group's, which the category takes over only when it leaves that group.
      budgetVariability:
        variability === category.variability && group.id === category.groupId ? undefined : variability,
      excludeFromBudget: input.excludeFromBudget ?? undefined,
      updatedAt: scope.now().toISOString(),
    })
    .where('id', '=', category.id)
    .execute();
  if (group.id !== category.groupId) await place(scope, category, group.id);
  return reload(scope, category.id);
}
