import type { InvestmentTransaction, Transaction } from 'plaid';
import type { Account } from '../accounts/accounts.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import { toCents } from '../frame/money.ts';
import { toMerchantName } from '../merchants/merchantNames.ts';
import type { BankEntry } from '../transactions/sync.ts';
import { isInDollars } from './accountTypes.ts';
import { readTransfer, toSystemCategory } from './categories.ts';
import type { News } from './news.ts';

/** A transaction as Plaid tells it, in the household's terms. */
export interface BankTransaction extends BankEntry {
  plaidId: string;
  /** Plaid's id of the pending transaction that this one replaces. */
  earlierId: string | null;
  accountId: string;
  /** The day on which the bank booked it, by which it is compared. */
  bookedOn: string;
  /** The day of the purchase, if the bank says it. */
  madeOn: string | null;
}

/** Turns the sign around: for Plaid, an amount that leaves the account is above 0. */
const toOwnCents = (amount: number) => 0 - toCents(amount);

interface Purchase {
  account_id: string;
  date: string;
  authorized_date?: string | null;
  amount: number;
  pending?: boolean;
}

/** Lists the purchases of an account, which has this id at Plaid. Pending ones may be booked on a later day. */
export function listPurchases({ transactions, trades }: Pick<News, 'transactions' | 'trades'>, plaidId: string) {
  const all: Purchase[] = [...(transactions?.told ?? []), ...(trades?.told ?? [])];
  const bought = all.filter(({ account_id }) => account_id === plaidId);
  return {
    purchases: new Set(
      bought.flatMap(({ date, authorized_date, amount }) =>
        [date, authorized_date ?? date].map((day) => `${day} ${toOwnCents(amount)}`),
      ),
    ),
    bookings: bought.flatMap(({ pending, date, amount }, index) =>
      pending ? [] : { id: String(index), date, cents: toOwnCents(amount) },
    ),
  };
}

/** Accounts by their ids at Plaid. */
export type Accounts = ReadonlyMap<string, Account>;

/**
 * The service that Plaid names in place of whoever was paid through it. The bank's text has their name. With other such
 * services, it may have the account holder's.
 */
const ANYBODY = 'Zelle';

/** Who was paid: whom Plaid names, or else the bank's words. */
export const toMerchant = (named: string | null | undefined, statement: string) =>
  named?.trim() && named !== ANYBODY ? named.trim() : toMerchantName('', statement) || 'Unknown';

type Purpose = Pick<BankEntry, 'category' | 'transfer'>;

/** What a transaction was for, as far as Plaid says it. */
function toPurpose(
  { personal_finance_category, check_number }: Transaction,
  cents: number,
  { isAsset }: Account,
): Purpose {
  const told = personal_finance_category ?? {};
  const category = toSystemCategory(told);
  const transfer = readTransfer(told);
  if (!transfer) return { category };
  // What is deposited on a card has paid it.
  if (!isAsset && cents > 0) return { category, transfer: 'any' };
  return { category, transfer: check_number ? 'payment' : transfer };
}

export function toBankTransaction(accounts: Accounts, transaction: Transaction): BankTransaction[] {
  const account = accounts.get(transaction.account_id);
  if (!account || !isInDollars(transaction)) return [];
  const { name, merchant_name, original_description, date: bookedOn, authorized_date, pending, amount } = transaction;
  const cents = toOwnCents(amount);
  const madeOn = authorized_date ?? (pending ? bookedOn : null);
  const statement = original_description?.trim() || name.trim();
  return [
    {
      plaidId: transaction.transaction_id,
      earlierId: transaction.pending_transaction_id,
      accountId: account.id,
      date: madeOn ?? bookedOn,
      bookedOn,
      madeOn,
      merchant: toMerchant(merchant_name, statement),
      ...toPurpose(transaction, cents, account),
      cents,
      statement,
      isPending: pending,
    },
  ];
}

/**
 * The category of a trade. What is bought and sold stays the household's: only what an account earns or costs is income
 * or an expense.
 */
function toTradeCategory({ type, subtype }: InvestmentTransaction): SystemCategory {
  if (String(type) === 'fee') return 'fees';
  return /dividend|interest|capital gain/.test(subtype) && String(type) !== 'buy' ? 'interest' : 'transfer';
}

export function tradeToBankTransaction(accounts: Accounts, trade: InvestmentTransaction): BankTransaction[] {
  const account = accounts.get(trade.account_id);
  // A cancellation has no effect of its own, since Plaid no longer lists the cancelled trade.
  if (!account || !isInDollars(trade) || String(trade.type) === 'cancel') return [];
  const { name, date, amount } = trade;
  return [
    {
      plaidId: trade.investment_transaction_id,
      earlierId: null,
      accountId: account.id,
      date,
      bookedOn: date,
      madeOn: date,
      merchant: name.trim() || 'Trade',
      category: toTradeCategory(trade),
      cents: toOwnCents(amount),
      statement: name,
      isPending: false,
      isTrade: ['buy', 'sell'].includes(trade.type),
    },
  ];
}

/** The row that is kept of a transaction as Plaid told it, so that later changes show. */
export const toRow = ({ plaidId, accountId, bookedOn: date, cents, merchant, category }: BankTransaction) => ({
  ...{ plaidId, accountId, date, cents, merchant, category },
  goneSince: null,
  isEarlier: false,
});
