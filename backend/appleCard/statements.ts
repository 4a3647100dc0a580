import { pick } from 'es-toolkit';
import { createManualAccount } from '../accounts/editing.ts';
import { requireAccount } from '../accounts/accounts.ts';
import { checkBookingDay } from '../accounts/balances.ts';
import { dayInBalance } from '../accounts/manualBalances.ts';
import { listCategories, readSystemCategoryIds } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import { toGivenMerchant } from '../merchants/merchants.ts';
import { hasArrived } from '../transactions/filters.ts';
import { findKnown } from '../transactions/known.ts';
import { MAX_STATEMENT_LENGTH } from '../transactions/statements.ts';
import { readUsualCategory } from '../transactions/usualCategory.ts';
import { addTransactions, type NewTransaction } from '../transactions/writes.ts';
import type { StatementRow } from './readStatement.ts';

const DATA_PROVIDER = 'apple_card';
const PAYMENT = /payment|deposit|transfer/i;

/** What the card calls otherwise than the categories that a household begins with. */
const CATEGORIES: Partial<Record<string, SystemCategory>> = {
  grocery: 'groceries',
  gas: 'fuel',
  transportation: 'public_transit',
  health: 'medical',
  hotels: 'travel',
  airlines: 'travel',
  interest: 'fees',
  payment: 'credit_card_payment',
};

/** Finds the category of a row whose merchant the household doesn't know yet. */
async function createCategoryFinder(scope: Scope) {
  const categoryIdOf = await readSystemCategoryIds(scope);
  const usable = (await listCategories(scope)).filter(({ isDisabled }) => !isDisabled);
  const idsByName = new Map(usable.map(({ name, id }) => [name.toLowerCase(), id]));
  return ({ category, cents, merchant }: StatementRow) => {
    const name = category.toLowerCase();
    const guess = cents > 0 && PAYMENT.test(merchant) ? 'credit_card_payment' : 'uncategorized';
    // Interest that was charged is no income, which the household's category of that name is for.
    const own = name === 'interest' ? undefined : idsByName.get(name);
    return own ?? categoryIdOf(CATEGORIES[name] ?? guess);
  };
}

/** Without an id a new Apple Card account is made, in the same transaction as its first statement. */
async function chooseAccount(scope: Scope, id: string | undefined) {
  if (id) {
    const account = await requireAccount(scope, id);
    if (account.dataProvider === DATA_PROVIDER) return account;
    throw new Refusal('Please choose an Apple Card account.', { field: 'account_id' });
  }
  return createManualAccount(scope, {
    name: 'Apple Card',
    type: 'credit',
    subtype: 'credit_card',
    dataProvider: DATA_PROVIDER,
    displayBalance: 0,
  });
}

/** Earlier rows may hold longer descriptions than are read now. */
const keyOf = ({ date, cents, description }: Pick<StatementRow, 'date' | 'cents' | 'description'>) =>
  [date, cents, cutText(description, MAX_STATEMENT_LENGTH)].join('|');

/** Statements overlap. Two equal rows of one file are two purchases, and only those above what is known are new. */
async function dropKnownRows({ db }: Scope, accountId: string, rows: StatementRow[]) {
  const brought = await db
    .selectFrom('uploadedStatementRow')
    .innerJoin('uploadedStatement', 'uploadedStatement.id', 'statementId')
    .select(['date', 'cents', 'description'])
    .where('accountId', '=', accountId)
    .execute();
  const known = new Map<string, number>();
  for (const row of brought) known.set(keyOf(row), (known.get(keyOf(row)) ?? 0) + 1);
  return rows.filter((row) => {
    const left = known.get(keyOf(row)) ?? 0;
    known.set(keyOf(row), left - 1);
    return left <= 0;
  });
}

