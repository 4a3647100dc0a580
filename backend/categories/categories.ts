import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineListLoader, defineRowLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { DEFAULT_GROUPS, type DefaultGroup, type SystemCategory } from './defaults.ts';

export const loadCategory = defineRowLoader(({ db }, ids) =>
  db.selectFrom('category').selectAll().where('id', 'in', ids).execute(),
);

export const loadCategoryGroup = defineRowLoader(({ db }, ids) =>
  db.selectFrom('categoryGroup').selectAll().where('id', 'in', ids).execute(),
);

export const loadCategoriesOfGroup = defineListLoader(
  ({ db }, groupIds) =>
    db.selectFrom('category').selectAll().where('groupId', 'in', groupIds).orderBy('order').execute(),
  (category) => category.groupId,
);

export const listCategoryGroups = ({ db }: Scope) =>
  db.selectFrom('categoryGroup').selectAll().orderBy('order').execute();

/** Every category, disabled ones too, group by group and with its group's `type`. */
export const listCategories = ({ db }: Scope) =>
  db
    .selectFrom('category')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
    .selectAll('category')
    .select('categoryGroup.type')
    .orderBy('categoryGroup.order')
    .orderBy('category.order')
    .execute();

/** A category that transactions may be given. */
export async function requireCategory(scope: Scope, id: string | null | undefined, field: string) {
  const category = await loadCategory(scope, id);
  if (!category || category.isDisabled) throw new Refusal('This category could not be found.', { field });
  return category;
}

/** Gives the look-up from a default category's key to its id in this household. */
export async function readSystemCategoryIds(scope: Scope) {
  const usable = (await listCategories(scope)).filter(({ isDisabled }) => !isDisabled);
  const ids = new Map(usable.map(({ systemCategory, id }) => [systemCategory, id]));
  return (key: SystemCategory) => found(ids.get(key) ?? ids.get('uncategorized'), 'category');
}

export async function addDefaultCategories({ db, now }: Scope) {
  const createdAt = now().toISOString();
  const stamps = { createdAt, updatedAt: createdAt };
  const groups = DEFAULT_GROUPS.map((group: DefaultGroup, order) => ({ ...group, id: newId(), order }));
  await insertMany(
    db,
    'categoryGroup',
    groups.map(({ id, name, type, order }) => ({ id, name, type, order, ...stamps })),
  );
  await insertMany(
    db,
    'category',
    groups.flatMap(({ id: groupId, categories }) =>
      categories.map(([systemCategory, name, icon, budgetVariability = null], order) => ({
        id: newId(),
        groupId,
        name,
        icon,
        order,
        systemCategory,
        budgetVariability,
        ...stamps,
      })),
    ),
  );
}
