import { INVESTMENT_TYPE, typeColumns } from '../accounts/accountTypes.ts';
import { listAccounts, requireRoomForAccount } from '../accounts/accounts.ts';
import { saveHistory } from '../accounts/balances.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { Refusal } from '../frame/refusal.ts';
import type { DataProviderLegacy } from '../generated/resolvers.ts';
import { readPreferences } from '../household/preferences.ts';
import type { Institution, Product } from '../institutions/institutions.ts';
import { toGivenMerchant } from '../merchants/merchants.ts';
import { addTransactions, type NewTransaction } from '../transactions/writes.ts';
import { makeUpAccounts, type MadeUpAccount } from './madeUpAccounts.ts';

async function addAccount(scope: Scope, credentialId: string, order: number, account: MadeUpAccount) {
  const { name, mask, traits, firstDay, dailyCents, holdings } = account;
  const accountId = newId();
  const createdAt = scope.now().toISOString();
  await scope.db
    .insertInto('account')
    .values({
      ...typeColumns(traits.type, traits.subtype),
      id: accountId,
      credentialId,
      name,
      mask,
      order,
      isManual: false,
      trackingMethod: traits.type === INVESTMENT_TYPE ? 'holdings' : null,
      providerLimitCents: traits.limitCents,
      apr: traits.apr,
      interestRate: traits.interestRate,
      balanceUpdatedAt: createdAt,
      createdAt,
    })
    .execute();
  await insertMany(
    scope.db,
    'holding',
    holdings.map((holding) => ({ ...holding, id: newId(), accountId, isManual: false })),
  );
  await saveHistory(scope, accountId, { firstDay, dailyCents });
  return accountId;
}

/** Adds a connection with the accounts that a person ticked, and with what has happened on them. */
export async function linkAccounts(
  scope: Scope,
  institution: Institution,
  dataProvider: DataProviderLegacy,
  products: readonly Product[],
) {
  const { db, householdId, userId } = scope;
  const accounts = makeUpAccounts(institution, householdId, scope.today()).filter(({ product }) =>
    products.includes(product),
  );
  if (accounts.length === 0) throw new Refusal('Please choose at least one account.');
  await requireRoomForAccount(scope);

  const credentialId = newId();
  const createdAt = scope.now().toISOString();
  await db
    .insertInto('credential')
    .values({ id: credentialId, institutionId: institution.id, dataProvider, userId, createdAt })
    .execute();

  const last = (await listAccounts(scope, { includeDeleted: true })).at(-1);
  const categoryIdOf = await readSystemCategoryIds(scope);
  const { investmentTransactionsEnabled } = await readPreferences(scope);
  const merchants = new Map<string, Awaited<ReturnType<typeof toGivenMerchant>>>();
  const rows: NewTransaction[] = [];
  for (const [index, account] of accounts.entries()) {
    const accountId = await addAccount(scope, credentialId, (last?.order ?? -1) + 1 + index, account);
    const isWanted = account.traits.type !== INVESTMENT_TYPE || investmentTransactionsEnabled;
    for (const { date, merchant, category, cents, statement } of isWanted ? account.entries : []) {
      const given = merchants.get(merchant) ?? (await toGivenMerchant(scope, merchant));
      merchants.set(merchant, given);
      rows.push({
        id: newId(),
        accountId,
        date,
        cents,
        ...given,
        categoryId: categoryIdOf(category),
        statement,
        isManual: false,
        pending: account.traits.type === 'credit' && date === scope.today(),
      });
    }
  }
  await addTransactions(scope, rows, 'firstImport');
  return credentialId;
}
