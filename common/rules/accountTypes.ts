/** What people call each type of account, and whether such an account is owned or owed. */
export const ACCOUNT_TYPE_INFO = {
  depository: { display: 'Cash', group: 'asset' },
  brokerage: { display: 'Investments', group: 'asset' },
  real_estate: { display: 'Real Estate', group: 'asset' },
  vehicle: { display: 'Vehicles', group: 'asset' },
  valuables: { display: 'Valuables', group: 'asset' },
  other_asset: { display: 'Other', group: 'asset' },
  credit: { display: 'Credit Cards', group: 'liability' },
  loan: { display: 'Loans', group: 'liability' },
  other_liability: { display: 'Other', group: 'liability' },
} as const;

/** What stands in for an account's logo, by type or subtype name. */
export const ACCOUNT_TYPE_TO_ICON_MAP = {
  depository: 'dollar-sign',
  checking: 'landmark',
  savings: 'piggy-bank',
  cash: 'wallet',
  brokerage: 'trending-up',
  cryptocurrency: 'bitcoin',
  equity: 'award',
  real_estate: 'home',
  vehicle: 'car',
  valuables: 'gem',
  credit: 'credit-card',
  credit_card: 'credit-card',
  loan: 'file-text',
  mortgage: 'home',
  auto: 'car',
  student: 'book-open',
  other_asset: 'arrow-up',
  other_liability: 'arrow-down',
} as const;

/** The day that stands for "as long as the household can say". */
export const SINCE_EVER = '1970-01-01';

export type AccountType = keyof typeof ACCOUNT_TYPE_INFO;

/** What is owned. Only that can be set aside for a savings goal. */
export const ASSET_TYPES: readonly string[] = Object.entries(ACCOUNT_TYPE_INFO)
  .filter(([, { group }]) => group === 'asset')
  .map(([type]) => type);

/** What is paid down month by month, with interest. */
export const DEBT_TYPES: readonly string[] = ['credit', 'loan'] satisfies AccountType[];

/** What a card's bill can be paid from: money, and never another debt, a house or a car. */
export const PAYER_TYPES: readonly string[] = ['depository'] satisfies AccountType[];

export const isDebtType = (accountType: string) => DEBT_TYPES.includes(accountType);

/** Whether money came into a debt account: all that can count as what the budget pays toward a debt. */
export const isDebtPayment = (accountType: string, amount: number) => amount > 0 && isDebtType(accountType);

/** Names of theme colours by type or subtype name. */
export const ACCOUNT_TYPE_COLORS = {
  depository: 'green9',
  brokerage: 'sky9',
  equity: 'teal9',
  real_estate: 'purple9',
  credit: 'red9',
  credit_card: 'red9',
  loan: 'yellow9',
  vehicle: 'orange9',
  valuables: 'gray9',
  other_asset: 'lime9',
  other_liability: 'pink9',
  mortgage: 'gray9',
  other: 'gray9',
} as const;
