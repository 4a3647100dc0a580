import type { Updateable } from 'kysely';
import { loadBusinessEntity } from '../businessEntities/businessEntities.ts';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { startOfMonth } from '../frame/months.ts';
import { found } from '../frame/refusal.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { readIds } from './selection.ts';
import { changeTransactions, type Changes } from './writes.ts';

/** To whom a transaction belongs, and when somebody chose that, as opposed to its coming with the account. */
const MARKS = { ownerUserId: 'ownerOverriddenAt', businessEntityId: 'businessEntityOverriddenAt' } as const;

type Assignment = keyof typeof MARKS;

const listIds = (scope: Scope, accountId: string, mark: (typeof MARKS)[Assignment]) =>
  readIds(scope.db.selectFrom('transaction').where('accountId', '=', accountId).where(mark, 'is', null));

/** Gives an account's new owner or business to its transactions as well, but for those where somebody chose another. */
export async function followAccount(
  scope: Scope,
  accountId: string,
  changes: Pick<Updateable<Tables['account']>, Assignment>,
) {
  for (const column of Object.keys(MARKS) as Assignment[]) {
    if (changes[column] === undefined) continue;
    await changeTransactions(scope, await listIds(scope, accountId, MARKS[column]), { [column]: changes[column] });
  }
}

/**
 * Has an owner and a business that are the account's count as not chosen, since the add and split forms always send
 * them.
 */
export function unmarkDefaults(changes: Changes, account: Pick<Row<'account'>, Assignment>): Changes {
  const unmarked: Changes = {};
  for (const column of Object.keys(MARKS) as Assignment[]) {
    if (changes[column] === account[column]) unmarked[MARKS[column]] = null;
  }
  return { ...changes, ...unmarked };
}

/** Takes a removed member or a deleted business off its transactions, which belong to everybody from then on. */
const releaseFrom = (column: Assignment): References => ({
  async count({ db }, id) {
    const row = await db
      .selectFrom('transaction')
      .select(({ fn }) => fn.countAll<number>().as('count'))
      .where(column, '=', id)
      .executeTakeFirstOrThrow();
    return row.count;
  },
  async move(scope, id) {
    const ids = await readIds(scope.db.selectFrom('transaction').where(column, '=', id));
    await changeTransactions(scope, ids, { [column]: null, [MARKS[column]]: null });
  },
});

const ofBusiness = releaseFrom('businessEntityId');

/**
 * How transactions deal with the end of their business. Those of the months that are over go on to count as a
 * business's, back to the one in which it was set up.
 */
export const businessReferences: References = {
  ...ofBusiness,
  async move(scope, id) {
    const { createdAt } = found(await loadBusinessEntity(scope, id), 'business');
    const past = scope.db
      .selectFrom('transaction')
      .where('businessEntityId', '=', id)
      .where('date', '>=', startOfMonth(scope.dayOf(createdAt)))
      .where('date', '<', startOfMonth(scope.today()));
    const released = { businessEntityId: null, businessEntityOverriddenAt: null };
    await changeTransactions(scope, await readIds(past), { ...released, wasBusiness: true });
    await ofBusiness.move(scope, id);
  },
};

const owned = releaseFrom('ownerUserId');

export const userReferences: References = {
  ...owned,
  async move(scope, id) {
    // A review by nobody would pass for one by a rule.
    const reviewed = await readIds(scope.db.selectFrom('transaction').where('reviewedByUserId', '=', id));
    await changeTransactions(scope, reviewed, { reviewedAt: null, reviewedByUserId: null });
    await owned.move(scope, id);
  },
};
