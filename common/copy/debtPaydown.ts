/*
 * Wording for the debt paydown plan: the ways to split payments, the help beside each payment
 * field and the messages that replace a forecast that cannot be shown. Only the message about an
 * exceeded limit is built from arguments.
 */
import type { Maybe } from '@common/lib/guards';
import { pluralizeArray } from '@common/lib/strings';

/**
 * The limit message has two fallbacks. Without a usable list of names it says "your debt", and
 * with a limit of null or 0 it says "longer than we can forecast" instead of a number of years. A
 * limit of 50 and no names reads "paying off your debt takes longer than 50 years".
 */
export const DEBT_PAYDOWN = {
  DEBT_PAYDOWN_METHOD_DESCRIPTION: {
    AVALANCHE: 'Extra money goes to the debt with the highest interest rate first, so you pay the least interest.',
    SNOWBALL: 'Extra money goes to the smallest balance first, so you clear whole debts sooner.',
    PLANNED_PAYMENTS: 'Each debt gets the monthly payment that you planned for it.',
  },
  /** `debts` are the names of those that never end. */
  FORECAST_LIMIT_EXCEEDED_MESSAGE: (limitInYears: Maybe<number>, debts: readonly string[] = []) =>
    `At this pace, paying off ${pluralizeArray(debts) || 'your debt'} takes longer than ${limitInYears ? `${limitInYears} years` : 'we can forecast'}. Try raising your payments.`,
  NOT_ENOUGH_DATA_MESSAGE: 'Your plan has no debt to pay down.',
  PAYMENTS_MISSING_MESSAGE: 'Set up your monthly payments to see when you’ll be debt-free.',
  MISSING_TERMS: {
    TITLE: 'Missing from your plan',
    SUBTITLE: 'Set these up to complete your debt-free date and interest.',
  },
  MINIMUM_MONTHLY_PAYMENT_TOOLTIP:
    'The least that your lender asks for each month. You can find it on your latest statement.',
  MORTGAGE_PAYMENT_TOOLTIP: 'Leave out taxes and insurance, since they don’t pay down your loan.',
  PLANNED_PAYMENT_TOOLTIP: 'What you plan to pay each month in total, including the minimum payment.',
  PAY_DOWN_ACCOUNT_DETAILS: {
    TITLE: 'Tell us about your debts',
    SUBTITLE: 'Interest rates and payments let us work out when you will be debt-free.',
    NOTE: 'An estimate is fine. You can change these at any time.',
  },
};
