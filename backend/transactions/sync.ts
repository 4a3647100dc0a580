import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import type { Account } from '../accounts/accounts.ts';
import { dayInBalance } from '../accounts/manualBalances.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { readPreferences } from '../household/preferences.ts';
import { toGivenMerchant } from '../merchants/merchants.ts';
import { addTransactions, changeTransactions, type Cause, type NewTransaction } from './writes.ts';

/** What an institution has booked on an account, in its own words. */
export interface BankEntry {
  /** The id that the transaction is to have, for whoever wants to find it again. */
  id?: string;
  date: string;
  /** The day from which it counts in the balance, where that is another one. */
  bookedOn?: string;
  merchant: string;
  category: SystemCategory;
  /** Negative for money that leaves the household, on every kind of account. */
  cents: number;
  statement: string;
  isPending?: boolean;
  /** Whether it paid for shares, or shares were sold for it. */
  isTrade?: boolean;
}

/** Leaves out what a file had brought before. Entries with an id have been compared already. */
async function leaveOutEarlier(scope: Scope, accountId: string, entries: readonly BankEntry[]) {
  if (entries.every(({ id }) => id !== undefined)) return entries;
  let fresh = entries;
  for (const feature of scope.features) fresh = (await feature.leaveOutEarlier?.(scope, accountId, fresh)) ?? fresh;
  return fresh;
}

/** Takes in what a provider brings for some accounts, and gives the number of new transactions. The balances are the caller's. */
export async function takeInEntries(
  scope: Scope,
  brought: { account: Account; entries: readonly BankEntry[] }[],
  cause: Cause,
) {
  const categoryIdOf = await readSystemCategoryIds(scope);
  const { investmentTransactionsEnabled } = await readPreferences(scope);
  const merchants = new Map<string, Awaited<ReturnType<typeof toGivenMerchant>>>();
  const rows: NewTransaction[] = [];
  for (const { account, entries } of brought) {
    const { id: accountId, ownerUserId, businessEntityId } = account;
    if (account.type === INVESTMENT_TYPE && !investmentTransactionsEnabled) continue;
    for (const entry of await leaveOutEarlier(scope, accountId, entries)) {
      const {
        id = newId(),
        date,
        bookedOn = date,
        merchant,
        category,
        cents,
        statement,
        isPending = false,
        isTrade,
      } = entry;
      const given = merchants.get(merchant) ?? (await toGivenMerchant(scope, merchant));
      merchants.set(merchant, given);
      rows.push({
        id,
        accountId,
        date,
        cents,
        ...given,
        categoryId: categoryIdOf(category),
        statement,
        isManual: false,
        pending: isPending,
        isTrade: isTrade ?? false,
        inBalanceFrom: dayInBalance(scope, account, bookedOn),
        ownerUserId,
        businessEntityId,
      });
    }
  }
  await addTransactions(scope, rows, cause);
  return rows.length;
}

/** What was pending on an earlier day has been booked by now. Gives the number of these transactions. */
export async function bookPending(scope: Scope, accountId: string) {
  const pending = await scope.db
    .selectFrom('transaction')
    .select('id')
    .where('accountId', '=', accountId)
    .where('pending', '=', true)
    .where('date', '<', scope.today())
    .execute();
  const ids = pending.map(({ id }) => id);
  await changeTransactions(scope, ids, { pending: false }, 'refresh');
  return ids.length;
}
