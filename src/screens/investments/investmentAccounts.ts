import { AccountTypeName } from '@common/constants/accounts';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';

/** The accounts that make up the portfolio. */
export const INVESTMENT_ACCOUNT_FILTERS = getAccountFilters({
  accountType: AccountTypeName.BROKERAGE,
  includeManual: true,
  includeHidden: false,
  includeDeleted: false,
  ignoreHiddenFromNetWorth: true,
});
