import { expressionBuilder, sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineListLoader, defineRowLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Tables } from '../frame/tables.ts';
import { DEFAULT_GROUPS, type DefaultGroup, type SystemCategory } from './defaults.ts';
import { GROUP_VARIABILITY, VARIABILITY } from './variability.ts';

const PLACE_OF_TYPE = sql`case ${expressionBuilder<Tables, 'categoryGroup'>().ref('type')}
  when 'income' then 0 when 'expense' then 1 else 2 end`;

const selectGroups = ({ db }: Scope) =>
  db
    .selectFrom('categoryGroup')
    .selectAll()
    .select(GROUP_VARIABILITY.as('variability'))
    .orderBy(PLACE_OF_TYPE)
    .orderBy('order');

const selectCategories = ({ db }: Scope) =>
  db
    .selectFrom('category')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
    .selectAll('category')
    .select(['categoryGroup.type', VARIABILITY.as('variability')])
    .orderBy(PLACE_OF_TYPE)
    .orderBy('categoryGroup.order')
    .orderBy('category.order');

/** Every group: income first, then expenses, then transfers. */
export const listCategoryGroups = (scope: Scope) => selectGroups(scope).execute();

/** Every category, disabled ones too, group by group, with its group's `type` and its `variability`. */
export const listCategories = (scope: Scope) => selectCategories(scope).execute();

export type CategoryGroup = Awaited<ReturnType<typeof listCategoryGroups>>[number];
export type Category = Awaited<ReturnType<typeof listCategories>>[number];

export const loadCategory = defineRowLoader((scope, ids) =>
  selectCategories(scope).where('category.id', 'in', ids).execute(),
);

export const loadCategoryGroup = defineRowLoader((scope, ids) => selectGroups(scope).where('id', 'in', ids).execute());

export const loadCategoriesOfGroup = defineListLoader(
  (scope, groupIds) => selectCategories(scope).where('groupId', 'in', groupIds).execute(),
  (category) => category.groupId,
);

/** A category that transactions may be given. */
export async function requireCategory(scope: Scope, id: string | null | undefined, field: string) {
  const category = await loadCategory(scope, id);
  if (!category || category.isDisabled) throw new Refusal('This category could not be found.', { field });
  return category;
}

/** Gives the look-up from a default category's key to its id in this household, or to that of what took its place. */
export async function readSystemCategoryIds(scope: Scope) {
  const categories = await listCategories(scope);
  const ids = new Map(
    categories.map(({ systemCategory, id, isDisabled, successorId }) => [
      systemCategory,
      isDisabled ? successorId : id,
    ]),
  );
  return (key: SystemCategory) => found(ids.get(key) ?? ids.get('uncategorized'), 'category');
}

export async function addDefaultCategories({ db, now }: Scope) {
  const createdAt = now().toISOString();
  const stamps = { createdAt, updatedAt: createdAt };
  const groups = Object.values(Object.groupBy(DEFAULT_GROUPS, ({ type }) => type)).flatMap((ofType: DefaultGroup[]) =>
    ofType.map((group, index) => ({ ...group, id: newId(), order: index + 1 })),
  );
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
