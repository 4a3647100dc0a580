import { sumBy } from 'es-toolkit';
import { sql } from 'kysely';
import { findGoalLinkRefusal, getGoalLinkEffect } from '../../common/rules/savingsGoals.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import type { QueryTransactionEligibilityForSavingsGoalLinkingArgs } from '../generated/resolvers.ts';
import { selectSelected } from '../transactions/selection.ts';
import { requireGoal } from './goals.ts';
import { readFunds, readHoldings } from './transactionLinks.ts';

/** How many of a selection can belong to a goal, and for how many an account with its money has to be named. */
export async function countEligible(
  scope: Scope,
  { savingsGoalId, allSelected, ...selection }: QueryTransactionEligibilityForSavingsGoalLinkingArgs,
) {
  const goal = await requireGoal(scope, savingsGoalId);
  const linked = scope.db.selectFrom('savingsGoalEvent').select('transactionId').where('transactionId', 'is not', null);
  const rows = await selectSelected(scope, { ...selection, isAllSelected: allSelected })
    .select((eb) => [
      'accountId',
      'categoryId',
      sql<number>`sign(cents)`.as('sign'),
      eb('id', 'in', linked).as('isLinked'),
      eb('id', 'in', linked.where('goalId', '=', goal.id)).as('isLinkedHere'),
      eb.fn.countAll<number>().as('count'),
    ])
    .groupBy(['accountId', 'categoryId', 'sign', 'isLinked', 'isLinkedHere'])
    .execute();
  const accounts = new Map((await listAccounts(scope)).map((account) => [account.id, account]));
  const types = new Map((await listCategories(scope)).map(({ id, type }) => [id, type]));
  const holdings = await readHoldings(scope, goal.id);
  const effectOf = ({ categoryId, sign }: (typeof rows)[number]) =>
    getGoalLinkEffect({ categoryType: types.get(categoryId), amount: sign });
  const tied = rows.filter((row) => effectOf(row) === 'contribution').map(({ accountId }) => accountId);
  const funded = new Set([...(await readFunds(scope, goal.id)).keys(), ...tied]);

  const isEligible = (row: (typeof rows)[number]) => {
    const account = accounts.get(row.accountId);
    const categoryType = types.get(row.categoryId);
    if (!account || !categoryType) return false;
    if (row.isLinkedHere) return true;
    if (effectOf(row) === 'withdrawal' && !funded.has(row.accountId)) return false;
    return row.isLinked || !findGoalLinkRefusal({ accountType: account.type, categoryType, amount: row.sign });
  };
  const count = (some: typeof rows) => sumBy(some, (row) => row.count);
  const eligible = rows.filter(isEligible);
  return {
    totalCount: count(rows),
    eligibleCount: count(eligible),
    externalSpendCount: count(
      eligible.filter(
        ({ accountId, categoryId, isLinkedHere }) =>
          types.get(categoryId) === 'expense' && !isLinkedHere && !holdings.includes(accountId),
      ),
    ),
  };
}
