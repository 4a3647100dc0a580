import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';

/** How a record's id looks. A filter can hold other things, such as "ownership_shared". */
const ID = /^\d+$/;

/** Lists the ids in a filter whose records have been deleted. */
export async function listGone({ db }: Scope, ids: readonly string[]) {
  const records = db
    .selectFrom('account')
    .select('id')
    .where('deletedAt', 'is', null)
    .unionAll(db.selectFrom('merchant').select('id').where('deletedAt', 'is', null))
    .unionAll(db.selectFrom('businessEntity').select('id'))
    .unionAll(db.selectFrom('category').select('id'))
    .unionAll(db.selectFrom('categoryGroup').select('id'))
    .unionAll(db.selectFrom('earlierGoal').select('id'))
    .unionAll(db.selectFrom('savingsGoal').select('id'))
    .unionAll(db.selectFrom('tag').select('id'))
    .unionAll(db.selectFrom('user').select('id'));
  const named = await db.selectFrom(records.as('record')).select('id').where(isAmong('id', ids)).execute();
  const there = new Set(named.map(({ id }) => id));
  return ids.filter((id) => ID.test(id) && !there.has(id));
}
