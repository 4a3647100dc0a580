import { sumBy } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../../accounts/accountTypes.ts';
import { isHidden } from '../../accounts/accounts.ts';
import { readDisplayCents } from '../../accounts/netWorth.ts';
import type { Scope } from '../../frame/context.ts';
import { fromCents, toCents } from '../../frame/money.ts';
import { aggregateBySecurity, loadPortfolio } from '../../investments/portfolio.ts';
import { formatDollars, tableBlock, text } from '../blocks/blocks.ts';
import { accountParameters, listAsked } from './accounts.ts';
import { defineTool, listOf } from './defineTool.ts';

/** What people call the types of security. */
export const HOLDING_KINDS = [
  { id: 'stocks', name: 'Stocks', types: ['equity'] },
  { id: 'funds', name: 'Funds', types: ['mutual_fund', 'etf'] },
  { id: 'mutualFunds', name: 'Mutual funds', types: ['mutual_fund'] },
  { id: 'etfs', name: 'ETFs', types: ['etf'] },
  { id: 'bonds', name: 'Bonds', types: ['fixed_income'] },
  { id: 'crypto', name: 'Crypto', types: ['cryptocurrency'] },
];

export const formatQuantity = (quantity: number) => quantity.toLocaleString('en-US', { maximumFractionDigits: 6 });

/** The accounts of the Investments screen, or those that are asked for by their names. */
async function listInvestments(scope: Scope, args: Parameters<typeof listAsked>[1]) {
  const accounts = (await listAsked(scope, args)).filter(({ type }) => type === INVESTMENT_TYPE);
  return args.accounts?.length
    ? accounts
    : accounts.filter((account) => account.includeInNetWorth && !isHidden(account));
}

export const listHoldings = defineTool({
  name: 'listHoldings',
  description:
    'The stocks, funds, bonds and coins in the investment accounts, with their quantities and their values in dollars, the ' +
    'largest first. `value` is theirs together, and `total` that of all that the accounts hold. What is in the accounts of ' +
    '`unlisted` is not known.',
  parameters: {
    ...accountParameters,
    securities: listOf('Ids of securities'),
    kinds: listOf(`Only these kinds: ${HOLDING_KINDS.map(({ id }) => id).join(', ')}`),
  },
  describe: () => ({ title: 'Looking at your investments' }),
  async run(scope, { securities, kinds, ...args }) {
    const accounts = await listInvestments(scope, args);
    const names = new Map(accounts.map(({ id, name }) => [id, name]));
    // No ids at all would stand for every account.
    const held =
      accounts.length > 0 ? aggregateBySecurity(await loadPortfolio(scope, { accountIds: [...names.keys()] })) : [];
    const listed = new Set(held.flatMap(({ holdings }) => holdings.map(({ accountId }) => accountId)));
    const unlisted = await Promise.all(
      accounts
        .filter(({ id }) => !listed.has(id))
        .map(async (account) => ({
          id: account.id,
          name: account.name,
          isCrypto: account.subtype === 'cryptocurrency',
          value: fromCents(await readDisplayCents(scope, account)),
        })),
    );
    const types = kinds && HOLDING_KINDS.filter(({ id }) => kinds.includes(id)).flatMap((kind) => kind.types);
    const holdings = held
      .filter(
        ({ security, holdings: parts }) =>
          (!securities || securities.includes(security.id)) &&
          (!types || parts.some(({ type }) => types.includes(type))),
      )
      .map(({ security, quantity, totalValue, holdings: parts }) => ({
        id: security.id,
        ticker: security.ticker,
        name: security.name,
        type: security.type,
        quantity,
        value: totalValue,
        accounts: [...new Set(parts.flatMap(({ accountId }) => names.get(accountId) ?? []))],
      }));
    const sumOf = (rows: { value: number }[]) => fromCents(sumBy(rows, ({ value }) => toCents(value)));
    return {
      data: {
        value: sumOf(holdings),
        total: sumOf(held.map(({ totalValue }) => ({ value: totalValue }))),
        holdings,
        unlisted: unlisted.filter(({ value }) => value !== 0),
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
