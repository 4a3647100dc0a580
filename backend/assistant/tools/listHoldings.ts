import { partition, sumBy } from 'es-toolkit';
import type { Account } from '../../accounts/accounts.ts';
import { INVESTMENT_TYPE } from '../../accounts/accountTypes.ts';
import type { Scope } from '../../frame/context.ts';
import { fromCents, toCents } from '../../frame/money.ts';
import { isAccountItself } from '../../investments/holdings.ts';
import { aggregateBySecurity, loadPortfolio, toSpan, totalCost, valueChange } from '../../investments/portfolio.ts';
import { formatDollars, tableBlock, text } from '../blocks/blocks.ts';
import { accountParameters, listAsked } from './accounts.ts';
import { day, defineTool, listOf } from './defineTool.ts';

/** What people call the types of security. */
export const HOLDING_KINDS = [
  { id: 'stocks', name: 'Stocks', types: ['equity'] },
  { id: 'funds', name: 'Funds', types: ['mutual_fund', 'etf'] },
  { id: 'mutualFunds', name: 'Mutual funds', types: ['mutual_fund'] },
  { id: 'etfs', name: 'ETFs', types: ['etf'] },
  { id: 'bonds', name: 'Bonds', types: ['fixed_income'] },
  /** Told by their names alone */
  { id: 'bondFunds', name: 'Bond funds', types: [] },
  { id: 'crypto', name: 'Crypto', types: ['cryptocurrency'] },
];

export const formatQuantity = (quantity: number) => quantity.toLocaleString('en-US', { maximumFractionDigits: 6 });

/** The accounts of the Investments screen, or those that are asked for by their names. */
async function listInvestments(scope: Scope, args: Parameters<typeof listAsked>[1]) {
  const asked = await listAsked(scope, args);
  const accounts = asked.filter(({ type }) => type === INVESTMENT_TYPE);
  const isShown = (account: Account) => account.includeInNetWorth && !account.closedOn;
  return {
    hasOthers: accounts.length < asked.length,
    accounts: args.accounts?.length ? accounts : accounts.filter(isShown),
  };
}

export const listHoldings = defineTool({
  name: 'listHoldings',
  description:
    'The stocks, funds, bonds and coins in the investment accounts, with their quantities and their values in dollars, the ' +
    'largest first. `value` is theirs together, and `total` that of all that the accounts hold. What is in the accounts of ' +
    '`unlisted` is not known. `cost` is null where nobody knows it, and `change` is what prices did in the period.',
  parameters: {
    ...accountParameters,
    securities: listOf('Ids of securities'),
    kinds: listOf(`Only these kinds: ${HOLDING_KINDS.map(({ id }) => id).join(', ')}`),
    startDate: day('The first day of a period in which prices changed; absent for the last 30 days'),
    endDate: day('Its last day'),
  },
  describe: () => ({ title: 'Looking at your investments' }),
  async run(scope, { securities, kinds, startDate, endDate, ...args }) {
    const { accounts, hasOthers } = await listInvestments(scope, args);
    const names = new Map(accounts.map(({ id, name }) => [id, name]));
    // No ids at all would stand for every account.
    const all =
      accounts.length > 0 ? aggregateBySecurity(await loadPortfolio(scope, { accountIds: [...names.keys()] })) : [];
    // An account for coins holds nothing else.
    const [unlisted, held] = partition(
      all,
      ({ security, holdings }) => holdings.every(isAccountItself) && security.type !== 'cryptocurrency',
    );
    const toTypes = (ids: string[]) => HOLDING_KINDS.filter(({ id }) => ids.includes(id)).flatMap((kind) => kind.types);
    const types = kinds && toTypes(kinds);
    const except = args.except ?? [];
    const holdings = held
      .filter(
        ({ security, holdings: parts }) =>
          (!securities || securities.includes(security.id)) &&
          ![...except, ...toTypes(except)].some((id) => id === security.id || id === security.type) &&
          (!types ||
            parts.some(({ type }) => types.includes(type)) ||
            (kinds.includes('bondFunds') && /\bbonds?\b/i.test(security.name ?? ''))),
      )
      .map(({ security, quantity, totalValue, holdings: parts, portfolio }) => ({
        id: security.id,
        ticker: security.ticker,
        name: security.name,
        type: security.type,
        quantity,
        value: totalValue,
        cost: totalCost(parts),
        change: valueChange(parts, toSpan(scope, { startDate, endDate }, portfolio.today)).changeDollars,
        accounts: [...new Set(parts.flatMap(({ accountId }) => names.get(accountId) ?? []))],
      }));
    const sumOf = (rows: { value: number }[]) => fromCents(sumBy(rows, ({ value }) => toCents(value)));
    return {
      data: {
        value: sumOf(holdings),
        total: sumOf(
          held.flatMap(({ totalValue, holdings: parts }) =>
            parts.every(isAccountItself) ? [] : { value: totalValue },
          ),
        ),
        holdings,
        unlisted: unlisted.map(({ security }) => security.name),
        /** Whether that is all there is in the accounts. */
        isWhole: accounts.length > 0 && !hasOthers && unlisted.length === 0,
      },
      blocks: tableBlock(
        ['Holding', 'Shares', 'Value'],
        holdings.map(({ ticker, name, value, quantity }) => [
          text(ticker || name),
          text(formatQuantity(quantity)),
          text(formatDollars(value)),
        ]),
      ),
    };
  },
});
