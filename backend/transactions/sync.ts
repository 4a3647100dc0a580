import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import type { Account } from '../accounts/accounts.ts';
import { dayInBalance } from '../accounts/manualBalances.ts';
import { listCategories, readSystemCategoryIds } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { readPreferences } from '../household/preferences.ts';
import { createMerchantFinder } from '../merchants/told.ts';
import { followChoice } from './chosenCategories.ts';
import type { findSaid } from './kinds.ts';
import { createMemberTest } from './memberNames.ts';
import { createSorter, findLargestPurchases } from './sorting.ts';
import { loadParts } from './transactions.ts';
import { findTyped } from './typed.ts';
import { findSaidOn, leaveOutNote, listWallets, type Wallets } from './wallets.ts';
import { addTransactions, changeTransactions, type Cause, type Changes, type NewTransaction } from './writes.ts';

/** What an institution has booked on an account, in its own words. */
export interface BankEntry {
  /** The id that the transaction is to have, for whoever wants to find it again. */
  id?: string;
  date: string;
  /** The day from which it counts in the balance, where that is another one. */
  bookedOn?: string;
  merchant: string;
  /** What the money was for, as the institution sees it; Uncategorized where it doesn't say. */
  category: SystemCategory;
  /**
   * What the institution calls a transfer, where that may have paid for something: any money that was sent, or a
   * payment.
   */
  transfer?: 'any' | 'payment';
  /** Negative for money that leaves the household, on every kind of account. */
  cents: number;
  statement: string;
  isPending?: boolean;
  /** Whether it paid for shares, or shares were sold for it. */
  isTrade?: boolean;
}

/**
 * Leaves out the entries that a file had brought before, or that somebody had typed in. Those with an id have been
 * compared already.
 */
async function leaveOutEarlier(scope: Scope, account: Account, entries: readonly BankEntry[]) {
  if (entries.every(({ id }) => id !== undefined)) return entries;
  let fresh = entries;
  for (const feature of scope.features) fresh = (await feature.leaveOutEarlier?.(scope, account.id, fresh)) ?? fresh;
  const typed = await takeOverTyped(scope, account, fresh);
  return fresh.filter((entry) => !typed.has(entry));
}

/** What a text says if its money has paid for something, and isn't a transfer. */
const PAID: readonly ReturnType<typeof findSaid>[] = ['between people', 'bill', 'check', 'purchase', 'refund'];

/** What some banks call any transfer. In Canada it goes to people, by Interac, which has its own word. */
const E_TRANSFER = /\be-?transfer\b/gi;

type SortableEntry = Pick<BankEntry, 'merchant' | 'category' | 'transfer' | 'cents' | 'statement'>;

const toLine = ({ merchant, statement, cents }: SortableEntry) => ({ merchant, statement, cents, method: '' });

const readSaid = (
  wallets: Wallets,
  { merchant, statement, cents }: Omit<SortableEntry, 'category'>,
  account: Account,
) => findSaidOn(wallets, account, `${merchant} ${statement}`.replace(E_TRANSFER, 'transfer'), cents);

/** Whether the text of what a bank calls a transfer says that it paid for something, or was cash. */
export function tellsOfPayment(transfer: Omit<SortableEntry, 'category'>, account: Account) {
  const said = readSaid(new Map(), transfer, account);
  return said === 'cash' || PAID.includes(said);
}

/**
 * Gives the look-up of the categories for what institutions bring, with the columns that tell who chose them. The
 * institution's own comes first, but not for loans. Where it has none, or may mean any transfer, the category is the
 * one that people usually choose for the merchant, or else what the bank's words say, as with files. `all` has
 * everything that comes at once.
 */
