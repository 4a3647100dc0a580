/*
 * Explains the three kinds of expenses, once as short labels with descriptions and once as a
 * longer introduction with examples.
 */
import { BudgetVariability } from '@common/generated/graphql';

/**
 * The keys are written out here, not taken from `BudgetVariability`, so the compiler won't ask for
 * an entry when that enum gains a member.
 */
export const BUDGET_VARIABILITY = {
  fixed: {
    label: 'Fixed',
    description:
      'Spending is usually the same every month, and cannot be easily reduced. Great for utilities, mortgage, bills, etc.',
  },
  flex: {
    label: 'Flexible',
    description:
      'Spending changes monthly, and can be reduced when you want to save more money. Great for restaurants, entertainment, etc.',
  },
  nonMonthly: {
    label: 'Non-Monthly',
    description:
      'Spending typically happens yearly, or less frequently than monthly. Great for annual bills, quarterly payments, etc.',
  },
};

/**
 * Runs in the order of the budget set-up, with flexible last, whereas `BUDGET_VARIABILITY_ORDER`
 * puts it second. Find an entry by its `variability`, not by its position. `greatForMobile` is a
 * list of its own, sometimes shorter and sometimes worded differently, so edit both when an
 * example changes.
 */
export const FIXED_FLEXIBLE_NON_MONTHLY_INTRODUCTION = [
  {
    title: 'Fixed',
    description: 'Use this when the amount must be paid each month and stays about the same.',
    greatFor: ['🏠 Rent', '⚡️ Utilities', '☂️ Insurance', '🔄 Subscriptions'],
    greatForMobile: ['🏠 Rent', '⚡️ Utilities', '🔄 Subscriptions'],
    variability: BudgetVariability.FIXED,
  },
  {
    title: 'Non-Monthly',
    description: 'Use this when the amount you spend happens at least once a year, but less frequently than monthly.',
    greatFor: ['✈️ Travel', '🎁 Gifts', '🚗 Auto Maintenance'],
    greatForMobile: ['✈️ Travel', '🎁 Gifts', '🚗 Car Maintenance'],
    variability: BudgetVariability.NON_MONTHLY,
  },
  {
    title: 'Flexible',
    description: 'Use this for categories where the amount you spend might vary from day to day or week to week.',
    greatFor: ['🍽️ Restaurants', '🛒  Groceries', '🎬 Entertainment'],
    greatForMobile: ['🍽️ Restaurants', '🛒  Groceries'],
    variability: BudgetVariability.FLEXIBLE,
  },
];
