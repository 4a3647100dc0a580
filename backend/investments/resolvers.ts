/*
 * Answers the investment fields of the GraphQL schema by handing them to the functions for
 * holdings, portfolios, prices and securities. A portfolio is loaded once per query field, and
 * that same object then serves as the parent of its performance, charts and aggregates, so they
 * share one set of holdings and one market day. Holdings and securities carry no day of their own,
 * so their price fields read the market's day themselves. Amounts are reckoned in cents and
 * converted on the way out.
 */
import { loadAccount, type Account } from '../accounts/accounts.ts';
import { fromDayNumber } from '../accounts/days.ts';
import type { Context, Scope } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { fromCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  DateRange,
  MutationCreateManualHoldingArgs,
  MutationCreateManualInvestmentsAccountArgs,
  MutationUpdateHoldingArgs,
  PortfolioBatchedPerformanceArgs,
  QueryPortfolioArgs,
  QuerySecuritiesArgs,
  QuerySecurityHistoricalPerformanceArgs,
} from '../generated/resolvers.ts';
import { drawMark } from '../images/marks.ts';
import {
  createHolding,
  createInvestmentsAccount,
  deleteHolding,
  readHeld,
  readMarketDay,
  updateHolding,
  valueCentsOn,
  type Holding,
} from './holdings.ts';
import {
  aggregateBySecurity,
  allocateByType,
  chartPortfolio,
  chartSecurity,
  findPricedSince,
  listTopMovers,
  loadPortfolio,
  oneDayUpTo,
  priceChange,
  toSpan,
  totalCost,
  valueChange,
  type Aggregate,
  type Portfolio,
  type Span,
} from './portfolio.ts';
import { priceCentsOn } from './prices.ts';
import { BENCHMARKS, findSecurity, requireTypeDisplay, searchSecurities, type Security } from './securities.ts';

interface ById {
  id: string;
}

/**
 * The span travels with the security because the chart's resolver sees just its parent, not the
 * range that was asked for.
 */
interface SecurityPerformance {
  security: Security;
  span: Span;
}

const totalValue = ({ holdings, today }: Portfolio) => fromCents(valueCentsOn(holdings, today));

/**
 * Goes by the type of the object it is given, so a holding whose type was changed shows its own
 * and not that of its security.
 */
const typeDisplay = ({ type }: { type: string }) => requireTypeDisplay(type);

/**
 * The last finished day is the one before the market's today. The time given below must stay on
 * that same day.
 */
const closingPrice = async (security: Security, scope: Scope) =>
  fromCents(priceCentsOn(security, (await readMarketDay(scope)) - 1));

/**
 * If the market's day is 2026-03-10, this gives 2026-03-09T21:00:00.000Z.
 */
const closingPriceUpdatedAt = async (_: unknown, _args: unknown, context: Context) =>
  `${fromDayNumber((await readMarketDay(context)) - 1)}T21:00:00.000Z`;

const readDayChange = async (security: Security, scope: Scope) =>
  priceChange(security, oneDayUpTo(await readMarketDay(scope)));

/** The app asks for its seven shortcuts at once. */
const MAX_RANGES = 20;

