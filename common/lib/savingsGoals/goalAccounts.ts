import { AccountSubtypeName, AccountTypeName } from '@common/constants/accounts';
import type { AccountFilters } from '@common/generated/graphql';
import { ASSET_TYPES } from '@common/rules/accountTypes';

const { DEPOSITORY, BROKERAGE, REAL_ESTATE, VEHICLE, VALUABLES, OTHER_ASSET } = AccountTypeName;

/** Goal screens list these together, under "Assets". */
const ASSET_ACCOUNT_TYPES_FOR_SAVINGS_GOALS: readonly string[] = [REAL_ESTATE, VEHICLE, VALUABLES, OTHER_ASSET];

/** The accounts that can fund goals: all that hold money or worth, and none that is owed. */
export const SUPPORTED_ACCOUNT_TYPES_FOR_SAVINGS_GOALS = ASSET_TYPES;

export const getSavingsGoalsAccountFilters = (enableCrypto: boolean): AccountFilters => ({
  accountTypes: [...SUPPORTED_ACCOUNT_TYPES_FOR_SAVINGS_GOALS],
  ...(!enableCrypto && { excludeAccountSubtypes: [AccountSubtypeName.CRYPTOCURRENCY] }),
});

/** "Cash", "Investments" and "Assets"; a section without accounts is left out. */
export function getGoalAccountSections<Account extends { type: { name: string } }>(accounts: readonly Account[]) {
  const sections = [
    { title: 'Cash', types: [DEPOSITORY] },
    { title: 'Investments', types: [BROKERAGE] },
    { title: 'Assets', types: ASSET_ACCOUNT_TYPES_FOR_SAVINGS_GOALS },
  ];
  return sections
    .map(({ title, types }) => ({
      title,
      accounts: types.flatMap((type) => accounts.filter((account) => account.type.name === type)),
    }))
    .filter((section) => section.accounts.length > 0);
}
