import { AccountTypeName } from '@common/constants/accounts';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';

/** The accounts to choose from, for the portfolio or a holding. */
export const INVESTMENT_ACCOUNT_FILTERS = getAccountFilters({
  accountType: AccountTypeName.BROKERAGE,
  includeManual: true,
  includeHidden: false,
  includeDeleted: false,
  ignoreHiddenFromNetWorth: true,
});