export const resolvers = {
  Query: {
    // Without input, these are the accounts that count in net worth, over the last 30 days.
    portfolio: (_: unknown, { input }: QueryPortfolioArgs, context: Context) => loadPortfolio(context, input ?? {}),
    security: (_: unknown, { id }: ById, context: Context) => findSecurity(context, id),
    // No limit means everything found. A negative one gives nothing; passed on to slice as it is,
    // -1 would drop the last find instead.
    securities: (_: unknown, { search, limit }: QuerySecuritiesArgs) =>
      searchSecurities(search).slice(0, Math.max(0, limit ?? Infinity)),
    async securityHistoricalPerformance(
      _: unknown,
      { input }: QuerySecurityHistoricalPerformanceArgs,
      context: Context,
    ): Promise<SecurityPerformance[]> {
      // Repeated ids are looked up once, in the order of their first mention. The promises are
      // awaited together further down.
      const wanted = [...new Set(input.securityIds)].map((id) => findSecurity(context, id));
      // The same function sets the portfolio's span, which keeps both charts on the same days for
      // one range.
      const span = toSpan(context, input, await readMarketDay(context));
      // Unknown securities are left out, so the answer can be shorter than the list of ids and
      // must be matched by security, not by position.
      return (await Promise.all(wanted)).flatMap((security) => (security ? { security, span } : []));
    },
  },

  Mutation: {
    createManualInvestmentsAccount: async (
      _: unknown,
      { input }: MutationCreateManualInvestmentsAccountArgs,
      context: Context,
    ) => ({ account: await createInvestmentsAccount(context, input) }),
    createManualHolding: async (_: unknown, { input }: MutationCreateManualHoldingArgs, context: Context) => ({
      holding: await createHolding(context, input),
    }),
    updateHolding: async (_: unknown, { input }: MutationUpdateHoldingArgs, context: Context) => ({
      holding: await updateHolding(context, input),
    }),
    async deleteHolding(_: unknown, { id }: ById, context: Context) {
      await deleteHolding(context, id);
      // Reached whenever deleteHolding doesn't throw; its result isn't looked at.
      return { deleted: true };
    },
  },

  Account: {
    holdingsCount: async (account: Account, _: unknown, context: Context) => (await readHeld(context, account)).length,
  },

  Portfolio: {
    // The portfolio itself is the parent of the performance fields, so nothing is loaded again for
    // them.
    performance: (portfolio: Portfolio) => portfolio,
    pricedSince: ({ holdings }: Portfolio) => findPricedSince(holdings.map(({ security }) => security)),
    allocationSimple: allocateByType,
    aggregateHoldings: (portfolio: Portfolio) => ({
      edges: aggregateBySecurity(portfolio).map((node) => ({ node, cursor: node.id })),
    }),
    // Each range gets a copy of the portfolio with another span, in the order asked for. Holdings
    // and worths are reused, and a range that is null falls back on the default days.
    batchedPerformance(portfolio: Portfolio, { input }: PortfolioBatchedPerformanceArgs, context: Context) {
      const ranges = input ?? [];
      // Twenty ranges still pass and twenty-one are refused, before a single chart is reckoned.
      if (ranges.length > MAX_RANGES) throw new Refusal(`Please ask for at most ${MAX_RANGES} periods at a time.`);
      return {
        totalValue: totalValue(portfolio),
        historicalCharts: ranges.map((range) => ({
          ...portfolio,
          span: toSpan(context, range ?? {}, portfolio.today),
        })),
      };
    },
  },

  HistoricalChartForPeriod: {
    // Names the days really charted, after toSpan has cut a range that is too long or begins after
    // its end.
    period: ({ span }: Portfolio) => `${fromDayNumber(span.first)}/${fromDayNumber(span.last)}`,
    chart: chartPortfolio,
  },

  PortfolioPerformance: {
    totalValue,
    // Null as soon as the cost of one holding is unknown, since a partial sum would look like the
    // whole.
    totalBasis: ({ holdings }: Portfolio) => totalCost(holdings),
    totalCostBasis: ({ holdings }: Portfolio) => totalCost(holdings),
    // Values today's holdings at both ends of the span, whatever they cost and whenever they were
    // bought. Ten units going from 5 to 6 dollars give 10 dollars, or 20 percent.
    totalChangeDollars: ({ holdings, span }: Portfolio) => valueChange(holdings, span).changeDollars,
    totalChangePercent: ({ holdings, span }: Portfolio) => valueChange(holdings, span).changePercent,
    // Runs from yesterday to today, independent of the span that the portfolio was asked for.
    oneDayChangeDollars: ({ holdings, today }: Portfolio) => valueChange(holdings, oneDayUpTo(today)).changeDollars,
    oneDayChangePercent: ({ holdings, today }: Portfolio) => valueChange(holdings, oneDayUpTo(today)).changePercent,
    historicalChart: chartPortfolio,
    // Their course is made up, and would pass for the market's beside real money.
    benchmarks: ({ holdings, span }: Portfolio) =>
      holdings.some(({ security }) => security.prices)
        ? []
        : BENCHMARKS.map((security): SecurityPerformance => ({ security, span })),
    topMovers: listTopMovers,
  },

  SecurityPerformance: {
    historicalChart: ({ security, span }: SecurityPerformance) => chartSecurity(security, span),
  },

  AggregateHolding: {
    basis: ({ holdings }: Aggregate) => totalCost(holdings),
    costBasis: ({ holdings }: Aggregate) => totalCost(holdings),
    // Follows the price of one unit over the portfolio's span, so the quantity held plays no part.
    securityPriceChangeDollars: ({ security, portfolio }: Aggregate) =>
      priceChange(security, portfolio.span).changeDollars,
    securityPriceChangePercent: ({ security, portfolio }: Aggregate) =>
      priceChange(security, portfolio.span).changePercent,
    // Takes its own range instead of the portfolio's, but ends on the day the portfolio was loaded
    // for, so it agrees with its neighbours.
    securityPriceChangeForPeriod: ({ security, portfolio }: Aggregate, range: DateRange, context: Context) =>
      priceChange(security, toSpan(context, range, portfolio.today)),
  },

  Holding: {
    account: ({ accountId }: Holding, _: unknown, context: Context) => loadAccount(context, accountId),
    name: ({ security }: Holding) => security.name,
    ticker: ({ security }: Holding) => security.ticker,
    typeDisplay,
    // Reckoned as a list of one, by the same function as the totals, so that single values and
    // sums follow one rule.
    value: async (holding: Holding, _: unknown, context: Context) =>
      fromCents(valueCentsOn([holding], await readMarketDay(context))),
    costBasis: ({ costBasisCents }: Holding) => fromCents(costBasisCents),
    closingPrice: ({ security }: Holding, _: unknown, context: Context) => closingPrice(security, context),
    closingPriceUpdatedAt,
  },

  Security: {
    typeDisplay,
    // Null for cash and for securities with made-up prices, which have no first told day.
    pricedSince: (security: Security) => findPricedSince([security]),
    logo: ({ mark }: Security) => (mark ? drawMark(mark).toString('base64') : null),
    currentPrice: async (security: Security, _: unknown, context: Context) =>
      fromCents(priceCentsOn(security, await readMarketDay(context))),
    // The moment of the request, whereas the closing price is dated to the day before.
    currentPriceUpdatedAt: (_: unknown, _args: unknown, context: Context) => context.now().toISOString(),
    closingPrice: (security: Security, _: unknown, context: Context) => closingPrice(security, context),
    closingPriceUpdatedAt,
    oneDayChangeDollars: async (security: Security, _: unknown, context: Context) =>
      (await readDayChange(security, context)).changeDollars,
    oneDayChangePercent: async (security: Security, _: unknown, context: Context) =>
      (await readDayChange(security, context)).changePercent,
  },
} satisfies Resolvers;
