/*
 * Gives a household's investment accounts their sample positions. The account's subtype picks a
 * set of tickers and quantities, each ticker is resolved to a listed security, and the cost is
 * worked out from an earlier price. An account's rows are inserted first, and the account is then
 * revalued from the sample's first day.
 */
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { revalue } from './holdings.ts';
import { priceCentsOn } from './prices.ts';
import { securityOfTicker } from './securities.ts';

/** Quantities by ticker, for each subtype of account. */
const POSITIONS: Record<string, Record<string, number>> = {
  brokerage: { VTI: 62.5, QQQ: 14, ORVX: 35, LMQL: 9, BRMW: 40, ZPHR: 55, GLMR: 0.842, TN35: 50, USD: 1_840.25 },
  st_401k: { EVTRX: 1_184.32, EVGRX: 142.75, EVBDX: 910.4 },
  roth: { VTI: 41.2, CPWX: 88, AGG: 36, USD: 212.6 },
  st_529: { CPWX: 30, CPDV: 18 },
};

export async function addSampleHoldings(scope: Scope, { from, random }: Sample) {
  for (const { id: accountId, subtype } of await listAccounts(scope, { accountType: INVESTMENT_TYPE })) {
    // A subtype without an entry in POSITIONS gives an empty list, not an error.
    const holdings = Object.entries(POSITIONS[subtype] ?? {}).map(([ticker, quantity]) => {
      const security = securityOfTicker(ticker);
      // The price is taken from up to 500 days before the sample begins. Quantities can be
      // fractions, so the product is rounded to fit the integer column.
      const costBasisCents = Math.round(quantity * priceCentsOn(security, toDayNumber(from) - random.int(0, 500)));
      return {
        id: newId(),
        accountId,
        securityId: security.id,
        type: security.type,
        quantity,
        costBasisCents,
        isManual: false,
      };
    });
    await insertMany(scope.db, 'holding', holdings);
    await revalue(scope, accountId, from);
  }
}
