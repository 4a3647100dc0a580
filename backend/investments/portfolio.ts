import { sumBy, uniqBy } from 'es-toolkit';
import { listAccounts, toCounted, toRequested } from '../accounts/accounts.ts';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { chartDays, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import type { DateRange, PortfolioInput } from '../generated/resolvers.ts';
import { isAccountItself, readHeld, readMarketDay, valueCentsOn, type Holding } from './holdings.ts';
import { percentChange, priceCentsOn } from './prices.ts';
import { CASH, requireTypeDisplay, type Security } from './securities.ts';

const DEFAULT_SPAN_IN_DAYS = 30;
const LONGEST_SPAN_IN_DAYS = 20 * 365;
const DEFAULT_TOP_MOVERS = 4;

export interface Span {
  first: number;
  last: number;
}

export interface Portfolio {
  /** What is held today. */
  holdings: Holding[];
  /** What its accounts held on a day, in cents, with those that were closed since. */
  worthOn: (day: number) => number;
  input: PortfolioInput;
  today: number;
  span: Span;
}

/**
 * Portfolios and securities are charted over the same days for one range, since the app pairs them by position. What ends
 * today ends with the market's day.
 */
export function toSpan(scope: Scope, { startDate, endDate }: DateRange, today: number): Span {
  const last = endDate && endDate < scope.today() ? toDayNumber(endDate) : today;
  const first = startDate ? toDayNumber(startDate) : last - DEFAULT_SPAN_IN_DAYS;
  return { first: Math.min(last, Math.max(first, last - LONGEST_SPAN_IN_DAYS)), last };
}

/** What is in the named accounts; without names, in those that make up "Investments" in net worth. */
export async function loadPortfolio(scope: Scope, input: PortfolioInput): Promise<Portfolio> {
  const { accountIds, includeHiddenHoldings } = input;
  const accounts = await listAccounts(scope, { ids: accountIds, accountType: INVESTMENT_TYPE });
  const counted = accountIds?.length || includeHiddenHoldings ? toRequested(accounts) : toCounted(scope, accounts);
  const open = counted.filter(({ closedOn }) => !closedOn);
  const holdings = (await Promise.all(open.map((account) => readHeld(scope, account)))).flat();
  const worths = await Promise.all(counted.map((account) => loadWorth(scope, account)));
  const today = await readMarketDay(scope);
  return {
    holdings,
    worthOn: (day) => sumBy(worths, (worth) => worth.on(day)),
    input,
    today,
    span: toSpan(scope, input, today),
  };
}

function toChart({ first, last }: Span, pricedOn: (day: number) => number, worthOn = pricedOn) {
  const start = pricedOn(first);
  return chartDays(first, last).map((day) => ({
    date: fromDayNumber(day),
    value: fromCents(worthOn(day)),
    returnPercent: percentChange(start, pricedOn(day)),
  }));
}

/**
 * What the accounts held on each day, as in net worth. The return is that of today's holdings at each day's prices, so that buying
 * more never shows as one.
 */
export const chartPortfolio = ({ holdings, worthOn, span }: Portfolio) =>
  toChart(span, (day) => valueCentsOn(holdings, day), worthOn);

export const chartSecurity = (security: Security, span: Span) => toChart(span, (day) => priceCentsOn(security, day));

function toChange({ first, last }: Span, centsOn: (day: number) => number) {
  const [before, after] = [centsOn(first), centsOn(last)];
  return { changeDollars: fromCents(after - before), changePercent: percentChange(before, after) };
}

export const oneDayUpTo = (today: number): Span => ({ first: today - 1, last: today });

export const valueChange = (holdings: Holding[], span: Span) => toChange(span, (day) => valueCentsOn(holdings, day));

export const priceChange = (security: Security, span: Span) => toChange(span, (day) => priceCentsOn(security, day));

/** The first day on which an institution told a price of any of these. Those of cash, and made-up ones, are known of every day. */
export function findPricedSince(securities: Security[]) {
  const days = securities.flatMap(({ type, prices }) => (type === CASH.type ? [] : (prices?.[0]?.[0] ?? [])));
  return days.length > 0 ? fromDayNumber(Math.min(...days)) : null;
}

/** Unknown when the cost of any of the holdings is. */
export const totalCost = (holdings: Holding[]) =>
  holdings.some(({ costBasisCents }) => costBasisCents === null)
    ? null
    : fromCents(holdings.reduce((total, { costBasisCents }) => total + (costBasisCents ?? 0), 0));

/** Groups with their share in percent, the largest first. Shares have one decimal and add up to exactly 100. */
function allocate({ holdings, today }: Portfolio, keyOf: (holding: Holding) => string) {
  const totalCents = valueCentsOn(holdings, today);
  const groups = [...Map.groupBy(holdings, keyOf)].map(([key, members]) => {
    const cents = valueCentsOn(members, today);
    const exact = totalCents === 0 ? 0 : (cents / totalCents) * 1000;
    return { key, holdings: members, cents, tenths: Math.floor(exact), remainder: exact % 1 };
  });
  const missing = totalCents === 0 ? 0 : groups.reduce((left, { tenths }) => left - tenths, 1000);
  for (const group of groups.toSorted((one, other) => other.remainder - one.remainder).slice(0, missing))
    group.tenths++;
  return groups
    .sort((one, other) => other.cents - one.cents)
    .map(({ key, holdings, cents, tenths }) => ({
      key,
      holdings,
      totalValue: fromCents(cents),
      allocationPercent: tenths / 10,
    }));
}

export const allocateByType = (portfolio: Portfolio) =>
  allocate(portfolio, ({ type }) => type).map((group) => ({
    ...group,
    type: group.key,
    typeDisplay: requireTypeDisplay(group.key),
  }));

export function aggregateBySecurity(portfolio: Portfolio) {
  const { accountIds, includeHiddenHoldings } = portfolio.input;
  // Clients cache by id, and one security adds up differently for each choice of accounts.
  const choice = accountIds?.length ? accountIds.toSorted().join() : includeHiddenHoldings ? 'all' : 'shown';
  return allocate(portfolio, ({ securityId }) => securityId).map((group) => ({
    ...group,
    id: `${group.key}:${choice}`,
    security: group.holdings[0]!.security,
    // Fifteen digits drop the noise of adding binary fractions.
    quantity: Number(sumBy(group.holdings, ({ quantity }) => quantity).toPrecision(15)),
    portfolio,
  }));
}

export type Aggregate = ReturnType<typeof aggregateBySecurity>[number];

/** The held securities whose price has moved most since yesterday, up or down. */
export function listTopMovers({ holdings, today, input }: Portfolio) {
  const move = (security: Security) => Math.abs(priceChange(security, oneDayUpTo(today)).changePercent);
  const moving = holdings.filter((holding) => holding.type !== CASH.type && !isAccountItself(holding));
  return uniqBy(moving, ({ securityId }) => securityId)
    .map(({ security }) => security)
    .sort((one, other) => move(other) - move(one))
    .slice(0, Math.max(0, input.topMoversLimit ?? DEFAULT_TOP_MOVERS));
}
