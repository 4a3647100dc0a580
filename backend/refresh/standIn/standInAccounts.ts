import type { Account } from '../../accounts/accounts.ts';
import type { Scope } from '../../frame/context.ts';
import { insertMany } from '../../frame/insertMany.ts';
import { readHousehold } from '../../household/members.ts';
import { isAtPlaid, type Product } from '../../institutions/institutions.ts';
import { castAccounts } from '../../transactions/sample/addSample.ts';
import type { Role } from '../../transactions/sample/habits.ts';
import type { Life } from './bankDays.ts';
import { PRODUCTS } from './products.ts';

/** An account as its stand-in bank knows it. */
export interface StandInAccount extends Life {
  accountId: string;
  credentialId: string;
  /** Whether its bank tells of each transaction, and not just of the balance. */
  isItemized: boolean;
  /** The last day of which the household has heard. */
  toldUntil: string;
}

const productOf = (account: Account) =>
  (Object.keys(PRODUCTS) as Product[]).find((product) => {
    const { type, subtype, alike = [] } = PRODUCTS[product];
    return type === account.type && [subtype, ...alike].includes(account.subtype);
  }) ?? null;

async function readLastDays({ db }: Scope, accountIds: string[]) {
  const rows = await db
    .selectFrom('transaction')
    .select(({ fn }) => ['accountId', fn.max('date').as('date')])
    .where('accountId', 'in', accountIds)
    .where('isManual', '=', false)
    .groupBy('accountId')
    .execute();
  return new Map(rows.map(({ accountId, date }) => [accountId, date]));
}

/** Gets to know the accounts that were just linked, and those of a sample or of a time when nobody kept this. */
async function meet(scope: Scope, accounts: Account[]) {
  if (accounts.length === 0) return;
  const today = scope.today();
  const { isSample } = await readHousehold(scope);
  // The sample's accounts were all opened at noon, as nobody opens one by hand.
  const ofSample = accounts.filter(({ createdAt }) => isSample && createdAt.endsWith('T12:00:00.000Z'));
  const cast = Object.entries(castAccounts(ofSample)) as [Role, Account | undefined][];
  const roles = new Map(cast.map(([role, account]) => [account?.id, role]));
  const lastDays = await readLastDays(
    scope,
    accounts.map(({ id }) => id),
  );
  await insertMany(
    scope.db,
    'standInAccount',
    accounts.map((account) => {
      const heardOn = [scope.dayOf(account.balanceUpdatedAt), lastDays.get(account.id) ?? ''].sort().at(-1) ?? '';
      const toldUntil = heardOn < today ? heardOn : today;
      const role = roles.get(account.id) ?? null;
      // The sample's loans and pensions began without any transaction.
      const isItemized = role !== null || !ofSample.includes(account);
      return { accountId: account.id, product: productOf(account), role, isItemized, toldUntil };
    }),
  );
}

/** All accounts that stand-in banks have told of, those of ended connections too. */
export async function listStandInAccounts(scope: Scope): Promise<StandInAccount[]> {
  const { db, householdId } = scope;
  const unknown = await db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .selectAll('account')
    .select('institutionId')
    .where('account.id', 'not in', db.selectFrom('standInAccount').select('accountId'))
    .orderBy('order')
    .orderBy('account.id')
    .execute();
  await meet(
    scope,
    unknown.filter(({ institutionId }) => !isAtPlaid(institutionId)),
  );
  const rows = await db
    .selectFrom('standInAccount')
    .innerJoin('account', 'account.id', 'accountId')
    .innerJoin('credential', 'credential.id', 'account.credentialId')
    .select([
      'accountId',
      'credential.id as credentialId',
      'institutionId',
      'product',
      'role',
      'isItemized',
      'toldUntil',
    ])
    .orderBy('account.order')
    .orderBy('account.id')
    .execute();
  return rows.map((row) => ({ ...row, householdId }));
}
