/*
 * Holds the fixed list of securities and answers lookups by id, by ticker and by search text. The
 * listings are short tuples that toSecurity turns into Security objects once, while the module
 * loads, and callers then share those objects. A lookup by id tries this list first and turns to
 * the heldSecurity table for an id that isn't in it. Lookups by ticker and by text see the list
 * alone, so a household's own securities don't turn up there.
 */
import { crc32 } from 'node:zlib';
import { toSearchKey } from '../../common/rules/names.ts';
import { SECURITY_TYPES } from '../../common/rules/securityTypes.ts';
import type { Scope } from '../frame/context.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { Mark } from '../images/marks.ts';

/**
 * A Map, unlike a plain object, has no inherited keys, so a type such as "constructor" is refused
 * like any other unknown one.
 */
const TYPE_DISPLAYS = new Map(Object.entries(SECURITY_TYPES));

/** What people call a type of security. */
export function requireTypeDisplay(type: string) {
  const display = TYPE_DISPLAYS.get(type);
  if (!display) throw new Refusal('Please choose one of the types.', { field: 'securityType' });
  return display;
}

/** How a price moves: its yearly growth, how closely it follows the market, and how much it swings on its own. */
const TEMPERS = {
  index: { growth: 0.09, beta: 1, swing: 0 },
  broad: { growth: 0.085, beta: 0.95, swing: 0.15 },
  growth: { growth: 0.13, beta: 1.2, swing: 0.45 },
  steady: { growth: 0.06, beta: 0.6, swing: 0.6 },
  lively: { growth: 0.15, beta: 1.2, swing: 1.4 },
  fading: { growth: -0.04, beta: 0.9, swing: 1.2 },
  bond: { growth: 0.02, beta: 0.05, swing: 0.25 },
  wild: { growth: 0.25, beta: 1.5, swing: 3 },
  still: { growth: 0, beta: 0, swing: 0 },
};

/**
 * Either a listed security, described by basePrice, temper and seed, or one read from
 * heldSecurity, which brings its own prices and has neutral values in those three.
 */
export interface Security {
  id: string;
  ticker: string;
  name: string;
  type: string;
  /** The price in dollars around which the year 2026 begins. */
  basePrice: number;
  temper: (typeof TEMPERS)[keyof typeof TEMPERS];
  /**
   * The CRC-32 of the ticker for a listed security, so it is the same after each restart; 0 for
   * one from the database.
   */
  seed: number;
  mark?: Mark;
  /** What a real one has cost, in place of a made-up course. */
  prices?: Row<'heldSecurity'>['prices'];
}

type Listing = [
  ticker: string,
  name: string,
  type: string,
  basePrice: number,
  temper: keyof typeof TEMPERS,
  mark?: Mark,
];

/**
 * The id is made from the ticker: "^GSPC" gives "security-gspc" and "VTI" gives "security-vti".
 * Holdings store this id, so renaming a ticker would cut stored holdings off from their security,
 * and would change the seed too.
 */
const toSecurity = ([ticker, name, type, basePrice, temper, mark]: Listing): Security => ({
  id: `security-${ticker.replace('^', '').toLowerCase()}`,
  ticker,
  name,
  type,
  basePrice,
  temper: TEMPERS[temper],
  seed: crc32(ticker),
  mark,
});

/**
 * Stays out of LISTED, so that it can be reached by id and as a benchmark, but not by ticker or
 * search.
 */
const INDEX = toSecurity(['^GSPC', 'S&P 500', 'other', 6_200, 'index']);

