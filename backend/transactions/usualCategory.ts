import type { Scope } from '../frame/context.ts';
import { hasArrived } from './filters.ts';

/** The category that the household last gave this merchant, or only what was paid to it or by it. None is no choice. */
export async function readUsualCategory({ db }: Scope, merchantId: string, { isPaidIn }: { isPaidIn?: boolean } = {}) {
  const last = db
    .selectFrom('transaction')
    .select('categoryId')
    .where('merchantId', '=', merchantId)
    .where(hasArrived)
    .where('categoryId', 'not in', db.selectFrom('category').select('id').where('systemCategory', '=', 'uncategorized'))
    .$if(isPaidIn !== undefined, (query) => query.where('cents', isPaidIn ? '>' : '<=', 0));
  return (await last.orderBy('date', 'desc').limit(1).executeTakeFirst())?.categoryId;
}
