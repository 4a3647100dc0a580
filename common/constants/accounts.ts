import { AccountTypeGroup, ManualInvestmentsAccountTrackingMethod } from '@common/generated/graphql';
import { ACCOUNT_TYPE_COLORS, ACCOUNT_TYPE_INFO, type AccountType } from '@common/rules/accountTypes';

export const AccountTypeName = {
  DEPOSITORY: 'depository',
  BROKERAGE: 'brokerage',
  REAL_ESTATE: 'real_estate',
  CREDIT: 'credit',
  LOAN: 'loan',
  VEHICLE: 'vehicle',
  VALUABLES: 'valuables',
  OTHER_ASSET: 'other_asset',
  OTHER_LIABILITY: 'other_liability',
  OTHER: 'other',
} as const;

export const AccountSubtypeName = { CRYPTOCURRENCY: 'cryptocurrency' } as const;

export const AccountGroup = AccountTypeGroup;
export const ManualInvestmentAccountTrackingMode = ManualInvestmentsAccountTrackingMethod;

export const MANUAL_INVESTMENT_ACCOUNT_TRACK_OPTIONS = [
  { value: ManualInvestmentAccountTrackingMode.HOLDINGS, label: 'Individual holdings' },
  { value: ManualInvestmentAccountTrackingMode.BALANCES, label: 'Total balance' },
];

const TYPE_ORDER: readonly AccountType[] = [
  'depository',
  'brokerage',
  'real_estate',
  'vehicle',
  'valuables',
  'credit',
  'loan',
  'other_asset',
];

/** The default order of groups, by the display names of their types. */
export const ACCOUNT_TYPE_ORDER: readonly string[] = TYPE_ORDER.map((type) => ACCOUNT_TYPE_INFO[type].display);

/** Names of theme colours by type or subtype name. Every theme uses the same names. */
export const ACCOUNT_TYPE_TO_COLOR_MAP = (_theme?: unknown) => ACCOUNT_TYPE_COLORS;

/** `dataProvider` of an Apple Card account. An account names its provider in lower case, a credential in upper case. */
export const APPLE_CARD_DATA_PROVIDER = 'apple_card';

/** The same of a property whose value is looked up. */
export const ZILLOW_DATA_PROVIDER = 'zillow';

/** The screen that asked for a refresh. */
export const ForceRefreshSource = {
  MobileDashboard: 'mobile_dashboard',
  MobileAccounts: 'mobile_accounts',
  MobileAccountDetail: 'mobile_account_detail',
  MobileInstitutionSettings: 'mobile_institution_settings',
} as const;
export type ForceRefreshSource = (typeof ForceRefreshSource)[keyof typeof ForceRefreshSource];

/** When on, a wrong password that ends a Plaid session also counts as trouble with the connection. */
export const IS_LAX_PLAID_CONNECTION_ISSUE_DETECTION_ON: boolean = false;
