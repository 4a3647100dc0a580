import type { OpportunityTypeEnum, SuggestedActionEnum } from '../generated/resolvers.ts';
import type { Frequency } from '../recurring/occurrences.ts';

interface Step {
  title: string;
  instruction: string;
}

/** What a member reads. It names no amount, because it is shown in privacy mode too. */
export interface Content {
  description: string;
  reasoning: string;
  steps: Step[];
}

/** What a household pays a merchant regularly. */
export interface Expense {
  merchantId: string;
  streamId: string;
  name: string;
  frequency: Frequency;
  isApproximate: boolean;
  /** Of the household's own ones, null. */
  category?: string | null;
  /** The price of one payment, above zero. */
  cents: number;
  /** The payments of the last year, above zero and oldest first. */
  payments: { date: string; cents: number }[];
  nextDate: string | null;
  accountId: string | null;
}

export interface Opportunity {
  type: OpportunityTypeEnum;
  expense: Expense;
  /** The other one, where two overlap. */
  related?: Expense;
  /** What it saves in a year, carefully and hopefully estimated. */
  lowCents: number;
  highCents: number;
  content: Content;
}

export const ACTIONS: Record<OpportunityTypeEnum, SuggestedActionEnum> = {
  annual_billing: 'switch_plan',
  overlapping_services: 'cancel',
  price_increase: 'negotiate',
};

const PAYMENTS_PER_YEAR: Record<Frequency, number> = {
  weekly: 52,
  biweekly: 26,
  four_weekly: 13,
  semimonthly_start_mid: 24,
  semimonthly_mid_end: 24,
  monthly: 12,
  bimonthly: 6,
  quarterly: 4,
  four_month: 3,
  semiyearly: 2,
  yearly: 1,
};

export const perYear = (cents: number, { frequency }: Expense) => cents * PAYMENTS_PER_YEAR[frequency];

export const costOf = (expense: Expense) => perYear(expense.cents, expense);
