import { sumBy } from 'es-toolkit';

import {
  HoldingGroupByValues,
  SECURITY_DISPLAY_TYPE_TABLE_ORDER,
  SECURITY_TYPE_TABLE_ORDER,
  SecurityType,
} from '@common/constants/investments';

import type { Maybe } from '@common/lib/guards';

interface Holding {
  id: string;
  ticker?: Maybe<string>;
  type?: Maybe<string>;
  typeDisplay?: Maybe<string>;
  quantity?: Maybe<number>;
  account?: Maybe<{ order?: Maybe<number>; institution?: Maybe<{ id: string; name?: Maybe<string> }> }>;
}

/** What regrouping reads of an `AggregateHolding`. Its other fields are carried over unchanged. */
export interface Aggregate {
  security?: Maybe<{ id: string; type?: Maybe<string>; typeDisplay?: Maybe<string> }>;
  holdings: readonly Holding[];
  quantity?: Maybe<number>;
  totalValue?: Maybe<number>;
  costBasis?: Maybe<number>;
}

const MANUAL_INSTITUTION = { id: 'manual', name: 'Manual Holdings' };

export const isCryptoHolding = (type: Maybe<string>) => type === SecurityType.CRYPTOCURRENCY;

/** An account stands among the holdings by itself where nobody tells what it holds. */
export const getAccountItself = <Account extends { id: string }>({
  security,
  holdings: [holding],
}: {
  security?: Maybe<{ id: string }>;
  holdings: readonly { account: Account }[];
}) => (holding && holding.account.id === security?.id ? holding.account : undefined);

const getWeightedValue = (value: Maybe<number>, part: number, whole: Maybe<number>) =>
  whole ? (value ?? 0) * (part / whole) : 0;

/** The part of an aggregate's value and cost that the shares of some of its holdings stand for. */
function narrowTo<T extends Aggregate>(aggregate: T, holdings: readonly Holding[]): T {
  const quantity = sumBy(holdings, (holding) => holding.quantity || 0);
  const weigh = (value: Maybe<number>) => getWeightedValue(value, quantity, aggregate.quantity);
  return {
    ...aggregate,
    holdings,
    quantity,
    totalValue: weigh(aggregate.totalValue),
    costBasis: isCryptoHolding(holdings[0]?.type) ? 0 : weigh(aggregate.costBasis),
  };
}

function sortedBy<T>(items: readonly T[], getKey: (item: T) => number | string) {
  return [...items].sort((one, other) => Number(getKey(one) > getKey(other)) - Number(getKey(one) < getKey(other)));
}

/** One group for each institution and security. Its amounts are still the whole aggregate's. */
function aggregateHoldingsByInstitution<T extends Aggregate>(aggregates: readonly T[]) {
  const groups = new Map<string, T>();
  for (const aggregate of aggregates) {
    for (const holding of aggregate.holdings) {
      const institutionKey = holding.account?.institution?.id ?? MANUAL_INSTITUTION.id;
      const securityKey = aggregate.security?.id || holding.ticker || holding.id;
      if (!institutionKey || !securityKey) continue;
      const key = `${institutionKey}-${securityKey}`;
      const group = groups.get(key);
      groups.set(key, { ...(group ?? aggregate), holdings: [...(group?.holdings ?? []), holding] });
    }
  }
  return groups;
}

const mapGroupedHoldings = <T extends Aggregate>(groups: ReadonlyMap<string, T>) =>
  [...groups.values()].map((group) => narrowTo(group, group.holdings));

/** Splits aggregates by account or by institution. For any other grouping they are what is asked for already. */
export function transformHoldings<T extends Aggregate>(
  aggregates: Maybe<readonly T[]>,
  groupBy?: HoldingGroupByValues,
): T[] {
  if (!aggregates) return [];
  switch (groupBy) {
    case HoldingGroupByValues.Account:
      return sortedBy(
        aggregates.flatMap((aggregate) => aggregate.holdings.map((holding) => narrowTo(aggregate, [holding]))),
        ({ holdings }) => holdings[0]?.account?.order ?? Number.MAX_SAFE_INTEGER,
      );
    case HoldingGroupByValues.Institution:
      return sortedBy(
        mapGroupedHoldings(aggregateHoldingsByInstitution(aggregates)),
        ({ holdings }) => holdings[0]?.account?.institution?.name ?? MANUAL_INSTITUTION.name,
      );
    default:
      return [...aggregates];
  }
}

const getSecurityTypeFromNode = ({ security, holdings }: Aggregate) =>
  (security ?? holdings[0])?.type ?? SecurityType.OTHER;

export const sortHoldingsBySecurityType = <T extends Aggregate>(aggregates: readonly T[]) =>
  sortedBy(aggregates, (aggregate) => SECURITY_TYPE_TABLE_ORDER.indexOf(getSecurityTypeFromNode(aggregate)));

/** The sections of the holdings list. The holding's own type decides, since the household can change it. */
export const getHoldingSections = <T extends Aggregate>(aggregates: readonly T[]) =>
  SECURITY_DISPLAY_TYPE_TABLE_ORDER.map((title) => ({
    title,
    aggregates: aggregates.filter(({ holdings, security }) => (holdings[0] ?? security)?.typeDisplay === title),
  })).filter((section) => section.aggregates.length > 0);

function readNumber(record: unknown, path: readonly string[]) {
  const value = path.reduce((parent, key): unknown => Reflect.get(Object(parent) as object, key), record);
  return typeof value === 'number' ? value : undefined;
}

/** Compares two records by the number at a path, ascending. Records without one come first. */
export function sortByNullablePath(path: readonly string[], first: object, second: object) {
  const [one, other] = [readNumber(first, path), readNumber(second, path)];
  if (one === undefined) return -1;
  return other === undefined ? 1 : one - other;
}
