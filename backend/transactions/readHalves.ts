import { expressionBuilder } from 'kysely';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import { loadAccount } from '../accounts/accounts.ts';
import { toDayNumber } from '../accounts/days.ts';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import type { Half } from './halves.ts';
import { createMemberTest } from './memberNames.ts';
import { findSaidOn, leaveOutNote, readNames, type Wallets } from './wallets.ts';

type Booking = Pick<Row<'transaction'>, 'accountId' | 'inBalanceFrom' | 'toldBefore'>;

const eb = expressionBuilder<Tables, 'transaction'>();

/** What a wallet's text says where it didn't pay anybody. */
const MOVES: readonly Half['said'][] = ['moved', 'drawn', 'sent', 'paid a card', 'cash'];

/** Whether the file of a transaction says that it moved no balance, as where a wallet takes from a bank what it pays. */
const movesNone = ({ inBalanceFrom, toldBefore }: Booking) => inBalanceFrom === null && toldBefore === 0;

/**
 * Gives the test whether an account may only have passed a payment or a refund on. Linked wallets don't say from where
 * they took the money, or where it went.
 */
export const createPassedOnTest = (wallets: Wallets) => (row: Booking) =>
  movesNone(row) || wallets.get(row.accountId)?.isManual === false;

/** Finds which of these merchants have transactions that somebody has sorted as income or spending. */
async function listSorted({ db }: Scope, merchantIds: readonly string[]) {
  const sorted = eb
    .selectFrom('transaction as sorted')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select('sorted.id')
    .where('categoryOverriddenAt', 'is not', null)
    .where('type', '!=', 'transfer');
  const rows = await db
    .selectFrom('merchant')
    .select('merchant.id')
    .where(isAmong('merchant.id', merchantIds))
    .where(({ exists, ref }) => exists(sorted.where('merchantId', '=', ref('merchant.id'))))
    .execute();
  return new Set(rows.map(({ id }) => id));
}

/** Reads what shows whether these transactions are halves of transfers, by their ids. */
export async function readHalves(scope: Scope, ids: readonly string[], wallets: Wallets) {
  const rows = await scope.db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .selectAll('transaction')
    .select('merchant.name')
    .where(isAmong('transaction.id', ids))
    .execute();
  const categories = new Map((await listCategories(scope)).map((category) => [category.id, category]));
  const sorted = await listSorted(scope, [...new Set(rows.map(({ merchantId }) => merchantId))]);
  const isMember = await createMemberTest(scope);
  const mayBePassedOn = createPassedOnTest(wallets);
  const halves = new Map<string, Half>();
  for (const row of rows) {
    const account = found(await loadAccount(scope, row.accountId), 'account');
    const name = leaveOutNote(wallets, account, row.name);
    const statement = leaveOutNote(wallets, account, row.statement ?? '');
    const text = `${name} ${statement}`;
    const { type, systemCategory } = found(categories.get(row.categoryId), 'category');
    const told = readName(statement || name);
    const said = findSaidOn(wallets, account, text, row.cents);
    const isChosen = row.categoryOverriddenAt !== null;
    const isHidden = row.hideFromReports || account.hideTransactionsFromReports;
    halves.set(row.id, {
      id: row.id,
      cents: row.cents,
      day: toDayNumber(row.date),
      account,
      isOfWallet: wallets.has(account.id) || movesNone(row),
      names: await readNames(scope, account),
      text,
      // Somebody may have given the merchant another name.
      isOfMember: [name, told.name].some(isMember),
      said,
      type: systemCategory === 'uncategorized' || systemCategory === 'other_income' ? undefined : type,
      isChosen,
      isSplit: row.hasSplits,
      // A text that names nobody says nothing of the next transfer.
      isSorted: sorted.has(row.merchantId) && !told.isNobody,
      isLeftOut: type === 'transfer' && (isChosen || row.categorizedBy === 'earlierChoice'),
      isHidden,
      isPassedOn: !isHidden && mayBePassedOn(row) && (movesNone(row) || !MOVES.includes(said)),
    });
  }
  return halves;
}
