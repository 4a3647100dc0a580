import type { BudgetVariability, CategoryGroupType } from '../generated/resolvers.ts';

export interface DefaultGroup {
  name: string;
  type: CategoryGroupType;
  categories: readonly (readonly [key: string, name: string, icon: string, variability?: BudgetVariability])[];
}

/** What every new household begins with, in the order shown. */
export const DEFAULT_GROUPS = [
  {
    name: 'Income',
    type: 'income',
    categories: [
      ['paychecks', 'Paychecks', '💵'],
      ['interest', 'Interest', '💸'],
      ['business_income', 'Business Income', '💼'],
      ['other_income', 'Other Income', '💰'],
    ],
  },
  {
    name: 'Housing',
    type: 'expense',
    categories: [
      ['mortgage', 'Mortgage', '🏠', 'fixed'],
      ['rent', 'Rent', '🔑', 'fixed'],
      ['home_improvement', 'Home Improvement', '🔨', 'non_monthly'],
    ],
  },
  {
    name: 'Bills & Utilities',
    type: 'expense',
    categories: [
      ['gas_and_electric', 'Gas & Electric', '⚡', 'fixed'],
      ['water', 'Water', '💧', 'fixed'],
      ['internet', 'Internet', '🌐', 'fixed'],
      ['phone', 'Phone', '📱', 'fixed'],
      ['subscriptions', 'Subscriptions', '📺', 'fixed'],
    ],
  },
  {
    name: 'Food & Dining',
    type: 'expense',
    categories: [
      ['groceries', 'Groceries', '🍏', 'flexible'],
      ['restaurants', 'Restaurants', '🍜', 'flexible'],
      ['coffee_shops', 'Coffee Shops', '☕', 'flexible'],
    ],
  },
  {
    name: 'Transportation',
    type: 'expense',
    categories: [
      ['auto_payment', 'Auto Payment', '🚗', 'fixed'],
      ['fuel', 'Fuel', '⛽', 'flexible'],
      ['auto_maintenance', 'Auto Maintenance', '🔧', 'non_monthly'],
      ['public_transit', 'Public Transit', '🚃', 'flexible'],
      ['taxi', 'Taxis & Rides', '🚕', 'flexible'],
      ['parking', 'Parking & Tolls', '🚧', 'flexible'],
    ],
  },
  {
    name: 'Shopping',
    type: 'expense',
    categories: [
      ['shopping', 'Shopping', '🛍️', 'flexible'],
      ['clothing', 'Clothing', '👕', 'flexible'],
      ['household_supplies', 'Household Supplies', '🧺', 'flexible'],
      ['electronics', 'Electronics', '🎧', 'non_monthly'],
    ],
  },
  {
    name: 'Lifestyle',
    type: 'expense',
    categories: [
      ['travel', 'Travel', '🏝️', 'non_monthly'],
      ['entertainment', 'Entertainment', '🎬', 'flexible'],
      ['personal_care', 'Personal Care', '💇', 'flexible'],
      ['pets', 'Pets', '🐶', 'flexible'],
    ],
  },
  {
    name: 'Health',
    type: 'expense',
    categories: [
      ['medical', 'Medical', '💊', 'flexible'],
      ['dentist', 'Dentist', '🦷', 'non_monthly'],
      ['fitness', 'Fitness', '💪', 'fixed'],
    ],
  },
  {
    name: 'Family & Education',
    type: 'expense',
    categories: [
      ['child_care', 'Child Care', '🧸', 'fixed'],
      ['child_activities', 'Child Activities', '⚽', 'flexible'],
      ['education', 'Education', '🎓', 'non_monthly'],
    ],
  },
  {
    name: 'Giving',
    type: 'expense',
    categories: [
      ['gifts', 'Gifts', '🎁', 'non_monthly'],
      ['charity', 'Charity', '💛', 'flexible'],
    ],
  },
  {
    name: 'Financial',
    type: 'expense',
    categories: [
      ['insurance', 'Insurance', '☂️', 'fixed'],
      ['loan_repayment', 'Loan Repayment', '🧾', 'fixed'],
      ['fees', 'Fees', '🏦', 'flexible'],
      ['taxes', 'Taxes', '🏛️', 'non_monthly'],
      ['cash_and_atm', 'Cash & ATM', '🏧', 'flexible'],
    ],
  },
  {
    name: 'Business',
    type: 'expense',
    categories: [
      ['business_software', 'Software & Services', '💻', 'fixed'],
      ['office_supplies', 'Office Supplies', '📎', 'flexible'],
      ['advertising', 'Advertising', '📣', 'flexible'],
    ],
  },
  {
    name: 'Other',
    type: 'expense',
    categories: [
      ['miscellaneous', 'Miscellaneous', '🧩', 'flexible'],
      ['uncategorized', 'Uncategorized', '❓', 'flexible'],
    ],
  },
  {
    name: 'Transfers',
    type: 'transfer',
    categories: [
      ['transfer', 'Transfer', '🔁'],
      ['credit_card_payment', 'Credit Card Payment', '💳'],
      ['balance_adjustments', 'Balance Adjustments', '⚖️'],
    ],
  },
] as const satisfies DefaultGroup[];

export type SystemCategory = (typeof DEFAULT_GROUPS)[number]['categories'][number][0];

/** What the default categories are called until a household renames them. */
export const DEFAULT_NAMES = new Map<string | null, string>(
  DEFAULT_GROUPS.flatMap(({ categories }: DefaultGroup) => categories.map(([key, name]) => [key, name] as const)),
);

/** The server files transactions under these by itself, so a household can't do without them. */
export const PROTECTED_CATEGORIES: ReadonlySet<string | null> = new Set<SystemCategory>([
  'uncategorized',
  'transfer',
  'credit_card_payment',
  'balance_adjustments',
]);
