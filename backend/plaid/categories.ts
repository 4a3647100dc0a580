import type { PersonalFinanceCategory } from 'plaid';
import type { SystemCategory } from '../categories/defaults.ts';
import type { BankEntry } from '../transactions/sync.ts';

/** The category by the beginning of Plaid's detailed one: the longest that fits decides. */
const CATEGORIES: Record<string, SystemCategory> = {
  INCOME: 'other_income',
  INCOME_WAGES: 'paychecks',
  INCOME_SALARY: 'paychecks',
  INCOME_DIVIDENDS: 'interest',
  INCOME_INTEREST_EARNED: 'interest',

  TRANSFER: 'transfer',
  TRANSFER_OUT_WITHDRAWAL: 'cash_and_atm',
  TRANSFER_IN_CASH_ADVANCES_AND_LOANS: 'transfer',
  LOAN_DISBURSEMENTS: 'transfer',

  LOAN_PAYMENTS: 'loan_repayment',
  LOAN_PAYMENTS_CAR_PAYMENT: 'auto_payment',
  LOAN_PAYMENTS_CREDIT_CARD_PAYMENT: 'credit_card_payment',
  LOAN_PAYMENTS_MORTGAGE_PAYMENT: 'mortgage',

  BANK_FEES: 'fees',

  ENTERTAINMENT: 'entertainment',
  ENTERTAINMENT_TV_AND_MOVIES: 'subscriptions',
  ENTERTAINMENT_MUSIC_AND_AUDIO: 'subscriptions',

  FOOD_AND_DRINK: 'restaurants',
  FOOD_AND_DRINK_COFFEE: 'coffee_shops',
  FOOD_AND_DRINK_GROCERIES: 'groceries',
  FOOD_AND_DRINK_BEER_WINE_AND_LIQUOR: 'groceries',

  GENERAL_MERCHANDISE: 'shopping',
  GENERAL_MERCHANDISE_CLOTHING_AND_ACCESSORIES: 'clothing',
  GENERAL_MERCHANDISE_ELECTRONICS: 'electronics',
  GENERAL_MERCHANDISE_GIFTS_AND_NOVELTIES: 'gifts',
  GENERAL_MERCHANDISE_OFFICE_SUPPLIES: 'office_supplies',
  GENERAL_MERCHANDISE_PET_SUPPLIES: 'pets',

  HOME_IMPROVEMENT: 'home_improvement',

  MEDICAL: 'medical',
  MEDICAL_DENTAL_CARE: 'dentist',
  MEDICAL_VETERINARY_SERVICES: 'pets',

  PERSONAL_CARE: 'personal_care',
  PERSONAL_CARE_GYMS_AND_FITNESS_CENTERS: 'fitness',

  GENERAL_SERVICES: 'miscellaneous',
  GENERAL_SERVICES_AUTOMOTIVE: 'auto_maintenance',
  GENERAL_SERVICES_CHILDCARE: 'child_care',
  GENERAL_SERVICES_EDUCATION: 'education',
  GENERAL_SERVICES_INSURANCE: 'insurance',

  GOVERNMENT_AND_NON_PROFIT: 'miscellaneous',
  GOVERNMENT_AND_NON_PROFIT_DONATIONS: 'charity',
  GOVERNMENT_AND_NON_PROFIT_TAX_PAYMENT: 'taxes',

  TRANSPORTATION: 'public_transit',
  TRANSPORTATION_GAS: 'fuel',
  TRANSPORTATION_PARKING: 'parking',
  TRANSPORTATION_TAXIS_AND_RIDE_SHARES: 'taxi',
  TRANSPORTATION_TOLLS: 'parking',

  TRAVEL: 'travel',

  RENT_AND_UTILITIES: 'gas_and_electric',
  RENT_AND_UTILITIES_INTERNET_AND_CABLE: 'internet',
  RENT_AND_UTILITIES_RENT: 'rent',
  RENT_AND_UTILITIES_TELEPHONE: 'phone',
  RENT_AND_UTILITIES_WATER: 'water',
};

/** The category under which a household files what Plaid files under its own. */
export function toSystemCategory({ detailed = '', primary = '' }: Partial<PersonalFinanceCategory>): SystemCategory {
  const words = (detailed.startsWith(primary) ? detailed : primary).split('_');
  for (let count = words.length; count > 0; count--) {
    const category = CATEGORIES[words.slice(0, count).join('_')];
    if (category) return category;
  }
  return 'uncategorized';
}

const PAYMENT = /^TRANSFER_.*_(DEPOSIT|FROM_APPS)$/;
const ANY_TRANSFER = /^TRANSFER_(IN|OUT)(_ACCOUNT_TRANSFER|_OTHER_TRANSFER_(IN|OUT))?$/;

/** What Plaid means by "transfer", where it doesn't say that money was saved, invested or borrowed. */
export function readTransfer({ detailed = '', primary = '' }: Partial<PersonalFinanceCategory>): BankEntry['transfer'] {
  if (PAYMENT.test(detailed)) return 'payment';
  return ANY_TRANSFER.test(detailed || primary) ? 'any' : undefined;
}
