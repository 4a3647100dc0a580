import { difference } from 'es-toolkit';
import { deleteBusinessEntity, listBusinessEntities } from '../businessEntities/businessEntities.ts';
import { listCategories, listCategoryGroups } from '../categories/categories.ts';
import { deleteCategory } from '../categories/deletion.ts';
import { deleteCategoryGroup } from '../categories/groups.ts';
import type { Scope } from '../frame/context.ts';
import { countReferences } from '../frame/references.ts';
import { deleteTag, listTags } from '../tags/tags.ts';

/** Ids of what transactions are filed under. */
export interface Named {
  categories: string[];
  groups: string[];
  tags: string[];
  /** Absent for earlier imports, which made none. */
  businesses?: string[];
}

/** Runs what may make categories, tags and businesses. Gives those that were not there before. */
export async function noteMade(scope: Scope, make: () => Promise<void>): Promise<Named> {
  const list = async () => ({
    categories: (await listCategories(scope)).map(({ id }) => id),
    groups: (await listCategoryGroups(scope)).map(({ id }) => id),
    tags: (await listTags(scope)).map(({ id }) => id),
    businesses: (await listBusinessEntities(scope)).map(({ id }) => id),
  });
  const before = await list();
  await make();
  const after = await list();
  return {
    categories: difference(after.categories, before.categories),
    groups: difference(after.groups, before.groups),
    tags: difference(after.tags, before.tags),
    businesses: difference(after.businesses, before.businesses),
  };
}

/** Removes what an import has made for its names, as far as nothing else has come to use it. */
export async function removeMade(scope: Scope, { categories, groups, tags, businesses = [] }: Named) {
  const isUnused = async (table: 'businessEntity' | 'category' | 'tag', id: string) =>
    Object.values(await countReferences(scope, table, id)).every((count) => count === 0);
  const there = new Set((await listCategories(scope)).map(({ id }) => id));
  for (const id of categories) {
    if (there.has(id) && (await isUnused('category', id))) await deleteCategory(scope, id, null);
  }
  const thereGroups = new Set((await listCategoryGroups(scope)).map(({ id }) => id));
  const filled = new Set((await listCategories(scope)).map(({ groupId }) => groupId));
  for (const id of groups) {
    if (thereGroups.has(id) && !filled.has(id)) await deleteCategoryGroup(scope, id, null);
  }
  const thereTags = new Set((await listTags(scope)).map(({ id }) => id));
  for (const id of tags) {
    const link = scope.db.selectFrom('transactionTag').select('tagId').where('tagId', '=', id).limit(1);
    const isFree = thereTags.has(id) && !(await link.executeTakeFirst()) && (await isUnused('tag', id));
    if (isFree) await deleteTag(scope, id);
  }
  const thereBusinesses = new Set((await listBusinessEntities(scope)).map(({ id }) => id));
  for (const id of businesses) {
    const account = scope.db.selectFrom('account').select('id').where('businessEntityId', '=', id).limit(1);
    const isFree = thereBusinesses.has(id) && !(await account.executeTakeFirst());
    if (isFree && (await isUnused('businessEntity', id))) await deleteBusinessEntity(scope, id);
  }
}
