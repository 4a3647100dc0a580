import type { SystemCategory } from '../../categories/defaults.ts';
import type { Product } from '../../institutions/institutions.ts';

/** What comes or goes on a day of each month. */
type Regular = [
  dayOfMonth: number,
  merchant: string,
  category: SystemCategory,
  dollars: number | readonly [min: number, max: number],
];

/**
 * With `positions`, the balance is the value of the holdings plus cash. With `dollars`, the
 * opening balance is worked out backwards: if 5,000 is wanted today and the entries add up to 700,
 * it opens at 4,300, or higher if it would sink too low on the way. A credit card has neither and
 * opens with what its earlier days left owed.
 */
export interface ProductTraits {
  /** Follows the institution's first name: "Tidewell Checking". */
  label: string;
  /**
   * 'credit' makes today's entries pending, and 'loan' lifts the lower limit on the opening
   * balance.
   */
  type: string;
  /**
   * The first product that matches both this and `type` is taken, so no two products should share
   * the pair.
   */
  subtype: string;
  /** Kinds of account that live like this one. */
  alike?: readonly string[];
  /** What it should hold today, negative where it is owed. Absent where holdings decide it. */
  dollars?: readonly [min: number, max: number];
  /**
   * The day must match exactly, so one after the 28th would be left out in shorter months. A range
   * is drawn anew each time and needs its lower signed number first, as in [-128, -74].
   */
  regulars?: Regular[];
  /** Everyday purchases in a month. */
  purchases?: number;
  /** Quantities by ticker. */
  positions?: Record<string, number>;
  /**
   * In cents, unlike `dollars` and `regulars`: 8_000_00 is 8,000 dollars.
   */
  limitCents?: number;
  /**
   * In percent. No entry is derived from it.
   */
  apr?: number;
  /**
   * In percent too. A loan's entries come from its `regulars` alone, so changing this moves no
   * balance.
   */
  interestRate?: number;
}

/** The accounts that the stand-in bank makes up. Each tells a plain month of one person's life. */
export const PRODUCTS: Record<Product, ProductTraits> = {
  checking: {
    label: 'Checking',
    type: 'depository',
    subtype: 'checking',
    dollars: [2_800, 6_400],
    purchases: 11,
    regulars: [
      [1, 'Larkspur Studio Payroll', 'paychecks', 2_640.8],
      [2, 'Maple Court Apartments', 'rent', -1_450],
      [3, 'Transfer to Savings', 'transfer', -300],
      [6, 'Valley Power & Gas', 'gas_and_electric', [-128, -74]],
      [9, 'Skylark Fiber', 'internet', -65],
      [15, 'Larkspur Studio Payroll', 'paychecks', 2_640.8],
      [16, 'Evergreen Mutual', 'insurance', -118.4],
      [18, 'Beacon Mobile', 'phone', -48],
    ],
  },
  savings: {
    label: 'Savings',
    type: 'depository',
    subtype: 'savings',
    dollars: [6_200, 14_800],
    regulars: [
      [3, 'Transfer from Checking', 'transfer', 300],
      [28, 'Savings Interest', 'interest', [21, 34]],
    ],
  },
  cd: {
    label: 'Certificate',
    type: 'depository',
    subtype: 'cd',
    dollars: [5_000, 10_000],
    regulars: [[28, 'Certificate Interest', 'interest', [17, 19]]],
  },
  creditCard: {
    label: 'Credit Card',
    type: 'credit',
    subtype: 'credit_card',
    purchases: 30,
    regulars: [
      [7, 'Reelhouse', 'subscriptions', -15.99],
      [21, 'Tunewell', 'subscriptions', -10.99],
    ],
    limitCents: 8_000_00,
    apr: 20.99,
  },
  brokerage: {
    label: 'Brokerage',
    type: 'brokerage',
    subtype: 'brokerage',
    positions: { VTI: 38.5, QQQ: 9, BRMW: 22, AGG: 30, USD: 940 },
    regulars: [
      [5, 'Transfer from Checking', 'transfer', 150],
      [24, 'Dividend', 'interest', [11, 29]],
    ],
  },
  retirement: {
    label: '401(k)',
    type: 'brokerage',
    subtype: 'st_401k',
    alike: ['st_403b', 'ira', 'roth'],
    positions: { EVTRX: 642.18, EVBDX: 388.4, USD: 1_420 },
    regulars: [[15, 'Employer Contribution', 'transfer', 310]],
  },
  collegeFund: {
    label: '529 Plan',
    type: 'brokerage',
    subtype: 'st_529',
    positions: { CPWX: 64, CPDV: 41, USD: 620 },
    regulars: [[5, 'Contribution', 'transfer', 125]],
  },
  healthSavings: {
    label: 'Health Savings',
    type: 'brokerage',
    subtype: 'health_savings_account',
    positions: { VTI: 6.4, USD: 1_180 },
    regulars: [
      [15, 'Contribution', 'transfer', 140],
      [19, 'Bellwood Pharmacy', 'medical', [-46, -12]],
    ],
  },
  mortgage: {
    label: 'Mortgage',
    type: 'loan',
    subtype: 'mortgage',
    dollars: [-286_000, -214_000],
    regulars: [[2, 'Principal Payment', 'transfer', 642.18]],
    interestRate: 4.875,
  },
  carLoan: {
    label: 'Car Loan',
    type: 'loan',
    subtype: 'auto',
    dollars: [-16_400, -8_900],
    regulars: [[8, 'Principal Payment', 'transfer', 338.4]],
    interestRate: 5.9,
  },
  studentLoan: {
    label: 'Student Loan',
    type: 'loan',
    subtype: 'student',
    dollars: [-21_000, -7_500],
    regulars: [[12, 'Principal Payment', 'transfer', 182.6]],
    interestRate: 4.5,
  },
  crypto: {
    label: 'Wallet',
    type: 'brokerage',
    subtype: 'cryptocurrency',
    positions: { GLMR: 0.614, PBLC: 21.5, USD: 180 },
    regulars: [[10, 'Staking Reward', 'interest', [2, 6]]],
  },
};