/** Finds which rows the account has already from other files, as the ids of their transactions. */
async function findImported(scope: Scope, accountId: string, rows: StatementRow[]) {
  const { db } = scope;
  const adopted = db.selectFrom('uploadedStatementRow').select('transactionId').where('transactionId', 'is not', null);
  const imported = await db
    .selectFrom('transaction')
    .select(['id', 'date', 'cents', 'statement'])
    .where('accountId', '=', accountId)
    .where('parentId', 'is', null)
    .where('arrivalId', '!=', '')
    .where(hasArrived)
    .where('id', 'not in', adopted.$castTo<{ transactionId: string }>())
    .execute();
  const known = await findKnown(
    rows.map(({ merchant, description, ...row }, index) => ({
      ...row,
      id: String(index),
      words: `${merchant} ${description}`,
    })),
    imported.map(({ statement, ...row }) => ({ ...row, words: statement ?? undefined })),
  );
  return new Map(rows.map((row, index) => [row, known.get(String(index))]));
}

/** A file that was sent again, because its answer was lost, must not make a second account. */
async function findStatement({ db }: Scope, fileHash: string) {
  const statement = await db
    .selectFrom('uploadedStatement')
    .innerJoin('account', 'account.id', 'accountId')
    .selectAll('uploadedStatement')
    .where('fileHash', '=', fileHash)
    .where('deletedAt', 'is', null)
    .executeTakeFirst();
  if (!statement) return undefined;
  const rows = await db
    .selectFrom('uploadedStatementRow')
    .select('id')
    .where('statementId', '=', statement.id)
    .execute();
  return { ...statement, transactionCount: rows.length };
}

interface StatementFile {
  rows: StatementRow[];
  hash: string;
}

export async function importStatement(scope: Scope, accountId: string | undefined, { rows, hash }: StatementFile) {
  const known = accountId ? undefined : await findStatement(scope, hash);
  if (known) return known;
  for (const { date } of rows) checkBookingDay(scope, date, 'file');
  const account = await chooseAccount(scope, accountId);
  const told = await dropKnownRows(scope, account.id, rows);
  const idOf = await findImported(scope, account.id, told);
  const fresh = told.filter((row) => !idOf.get(row));
  const findCategory = await createCategoryFinder(scope);

  const merchants = new Map<string, Pick<NewTransaction, 'merchantId' | 'givenNameKey' | 'categoryId'>>();
  for (const row of fresh) {
    if (merchants.has(row.merchant)) continue;
    const given = await toGivenMerchant(scope, cutText(row.merchant, 100));
    const categoryId = (await readUsualCategory(scope, given.merchantId)) ?? findCategory(row);
    merchants.set(row.merchant, { ...given, categoryId });
  }

  const days = rows.map(({ date }) => date).sort();
  const statement = {
    id: newId(),
    accountId: account.id,
    startDate: days[0] ?? null,
    endDate: days.at(-1) ?? null,
    fileHash: hash,
    createdAt: scope.now().toISOString(),
  };
  await scope.db.insertInto('uploadedStatement').values(statement).execute();

  const transactions = fresh.map((row) => {
    const { date, cents, description, merchant } = row;
    const id = newId();
    idOf.set(row, id);
    return {
      id,
      accountId: account.id,
      date,
      cents,
      ...found(merchants.get(merchant), 'merchant'),
      statement: description || merchant,
      isManual: false,
      ownerUserId: account.ownerUserId,
      businessEntityId: account.businessEntityId,
      inBalanceFrom: dayInBalance(scope, account, date),
    };
  });
  await addTransactions(scope, transactions, 'firstImport');
  await insertMany(
    scope.db,
    'uploadedStatementRow',
    told.map((row) => ({
      id: newId(),
      statementId: statement.id,
      transactionId: idOf.get(row) ?? null,
      ...pick(row, ['date', 'cents', 'description']),
    })),
  );
  return { ...statement, transactionCount: told.length };
}

/** Those of these transactions that a statement has told. */
export async function listTold({ db }: Scope, ids: string[]) {
  const rows = await db
    .selectFrom('uploadedStatementRow')
    .select((eb) => eb.ref('transactionId').$notNull().as('id'))
    .where(isAmong('transactionId', ids))
    .execute();
  return rows.map(({ id }) => id);
}
