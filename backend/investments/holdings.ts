import { maxBy, sumBy } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { requireAccount, type Account } from '../accounts/accounts.ts';
import { addToBalances, markBalanceUpdated, rewriteBalances } from '../accounts/balances.ts';
import { toDayNumber } from '../accounts/days.ts';
import { createManualAccount } from '../accounts/editing.ts';
import { hasManualBalance } from '../accounts/manualBalances.ts';
import { readBalanceCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { getLatestToday, shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { defineListLoader, defineSharedLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { requireRoom } from '../frame/room.ts';
import type { Row } from '../frame/tables.ts';
import type {
  CreateManualHoldingInput,
  CreateManualInvestmentsAccountInput,
  UpdateHoldingInput,
} from '../generated/resolvers.ts';
import { priceCentsOn } from './prices.ts';
import { CASH, requireSecurity, requireTypeDisplay, type Security } from './securities.ts';

/** A position, with what it is held in. */
export type Holding = Row<'holding'> & { security: Security };

type Position = Pick<Holding, 'quantity' | 'costBasisCents' | 'security'>;

const withSecurity = async (scope: Scope, row: Row<'holding'>): Promise<Holding> => ({
  ...row,
  security: await requireSecurity(scope, row.securityId),
});

const MAX_HOLDINGS = 2000;
const MAX_QUANTITY = 100_000_000;

export const loadHoldings = defineListLoader(
  async (scope, accountIds) => {
    const { db } = scope;
    const rows = await db
      .selectFrom('holding')
      .selectAll()
      .where('accountId', 'in', accountIds)
      .orderBy('id')
      .execute();
    return Promise.all(rows.map((row) => withSecurity(scope, row)));
  },
  ({ accountId }) => accountId,
);

/** Each holding is rounded to the cent first, so that every way of adding them up gives the same total. */
export const valueCentsOn = (holdings: Holding[], day: number) =>
  holdings.reduce((total, { quantity, security }) => total + Math.round(quantity * priceCentsOn(security, day)), 0);

const loadMarketDay = defineSharedLoader(async (scope, today) => {
  const { db } = scope;
  const valued = await db
    .selectFrom('balanceHistory')
    .where('accountId', 'in', db.selectFrom('holding').select('accountId'))
    .select(({ fn }) => fn.max<string | null>('lastDay').as('day'))
    .executeTakeFirst();
  const day = valued?.day ?? today;
  const latest = getLatestToday(scope);
  return toDayNumber(day < today ? today : day < latest ? day : latest);
});

/** The day whose prices count as today's for all members. In the east it may have begun before it does here. */
export const readMarketDay = (scope: Scope) => loadMarketDay(scope, scope.today());

const toRest = ({ name, subtype }: Account, holdings: Holding[]) => ({
  name: holdings.length > 0 ? `Rest of ${name}` : name,
  type: subtype === 'cryptocurrency' ? subtype : 'other',
});

/** Beside what it is taken off from, or that type of security would have less than nothing. */
const toExcess = ({ name }: Account, { type }: Holding) => ({ name: `More than ${name} has`, type });

/**
 * What an account holds. What its balance has beyond that counts as one more holding: so many dollars under the account's
 * own name. That is all of it where nobody tells what is held. Where a balance has less, since members add by hand at
 * prices of ours, the difference is taken off again among what they have added.
 */
export async function readHeld(scope: Scope, account: Account): Promise<Holding[]> {
  const holdings = await loadHoldings(scope, account.id);
  if (account.type !== INVESTMENT_TYPE) return holdings;
  const day = await readMarketDay(scope);
  const cents = (await readBalanceCents(scope, account)) - valueCentsOn(holdings, day);
  if (cents === 0) return holdings;
  const { id, householdId } = account;
  const added = holdings.filter(({ isManual }) => isManual);
  const largest = maxBy(added.length > 0 ? added : holdings, (holding) => valueCentsOn([holding], day));
  const { name, type } = cents < 0 && largest ? toExcess(account, largest) : toRest(account, holdings);
  const security = { ...CASH, id, name, type, ticker: '' };
  const held = { quantity: cents / 100, costBasisCents: null, isManual: false };
  return [...holdings, { id, householdId, accountId: id, securityId: id, type, security, ...held }];
}

export const isAccountItself = ({ securityId, accountId }: Holding) => securityId === accountId;

/** Makes an account's balance the value of its holdings from a day on. */
export async function revalue(scope: Scope, accountId: string, fromDay = scope.today()) {
  const holdings = await loadHoldings(scope, accountId);
  await rewriteBalances(scope, accountId, fromDay, (_, day) => valueCentsOn(holdings, day));
}

/** Values the days that have passed since anybody looked. */
export async function revaluePassedDays(scope: Scope) {
  const behind = await scope.db
    .selectFrom('account')
    .innerJoin('balanceHistory', 'balanceHistory.accountId', 'account.id')
    .select(['account.id', 'lastDay'])
    .where('trackingMethod', '=', 'holdings')
    .where('lastDay', '<', scope.today())
    .execute();
  for (const { id, lastDay } of behind) await revalue(scope, id, shiftDay(lastDay, { days: 1 }));
}

/** A real bank says itself what an account of it is worth. */
async function afterChange(scope: Scope, { id, trackingMethod }: Account) {
  if (trackingMethod !== 'holdings') return;
  await revalue(scope, id);
  await markBalanceUpdated(scope, id);
}

function checkQuantity(quantity: number) {
  if (quantity <= 0) throw new Refusal('Please enter a quantity above zero.', { field: 'quantity' });
  if (quantity > MAX_QUANTITY) throw new Refusal('This quantity is too large.', { field: 'quantity' });
  return quantity;
}

async function requireHolding(scope: Scope, id: string) {
  const holding = found(
    await scope.db.selectFrom('holding').selectAll().where('id', '=', id).executeTakeFirst(),
    'holding',
  );
  return { holding, account: await requireAccount(scope, holding.accountId) };
}

/**
 * What a position has cost once there are more or fewer of it, until the household says otherwise: what comes is bought today,
 * and what goes takes its part of the cost along.
 */
function costAfter({ today }: Scope, { security, costBasisCents, quantity: before }: Position, quantity: number) {
  if (costBasisCents === null || quantity === before) return costBasisCents;
  const price = quantity > before ? priceCentsOn(security, toDayNumber(today())) : costBasisCents / before;
  return costBasisCents + Math.round((quantity - before) * price);
}

export async function createHolding(scope: Scope, { accountId, securityId, quantity }: CreateManualHoldingInput) {
  const account = await requireAccount(scope, accountId);
  if (account.type !== INVESTMENT_TYPE || hasManualBalance(account)) {
    throw new Refusal("This account isn't tracked by its holdings.");
  }
  if (account.closedOn) throw new Refusal("A holding can't be added to a closed account.");
  await requireRoom(scope, 'holding', MAX_HOLDINGS, 'holdings');
  const security = await requireSecurity(scope, securityId);
  const holding = await scope.db
    .insertInto('holding')
    .values({
      id: newId(),
      accountId,
      securityId,
      type: security.type,
      quantity: checkQuantity(quantity),
      costBasisCents: costAfter(scope, { quantity: 0, costBasisCents: 0, security }, quantity),
      isManual: true,
    })
    .returningAll()
    .executeTakeFirstOrThrow();
  await afterChange(scope, account);
  return { ...holding, security };
}

/** The quantity of a synced holding is its institution's to tell; a form may send it back, and it stays. */
export async function updateHolding(scope: Scope, input: UpdateHoldingInput) {
  const { holding, account } = await requireHolding(scope, input.id);
  const before = await withSecurity(scope, holding);
  const type = input.securityType ?? before.type;
  requireTypeDisplay(type);
  const told = input.userCostBasis ?? input.costBasis;
  if (told && told < 0) throw new Refusal("This amount can't be negative.", { field: 'costBasis' });
  const quantity = before.isManual ? checkQuantity(input.quantity ?? before.quantity) : before.quantity;
  const costBasisCents = told === undefined ? costAfter(scope, before, quantity) : told && toCents(told, 'costBasis');
  const changes = { type, quantity, costBasisCents };
  await scope.db.updateTable('holding').set(changes).where('id', '=', input.id).execute();
  if (quantity !== before.quantity) await afterChange(scope, account);
  return { ...before, ...changes };
}

export async function deleteHolding(scope: Scope, id: string) {
  const { holding, account } = await requireHolding(scope, id);
  if (!holding.isManual) throw new Refusal('Its institution says that this account holds it.');
  await scope.db.deleteFrom('holding').where('id', '=', id).execute();
  await afterChange(scope, account);
}

/** Moves the cash that an institution keeps for an account, on each amount's day. */
export async function addSyncedCash(scope: Scope, accountId: string, amounts: { date: string; cents: number }[]) {
  // The days until then had the cash of before.
  await revaluePassedDays(scope);
  const held = (await loadHoldings(scope, accountId)).find(
    ({ securityId, isManual }) => securityId === CASH.id && !isManual,
  );
  const costBasisCents = Math.round((held?.quantity ?? 0) * 100) + sumBy(amounts, ({ cents }) => cents);
  const cash = { quantity: costBasisCents / 100, costBasisCents };
  const write = held
    ? scope.db.updateTable('holding').set(cash).where('id', '=', held.id)
    : scope.db
        .insertInto('holding')
        .values({ ...cash, id: newId(), accountId, securityId: CASH.id, type: CASH.type, isManual: false });
  await write.execute();
  await addToBalances(scope, accountId, amounts);
}

export async function createInvestmentsAccount(scope: Scope, input: CreateManualInvestmentsAccountInput) {
  const { name, subtype, heldSince, manualInvestmentsTrackingMethod: method } = input;
  const displayBalance = method === 'balances' ? input.initialBalance : 0;
  const account = await createManualAccount(
    scope,
    { name, subtype, heldSince, type: INVESTMENT_TYPE, displayBalance },
    method,
  );
  for (const holding of input.initialHoldings ?? []) await createHolding(scope, { ...holding, accountId: account.id });
  return account;
}
