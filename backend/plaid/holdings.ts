import type { Holding, Security } from 'plaid';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import { isAmong } from '../frame/search.ts';
import { isInDollars, optionalCents } from './accountTypes.ts';
import type { Told } from './tables.ts';
import type { Accounts } from './told.ts';

const TYPES: Record<string, string> = {
  cash: 'cash',
  cryptocurrency: 'cryptocurrency',
  derivative: 'derivative',
  equity: 'equity',
  etf: 'etf',
  'fixed income': 'fixed_income',
  loan: 'loan',
  'mutual fund': 'mutual_fund',
};

/** From what an institution says a position is worth: its own price may be rounded. */
const priceOf = ({ institution_value, institution_price, quantity }: Holding) =>
  100 * (quantity > 0 && institution_value > 0 ? institution_value / quantity : institution_price);

/** Keeps each security with its price of today, so that its course can be drawn from then on. */
async function saveSecurities({ db, today }: Scope, securities: Security[], holdings: Holding[]) {
  const day = toDayNumber(today());
  const ids = securities.map(({ security_id }) => security_id);
  const known = await db.selectFrom('heldSecurity').selectAll().where(isAmong('id', ids)).execute();
  for (const { security_id: id, name, ticker_symbol, type } of securities) {
    const holding = holdings.find(({ security_id }) => security_id === id);
    if (!holding) continue;
    const earlier = known.find((row) => row.id === id)?.prices.filter(([toldOn]) => toldOn < day) ?? [];
    const ticker = ticker_symbol ?? '';
    const told = {
      ticker,
      name: cutText(name ?? (ticker || 'Security')),
      type: TYPES[type ?? ''] ?? 'other',
      prices: JSON.stringify([...earlier, [day, priceOf(holding)]]),
    };
    await db
      .insertInto('heldSecurity')
      .values({ id, ...told })
      .onConflict((conflict) => conflict.columns(['householdId', 'id']).doUpdateSet(told))
      .execute();
  }
}

/** Makes the positions of an account what its institution says. A type or a cost that a person has entered stays. */
async function saveHoldings(scope: Scope, accountId: string, holdings: Holding[], costs: Told['costs'] = {}) {
  const { db } = scope;
  const known = await db
    .selectFrom('holding')
    .selectAll()
    .where('accountId', '=', accountId)
    .where('isManual', '=', false)
    .execute();
  const gone = known.filter(({ securityId }) => !holdings.some(({ security_id }) => security_id === securityId));
  await db
    .deleteFrom('holding')
    .where(
      isAmong(
        'id',
        gone.map(({ id }) => id),
      ),
    )
    .execute();
  const securities = await db.selectFrom('heldSecurity').select(['id', 'type']).execute();
  const newCosts: Told['costs'] = {};
  for (const { security_id: securityId, quantity, cost_basis } of holdings) {
    const costBasisCents = optionalCents(cost_basis);
    newCosts[securityId] = costBasisCents;
    const held = known.find((row) => row.securityId === securityId);
    if (!held) {
      const type = securities.find(({ id }) => id === securityId)?.type ?? 'other';
      await db
        .insertInto('holding')
        .values({ id: newId(), accountId, securityId, type, quantity, costBasisCents, isManual: false })
        .execute();
      continue;
    }
    const isOurs = held.costBasisCents === (costs[securityId] ?? null);
    await db
      .updateTable('holding')
      .set({ quantity, ...(isOurs && { costBasisCents }) })
      .where('id', '=', held.id)
      .execute();
  }
  return newCosts;
}

/** Gives the costs that were told, by account. */
export async function takeInHoldings(
  scope: Scope,
  accounts: Accounts,
  { holdings, securities }: { holdings: Holding[]; securities: Security[] },
  toldOf: ReadonlyMap<string, Told>,
) {
  const inDollars = holdings.filter((holding) => holding.quantity !== 0 && isInDollars(holding));
  await saveSecurities(scope, securities, inDollars);
  const costs = new Map<string, Told['costs']>();
  for (const [plaidId, { id, type }] of accounts) {
    if (type !== 'brokerage') continue;
    const held = inDollars.filter(({ account_id }) => account_id === plaidId);
    costs.set(id, await saveHoldings(scope, id, held, toldOf.get(id)?.costs));
  }
  return costs;
}