export async function createBankSorter(scope: Scope, all: readonly SortableEntry[]) {
  const idOf = await readSystemCategoryIds(scope);
  const categoryIds = new Set((await listCategories(scope)).map(({ id }) => id));
  const isMember = await createMemberTest(scope);
  const wallets = await listWallets(scope);
  const sort = createSorter(findLargestPurchases(all.map(toLine)))(scope, idOf, (id) => categoryIds.has(id));

  return async (entry: SortableEntry, account: Account, merchantId: string) => {
    const { category, transfer, cents } = entry;
    if (category !== 'uncategorized' && !transfer && account.type !== 'loan') {
      return followChoice({ categoryId: idOf(category), isChosen: false });
    }
    const read = (text: string) => leaveOutNote(wallets, account, text);
    const withoutNote = toLine({ ...entry, merchant: read(entry.merchant), statement: read(entry.statement) });
    const said = readSaid(wallets, withoutNote, account);
    // Some banks call any transfer a "direct deposit", so wages are for the institution to tell.
    const isMove = PAID.includes(said)
      ? isMember(withoutNote.merchant)
      : transfer === 'any' || (transfer && wallets.has(account.id));
    const namedId = isMove ? idOf(said === 'cash' && cents < 0 ? 'cash_and_atm' : 'transfer') : undefined;
    return followChoice(await sort({ entry: toLine(entry), withoutNote, account, merchantId, namedId }));
  };
}

/**
 * Changes a transaction together with the parts of its split. What is in `ofWhole` changes only the transaction itself.
 */
async function changeWithParts(scope: Scope, id: string, changes: Changes, ofWhole: Changes) {
  await changeTransactions(scope, [id], { ...changes, ...ofWhole }, 'refresh');
  for (const part of await loadParts(scope, id)) await changeTransactions(scope, [part.id], changes, 'refresh');
}

/**
 * Takes over transactions that somebody typed in before their institution told of them. They keep all that people gave
 * them, except that the payment of a bill gets the biller's name, or the bill would count as missed. Gives the
 * transactions by the entries.
 */
export async function takeOverTyped<E extends BankEntry>(scope: Scope, account: Account, entries: readonly E[]) {
  const found = await findTyped(scope, account.id, entries);
  if (found.size === 0) return found;
  const uncategorized = (await readSystemCategoryIds(scope))('uncategorized');
  const findCategory = await createBankSorter(scope, entries);
  for (const [entry, { id, merchantId, categoryId, billerId }] of found) {
    const { date, bookedOn = date, statement, isPending: pending = false } = entry;
    const ofWhole = {
      inBalanceFrom: dayInBalance(scope, account, bookedOn),
      ...(categoryId === uncategorized && (await findCategory(entry, account, billerId ?? merchantId))),
      merchantId: billerId,
    };
    await changeWithParts(scope, id, { isManual: false, statement, pending }, ofWhole);
  }
  return found;
}

/** Gives transactions back to the people who had typed them in, since the institution has withdrawn them. */
export async function giveBackTyped(scope: Scope, ids: readonly string[]) {
  for (const id of ids) {
    await changeWithParts(scope, id, { isManual: true, pending: false }, { inBalanceFrom: null });
  }
}

/**
 * Takes in what a provider brings for some accounts, and gives the number of new transactions. The balances are the
 * caller's.
 */
export async function takeInEntries(
  scope: Scope,
  brought: { account: Account; entries: readonly BankEntry[] }[],
  cause: Cause,
) {
  const { investmentTransactionsEnabled } = await readPreferences(scope);
  const fresh: { account: Account; entry: BankEntry }[] = [];
  for (const { account, entries } of brought) {
    if (account.type === INVESTMENT_TYPE && !investmentTransactionsEnabled) continue;
    for (const entry of await leaveOutEarlier(scope, account, entries)) fresh.push({ account, entry });
  }
  const entries = fresh.map(({ account, entry }) => ({ ...entry, accountId: account.id }));
  const findMerchant = await createMerchantFinder(scope, entries);
  const findCategory = await createBankSorter(scope, entries);
  const rows: NewTransaction[] = [];
  for (const { account, entry } of fresh) {
    const { id: accountId, ownerUserId, businessEntityId } = account;
    const { id = newId(), date, bookedOn = date, cents, statement, isPending = false, isTrade = false } = entry;
    const merchant = await findMerchant({ ...entry, accountId });
    rows.push({
      ...{ id, accountId, date, cents, statement, isTrade, ownerUserId, businessEntityId },
      ...merchant,
      ...(await findCategory(entry, account, merchant.merchantId)),
      isManual: false,
      pending: isPending,
      inBalanceFrom: dayInBalance(scope, account, bookedOn),
    });
  }
  await addTransactions(scope, rows, cause);
  return rows.length;
}

/** Marks what was pending on an earlier day as booked. Gives the number of these transactions. */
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
