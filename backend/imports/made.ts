import { deleteBusinessEntity } from '../businessEntities/businessEntities.ts';
import { deleteCategory } from '../categories/deletion.ts';
import { deleteCategoryGroup } from '../categories/groups.ts';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isReferredTo } from '../frame/references.ts';
import { deleteImage } from '../images/images.ts';
import { canBeDeleted, deleteMerchant } from '../merchants/editing.ts';
import { deleteTag } from '../tags/tags.ts';

/**
 * What a file can make beside its transactions: whether anything uses it, and how it goes. They go in this order, so
 * that groups are empty by then.
 */
const KINDS = {
  account: {
    async isUnused({ db }: Scope, id: string) {
      const { deletedAt } = await db.selectFrom('account').selectAll().where('id', '=', id).executeTakeFirstOrThrow();
      const own = db.selectFrom('transaction').select('id').where('accountId', '=', id).limit(1);
      return deletedAt !== null && !(await own.executeTakeFirst());
    },
    async remove(scope: Scope, id: string) {
      const gone = await scope.db.deleteFrom('account').where('id', '=', id).returning('logoId').executeTakeFirst();
      await deleteImage(scope, gone?.logoId ?? null);
    },
  },
  businessEntity: {
    async isUnused(scope: Scope, id: string) {
      const account = scope.db.selectFrom('account').select('id').where('businessEntityId', '=', id).limit(1);
      return !(await account.executeTakeFirst()) && !(await isReferredTo(scope, id));
    },
    remove: deleteBusinessEntity,
  },
  category: {
    isUnused: async (scope: Scope, id: string) => !(await isReferredTo(scope, id)),
    remove: (scope: Scope, id: string) => deleteCategory(scope, id, null),
  },
  categoryGroup: {
    isUnused: async ({ db }: Scope, id: string) =>
      !(await db.selectFrom('category').select('id').where('groupId', '=', id).limit(1).executeTakeFirst()),
    remove: (scope: Scope, id: string) => deleteCategoryGroup(scope, id, null),
  },
  merchant: { isUnused: canBeDeleted, remove: (scope: Scope, id: string) => deleteMerchant(scope, id, null) },
  tag: {
    async isUnused(scope: Scope, id: string) {
      const link = scope.db.selectFrom('transactionTag').select('tagId').where('tagId', '=', id).limit(1);
      return !(await link.executeTakeFirst()) && !(await isReferredTo(scope, id));
    },
    remove: deleteTag,
  },
};

export type Kind = keyof typeof KINDS;

/**
 * How many records are removed at a time. Every feature is asked about each, while the household's other writes wait.
 */
const RECORDS_PER_STEP = 10;

export const selectMade = ({ db }: Scope, importId: string, kind: Kind) =>
  db.selectFrom('fileImportMade').select('id').where('importId', '=', importId).where('kind', '=', kind);

export const listMadeAccounts = async (scope: Scope, importId: string) =>
  (await selectMade(scope, importId, 'account').execute()).map(({ id }) => id);

/** Runs what may make records for the names in a file, and notes those that weren't there before. */
export async function noteMade<Made>(scope: Scope, importId: string, make: () => Promise<Made>) {
  const kinds = ['account', 'businessEntity', 'category', 'categoryGroup', 'tag'] as const;
  const list = async () => {
    const all = [];
    for (const kind of kinds) {
      const rows = await scope.db.selectFrom(kind).select('id').execute();
      all.push(...rows.map(({ id }) => ({ importId, kind, id })));
    }
    return all;
  };
  const before = new Set((await list()).map(({ id }) => id));
  const made = await make();
  const fresh = (await list()).filter(({ id }) => !before.has(id));
  await insertMany(scope.db, 'fileImportMade', fresh);
  return made;
}

/** Finds another file that came in and has a transaction with this record. */
async function findHeir({ db }: Scope, importId: string, kind: Kind, id: string) {
  const tagged = db.selectFrom('transactionTag').select('transactionId').where('tagId', '=', id);
  const grouped = db.selectFrom('category').select('category.id').where('groupId', '=', id);
  const heir = await db
    .selectFrom('transaction')
    .innerJoin('fileImport', 'fileImport.id', 'transaction.arrivalId')
    .select('fileImport.id')
    .where('fileImport.status', '=', 'imported')
    .where('fileImport.id', '!=', importId)
    .where((eb) => {
      if (kind === 'tag') return eb('transaction.id', 'in', tagged);
      return kind === 'categoryGroup' ? eb('categoryId', 'in', grouped) : eb(`transaction.${kind}Id`, '=', id);
    })
    .limit(1)
    .executeTakeFirst();
  return heir?.id;
}

/**
 * Removes some of what came with a file, as far as nothing else has come to use it. What another file uses goes with
 * that one from now on. Gives whether there was any.
 */
export async function removeSomeMade(scope: Scope, importId: string) {
  const { db } = scope;
  const noted = await db
    .selectFrom('fileImportMade')
    .select(['kind', 'id'])
    .where('importId', '=', importId)
    .orderBy('kind')
    .limit(RECORDS_PER_STEP)
    .execute();
  for (const { kind, id } of noted) {
    await db
      .deleteFrom('fileImportMade')
      .where('importId', '=', importId)
      .where('kind', '=', kind)
      .where('id', '=', id)
      .execute();
    if (!(await db.selectFrom(kind).select('id').where('id', '=', id).executeTakeFirst())) continue;
    if (await KINDS[kind].isUnused(scope, id)) {
      await KINDS[kind].remove(scope, id);
      continue;
    }
    if (kind === 'merchant') await db.updateTable(kind).set({ deletedAt: null }).where('id', '=', id).execute();
    const heirId = await findHeir(scope, importId, kind, id);
    if (!heirId) continue;
    await db
      .insertInto('fileImportMade')
      .values({ importId: heirId, kind, id })
      .onConflict((conflict) => conflict.doNothing())
      .execute();
  }
  return noted.length > 0;
}
