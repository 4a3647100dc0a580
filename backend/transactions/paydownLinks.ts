import { expressionBuilder } from 'kysely';
import { DEBT_TYPES, isDebtPayment } from '../../common/rules/accountTypes.ts';
import { loadAccount } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import type { Transaction } from './transactions.ts';
import { changeTransactions, type Cause } from './writes.ts';

const eb = expressionBuilder<Tables, 'transaction'>();

/** `isDebtPayment`, as a condition on transactions. */
export const IS_DEBT_PAYMENT = eb.and([
  eb('transaction.cents', '>', 0),
  eb('transaction.accountId', 'in', eb.selectFrom('account').select('account.id').where('type', 'in', DEBT_TYPES)),
]);

/**
 * Whether the budget counts a transaction as paid toward its debt. Somebody's choice waits while the transaction is no
 * payment, as when its amount is being corrected.
 */
export async function isLinkedToPaydownBudget(
  scope: Scope,
  { isLinkedToPaydownBudget: isChosen, cents, accountId }: Transaction,
) {
  const account = isChosen ? await loadAccount(scope, accountId) : null;
  return account !== null && isDebtPayment(account.type, cents);
}

/**
 * Counts transactions as paid toward their debts in the budget, or no longer. Leaves out those that are no payments;
 * where all are, it refuses, so that nobody believes that something was linked.
 */
export async function linkToPaydownBudget(scope: Scope, ids: string[], isLinked: boolean, cause?: Cause) {
  const payments = await scope.db
    .selectFrom('transaction')
    .select('id')
    .where(isAmong('id', ids))
    .$if(isLinked, (query) => query.where(IS_DEBT_PAYMENT))
    .execute();
  if (isLinked && payments.length === 0) {
    throw new Refusal('Only a payment into a credit card or loan account can count toward paying down debt.');
  }
  const changes = { isLinkedToPaydownBudget: isLinked };
  await changeTransactions(
    scope,
    payments.map(({ id }) => id),
    changes,
    cause,
  );
}
