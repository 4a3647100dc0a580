import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { changedText, optionalColor, requiredText } from '../frame/input.ts';
import { moveReferences } from '../frame/references.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { CategoryGroupType, CreateCategoryGroupInput, UpdateCategoryGroupInput } from '../generated/resolvers.ts';
import { listCategoryGroups, loadCategoriesOfGroup, loadCategoryGroup, type CategoryGroup } from './categories.ts';
import { MAX_NAME_LENGTH, saveOrder, toVariability } from './editing.ts';

const MAX_GROUPS = 200;
const TYPES: readonly CategoryGroupType[] = ['income', 'expense', 'transfer'];

const reload = async (scope: Scope, id: string | null | undefined) =>
  found(await loadCategoryGroup(scope, id), 'group');

const listOfType = async (scope: Scope, type: CategoryGroupType) =>
  (await listCategoryGroups(scope)).filter((group) => group.type === type);

/** Puts a group at a place among those of its type, counted from 1. */
async function place(scope: Scope, group: CategoryGroup, position: number) {
  const others = (await listOfType(scope, group.type)).filter(({ id }) => id !== group.id);
  await saveOrder(scope, 'categoryGroup', others.toSpliced(Math.max(0, position - 1), 0, group), 1);
}

export async function moveCategoryGroup(scope: Scope, id: string, position: number) {
  await place(scope, await reload(scope, id), position);
  return listCategoryGroups(scope);
}

export async function createCategoryGroup(scope: Scope, input: CreateCategoryGroupInput) {
  await requireRoom(scope, 'categoryGroup', MAX_GROUPS, 'groups of categories');
  const type = TYPES.find((choice) => choice === input.type);
  if (!type) throw new Refusal('Please choose a type.', { field: 'type' });
  const others = await listOfType(scope, type);
  const next = others.find((group) => group.id === input.orderBefore);
  const createdAt = scope.now().toISOString();
  const id = newId();
  await scope.db
    .insertInto('categoryGroup')
    .values({
      id,
      type,
      name: requiredText(input.name, 'name', MAX_NAME_LENGTH),
      order: others.length + 1,
      color: optionalColor(input.color, 'color') ?? null,
      budgetVariability: toVariability(input.budgetVariability) ?? null,
      groupLevelBudgetingEnabled: input.groupLevelBudgetingEnabled ?? false,
      createdAt,
      updatedAt: createdAt,
    })
    .execute();
  if (next) await place(scope, await reload(scope, id), next.order);
  return reload(scope, id);
}

export async function updateCategoryGroup(scope: Scope, input: UpdateCategoryGroupInput) {
  const { id } = await reload(scope, input.id);
  await scope.db
    .updateTable('categoryGroup')
    .set({
      name: changedText(input.name, 'name', MAX_NAME_LENGTH),
      color: optionalColor(input.color, 'color'),
      budgetVariability: toVariability(input.budgetVariability),
      groupLevelBudgetingEnabled: input.groupLevelBudgetingEnabled ?? undefined,
      updatedAt: scope.now().toISOString(),
    })
    .where('id', '=', id)
    .execute();
  return reload(scope, id);
}

/** Deletes a group whose categories, disabled ones too, go to another of its type. */
export async function deleteCategoryGroup(scope: Scope, id: string, successorId: string | null | undefined) {
  const group = await reload(scope, id);
  const categories = await loadCategoriesOfGroup(scope, id);
  const others = (await listOfType(scope, group.type)).filter((other) => other.id !== id);
  const isUnseen = !successorId && categories.every(({ isDisabled }) => isDisabled);
  const successor = isUnseen ? others[0] : others.find((other) => other.id === successorId);
  if (categories.length > 0) {
    if (!successor) {
      throw new Refusal('Please choose another group of this type for the categories.', { field: 'moveToGroupId' });
    }
    const moved = { groupId: successor.id, updatedAt: scope.now().toISOString() };
    const all = [...(await loadCategoriesOfGroup(scope, successor.id)), ...categories];
    await scope.db.updateTable('category').set(moved).where('groupId', '=', id).execute();
    await saveOrder(scope, 'category', all, 0);
  }
  await moveReferences(scope, 'categoryGroup', id, successorId ? successor?.id : undefined);
  await scope.db.deleteFrom('categoryGroup').where('id', '=', id).execute();
  await saveOrder(scope, 'categoryGroup', others, 1);
}
