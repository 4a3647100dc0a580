import type { Scope } from '../frame/context.ts';
import { hasArrived } from './filters.ts';

/** The category that the household last gave this merchant. */
export async function readUsualCategory({ db }: Scope, merchantId: string) {
  const last = db.selectFrom('transaction').select('categoryId').where('merchantId', '=', merchantId).where(hasArrived);
  return (await last.orderBy('date', 'desc').limit(1).executeTakeFirst())?.categoryId;
}
