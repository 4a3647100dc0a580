import { sortBy } from 'es-toolkit';

import { ACCOUNT_TYPE_ORDER } from '@common/constants/accounts';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';

export interface GroupableAccount {
  isAsset: boolean;
  type: { name: string; display: string };
  displayBalance: Maybe<number>;
  includeBalanceInNetWorth: boolean;
  deactivatedAt?: Maybe<string>;
  hideFromList?: boolean;
  order: number;
}

/** The accounts of one type on one side of the net worth. */
export interface AccountTypeOverview<Account extends GroupableAccount> {
  /** The type's display name, by which the saved order knows the group. */
  title: string;
  type: string;
  isAsset: boolean;
  /** The sum of the open accounts that count in net worth. */
  amount: number;
  /** The group's share of its side, as a fraction. */
  percentage: number;
  accounts: Account[];
}

export type AccountListSection<Account extends GroupableAccount> = Omit<AccountTypeOverview<Account>, 'accounts'> & {
  key: string;
  data: Account[];
};

function positionIn(order: readonly string[], title: string) {
  const position = order.indexOf(title);
  return position === -1 ? order.length : position;
}

const sumBalances = (accounts: readonly GroupableAccount[]) =>
  sumCurrencyAmounts(accounts.map(({ displayBalance }) => displayBalance));

/** The groups that the saved order names come first; the others follow as they stood. */
export const sortBySavedOrder = <Group extends { title: string }>(
  groups: readonly Group[],
  savedOrder: Maybe<readonly string[]>,
) => sortBy(groups, [({ title }) => positionIn(savedOrder ?? [], title)]);

/** The groups of the asset side or of the liability side. */
export function getOverviewDataForAssetTypeDisplay<Account extends GroupableAccount>(
  accounts: readonly Account[],
  savedOrder: Maybe<readonly string[]>,
  isAsset: boolean,
): AccountTypeOverview<Account>[] {
  const side = sortBy(
    accounts.filter((account) => account.isAsset === isAsset),
    [({ type }) => positionIn(ACCOUNT_TYPE_ORDER, type.display), ({ order }) => order],
  );
  const sideTotal = sumBalances(side.filter((account) => account.includeBalanceInNetWorth));
  const typeNamesByTitle = new Map(side.map(({ type }) => [type.display, type.name]));

  const groups = [...typeNamesByTitle].map(([title, type]) => {
    const members = side.filter((account) => account.type.display === title);
    const amount = sumBalances(members.filter((account) => account.includeBalanceInNetWorth && !account.deactivatedAt));
    return { title, type, isAsset, amount, percentage: sideTotal === 0 ? 0 : amount / sideTotal, accounts: members };
  });
  return sortBySavedOrder(groups, savedOrder);
}

/** Puts the accounts that are hidden from the list last, and the closed ones behind the open ones. */
export function accountGroupToSection<Account extends GroupableAccount>({
  accounts,
  ...group
}: AccountTypeOverview<Account>): AccountListSection<Account> {
  const data = sortBy(accounts, [
    ({ hideFromList }) => Number(!!hideFromList),
    ({ deactivatedAt }) => Number(!!deactivatedAt),
    ({ order }) => order,
  ]);
  return { ...group, key: group.title, data };
}

type Titled = { title: string; isAsset: boolean };

/** A group's title, with its side when the other side has a group of the same title: "Other assets". */
export function getDistinctTitle({ title, isAsset }: Titled, groups: readonly Titled[]) {
  const isOnBothSides = groups.some((other) => other.title === title && other.isAsset !== isAsset);
  return isOnBothSides ? `${title} ${isAsset ? 'assets' : 'liabilities'}` : title;
}