/** What a household can hold, the most popular first. Every price is made up, and so is every company. */
// prettier-ignore
const LISTED = ([
  ['VTI', 'Total US Stock Market ETF', 'etf', 305, 'broad', { shape: 'bars', color: '#9c2f3b' }],
  ['QQQ', 'Nasdaq 100 ETF', 'etf', 540, 'growth', { shape: 'ring', color: '#2447a8' }],
  ['ORVX', 'Orvexa Semiconductor', 'equity', 168, 'lively', { shape: 'clover', color: '#3d8f3a' }],
  ['LMQL', 'Lumiquill Software', 'equity', 412, 'growth', { shape: 'diamond', color: '#5b4bc4' }],
  ['AGG', 'US Aggregate Bond ETF', 'etf', 99, 'bond', { shape: 'waves', color: '#38495c' }],
  ['BRMW', 'Bramblewick Foods', 'equity', 64, 'steady', { shape: 'leaf', color: '#c7662a' }],
  ['CPWX', 'Cairnpeak World Markets ETF', 'etf', 71, 'broad', { shape: 'peak', color: '#17565c' }],
  ['EVTRX', 'Evenfall Target 2055 Fund', 'mutual_fund', 54, 'broad', { shape: 'moon', color: '#b3475f' }],
  ['ZPHR', 'Zephyrine Airways', 'equity', 38, 'fading', { shape: 'waves', color: '#2a8fbd' }],
  ['SLVN', 'Solvanta Energy', 'equity', 92, 'lively', { shape: 'ring', color: '#d3921a' }],
  ['GLMR', 'Glimmercoin', 'cryptocurrency', 2_860, 'wild', { shape: 'diamond', color: '#d9772b' }],
  ['MRWH', 'Merrowell Health', 'equity', 143, 'steady', { shape: 'clover', color: '#c23f66' }],
  ['EVGRX', 'Evenfall Growth Fund', 'mutual_fund', 118, 'growth', { shape: 'moon', color: '#b3475f' }],
  ['CPDV', 'Cairnpeak Dividend ETF', 'etf', 83, 'steady', { shape: 'peak', color: '#17565c' }],
  ['KSTL', 'Kestrelline Motors', 'equity', 227, 'lively', { shape: 'peak', color: '#30343b' }],
  ['TN35', 'Ten-Year Treasury Note', 'fixed_income', 98, 'bond'],
  ['EVBDX', 'Evenfall Core Bond Fund', 'mutual_fund', 11, 'bond', { shape: 'moon', color: '#b3475f' }],
  ['QLLM', 'Quillmere Media', 'equity', 27, 'fading', { shape: 'bars', color: '#7a4fa3' }],
  ['PBLC', 'Pebblecoin', 'cryptocurrency', 46, 'wild', { shape: 'ring', color: '#5f7480' }],
  ['USD', 'US Dollar', 'cash', 1, 'still'],
] satisfies Listing[]).map(toSecurity);

const SECURITIES = new Map([INDEX, ...LISTED].map((security) => [security.id, security]));

/**
 * Fetches a batch of ids with one query. The table has no columns for basePrice, temper and seed,
 * so they are filled in here to complete the type.
 */
const loadHeld = defineRowLoader(async ({ db }, ids) => {
  const rows = await db.selectFrom('heldSecurity').selectAll().where('id', 'in', ids).execute();
  return rows.map((row): Security => ({ ...row, basePrice: 0, temper: TEMPERS.still, seed: 0 }));
});

/**
 * The list wins: a stored row with the id of a listed security would not be read.
 */
export const findSecurity = async (scope: Scope, id: string) => SECURITIES.get(id) ?? loadHeld(scope, id);

export const requireSecurity = async (scope: Scope, id: string) => found(await findSecurity(scope, id), 'security');

/**
 * The match is exact, so "vti" doesn't find VTI.
 */
export function securityOfTicker(ticker: string) {
  const security = LISTED.find((listed) => listed.ticker === ticker);
  return found(security, 'security');
}

/**
 * Runs while the module loads, so it must stay below LISTED, which can't be read before its
 * declaration has run.
 */
export const CASH = securityOfTicker('USD');

/**
 * map also passes an index, which securityOfTicker ignores; a second parameter there would receive
 * it.
 */
export const BENCHMARKS = [INDEX, ...['QQQ', 'VTI', 'AGG'].map(securityOfTicker)];

/** Tickers that begin with the text come before other matches; otherwise by popularity. */
export function searchSecurities(search: string) {
  const text = toSearchKey(search);
  const rank = ({ ticker }: Security) => (toSearchKey(ticker).startsWith(text) ? 0 : 1);
  // The filter makes a new array, so sorting leaves LISTED as it is. The sort is stable, so equal
  // ranks keep the order of popularity: "Q" gives QQQ and QLLM, then LMQL, although LMQL is listed
  // before QLLM.
  return LISTED.filter(({ ticker, name }) => toSearchKey(`${ticker} ${name}`).includes(text)).sort(
    (one, other) => rank(one) - rank(other),
  );
}
