import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { loadMerchant } from '../merchants/merchants.ts';

/** Items go to the category that takes the place of theirs, and so does what is remembered of choices. */
const category: References = {
  async count({ db }, id) {
    const { count } = await db
      .selectFrom('receiptItem')
      .select((eb) => eb.fn.countAll<number>().as('count'))
      .where('categoryId', '=', id)
      .executeTakeFirstOrThrow();
    return count;
  },
  async move({ db }, id, successorId) {
    const categoryId = successorId ?? null;
    await db.updateTable('receiptItem').set({ categoryId }).where('categoryId', '=', id).execute();
    if (categoryId) await db.updateTable('itemCategory').set({ categoryId }).where('categoryId', '=', id).execute();
    else await db.deleteFrom('itemCategory').where('categoryId', '=', id).execute();
  },
};

/** Receipts hold names, which may be no merchant's. Those of a merchant take over its new one. */
export async function followName({ db }: Scope, { nameKey }: Row<'merchant'>, name: string) {
  const names = await db.selectFrom('receipt').select('merchantName').distinct().execute();
  const own = names.flatMap(({ merchantName }) =>
    merchantName && toNameKey(merchantName) === nameKey ? merchantName : [],
  );
  await db.updateTable('receipt').set({ merchantName: name }).where(isAmong('merchantName', own)).execute();
}

const merchant: References = {
  count: () => Promise.resolve(0),
  async move(scope, id, successorId) {
    const [before, successor] = [await loadMerchant(scope, id), await loadMerchant(scope, successorId)];
    if (before && successor) await followName(scope, before, successor.name);
  },
};

export const receiptReferences = { category, merchant };
