/*
 * Holds the fixed accounts of the sample household and picks as many as are asked for. Up to 13
 * come from the usual list in its order; beyond that, the six further accounts are repeated in
 * numbered rounds. The entries are plain descriptions without ids, and `addSampleAccounts` turns
 * them into rows and histories. Their order therefore decides both what a small sample contains
 * and the order in which accounts are stored.
 */
import type { Insertable } from 'kysely';
import type { Tables } from '../frame/tables.ts';

/**
 * Describes one account before it is stored. `balance` is in dollars, but amounts within `columns`
 * are in cents, written with the cents set apart: 146_20 is $146.20.
 */
export interface SampleAccount {
  name: string;
  /**
   * Goes to `typeColumns` together with `subtype`, and also decides whether the account is tracked
   * by holdings. Both are plain strings, so the compiler lets a misspelt one pass.
   */
  type: string;
  subtype: string;
  /** Absent for a manual account. */
  institutionId?: string;
  /** Absent for a shared account. */
  owner?: 'ownerId' | 'partnerId';
  /**
   * Ties the account to the household's first business entity, if it has one.
   */
  isBusiness?: boolean;
  /** Today's balance in dollars, negative where it is owed. Absent where holdings decide it. */
  balance?: number;
  /** By how much the balance has grown in a year, as a fraction, where no transactions decide it. */
  yearlyGrowth?: number;
  /**
   * Further columns of the account row, such as limits, rates and planned payments, taken over as
   * they are.
   */
  columns?: Partial<Insertable<Tables['account']>>;
}

/** The most needed come first, for a sample that asks for fewer. */
// prettier-ignore
const USUAL: SampleAccount[] = [
  { name: 'Joint Checking', type: 'depository', subtype: 'checking', institutionId: 'tidewell', balance: 8_412.37, columns: { heldCents: 146_20 } },
  { name: 'Everyday Rewards Card', type: 'credit', subtype: 'credit_card', institutionId: 'tidewell', owner: 'ownerId', balance: -1_864.52, columns: { providerLimitCents: 15_000_00, apr: 21.49, minimumPaymentCents: 40_00, plannedPaymentCents: 250_00 } },
  { name: 'Rainy Day Savings', type: 'depository', subtype: 'savings', institutionId: 'fernhollow', balance: 31_260.18, yearlyGrowth: 0.18 },
  { name: 'Travel Card', type: 'credit', subtype: 'credit_card', institutionId: 'lumora', owner: 'partnerId', balance: -742.09, columns: { providerLimitCents: 9_000_00, apr: 19.99, minimumPaymentCents: 35_00, plannedPaymentCents: 120_00 } },
  { name: 'Joint Brokerage', type: 'brokerage', subtype: 'brokerage', institutionId: 'cairnpeak' },
  { name: 'Home Mortgage', type: 'loan', subtype: 'mortgage', institutionId: 'hearthmere', balance: -318_744.61, yearlyGrowth: -0.038, columns: { interestRate: 4.125, minimumPaymentCents: 2_140_00 } },
  { name: '48 Larkspur Lane', type: 'real_estate', subtype: 'primary_home', balance: 512_000, yearlyGrowth: 0.035 },
  { name: "Alex's 401(k)", type: 'brokerage', subtype: 'st_401k', institutionId: 'evenfall', owner: 'ownerId' },
  { name: 'Studio Checking', type: 'depository', subtype: 'checking', institutionId: 'fernhollow', owner: 'partnerId', isBusiness: true, balance: 6_930.44, yearlyGrowth: 0.1 },
  { name: 'Wallet', type: 'depository', subtype: 'cash', balance: 185 },
  { name: 'Family Car', type: 'vehicle', subtype: 'car', balance: 21_400, yearlyGrowth: -0.09 },
  { name: 'Car Loan', type: 'loan', subtype: 'auto', institutionId: 'axlewood', balance: -11_286.9, yearlyGrowth: -0.27, columns: { interestRate: 3.9, minimumPaymentCents: 385_00 } },
  { name: "Sam's Roth IRA", type: 'brokerage', subtype: 'roth', institutionId: 'cairnpeak', owner: 'partnerId' },
];

// prettier-ignore
const FURTHER: SampleAccount[] = [
  { name: 'Savings Pot', type: 'depository', subtype: 'savings', institutionId: 'fernhollow', balance: 2_450, yearlyGrowth: 0.2 },
  { name: 'Store Card', type: 'credit', subtype: 'credit_card', institutionId: 'lumora', owner: 'ownerId', balance: -214.3, columns: { apr: 26.99, minimumPaymentCents: 25_00, plannedPaymentCents: 60_00 } },
  { name: 'College Fund', type: 'brokerage', subtype: 'st_529', institutionId: 'cairnpeak' },
  { name: 'Certificate', type: 'depository', subtype: 'cd', institutionId: 'tidewell', balance: 5_000, yearlyGrowth: 0.04 },
  { name: 'Student Loan', type: 'loan', subtype: 'student', institutionId: 'fernhollow', owner: 'partnerId', balance: -3_820, yearlyGrowth: -0.1, columns: { interestRate: 4.99, minimumPaymentCents: 85_00 } },
  { name: 'Painting', type: 'valuables', subtype: 'art', balance: 1_800, yearlyGrowth: 0.02 },
];

/** The usual accounts, cut short or filled up with numbered ones. */
export function listSampleAccounts(count = USUAL.length) {
  // Counts the whole rounds needed to reach `count`. For 20 accounts, 7 are lacking, and 7 / 6
  // rounded up gives 2 rounds. A count of 13 or less gives none, since the difference is held at
  // zero.
  const rounds = Math.ceil(Math.max(0, count - USUAL.length) / FURTHER.length);
  // Each round copies the further accounts and adds its number, from 1 up, so that names stay
  // distinct: "Savings Pot 1", then "Savings Pot 2". The copies are shallow and still share their
  // `columns`.
  const further = Array.from({ length: rounds }, (_, round) =>
    FURTHER.map((account) => ({ ...account, name: `${account.name} ${round + 1}` })),
  );
  // Cuts off what the last round has too many of: for 20, the list of 13 + 12 = 25 ends with
  // "Savings Pot 2". The array is new, but the usual entries in it are the shared constants, so
  // callers must not change them.
  return [...USUAL, ...further.flat()].slice(0, count);
}
