import { AccountTypeName } from '@common/constants/accounts';
import { getAccountFilters } from '@common/lib/accounts/accountFilters';

/** Those that make up the portfolio. Accounts that are hidden from the lists count, too. */
export const INVESTMENT_ACCOUNT_FILTERS = getAccountFilters({
  accountType: AccountTypeName.BROKERAGE,
  includeManual: true,
  includeHidden: true,
  includeDeleted: false,
  ignoreHiddenFromNetWorth: true,
});
