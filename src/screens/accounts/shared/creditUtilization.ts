import { AccountTypeName } from '@common/constants/accounts';
import type { Maybe } from '@common/lib/guards';

export interface CreditFigures {
  displayBalance?: Maybe<number>;
  limit?: Maybe<number>;
}

type CreditUtilizationState = 'set-limit' | 'show-utilization' | 'hidden';

export const CREDIT_LIMIT_FLAG = 'feat-account-credit_limit-web_mobile';

/** In whole percent; both bounds belong to the range. */
export const CREDIT_UTILIZATION_RANGES = {
  great: { min: 0, max: 9, progressColor: 'creditUtilization.progressGreat' },
  good: { min: 10, max: 29, progressColor: 'creditUtilization.progressGood' },
  fair: { min: 30, max: 49, progressColor: 'creditUtilization.progressFair' },
  bad: { min: 50, max: 74, progressColor: 'creditUtilization.progressBad' },
  dangerous: { min: 75, max: 100, progressColor: 'creditUtilization.progressDangerous' },
} as const;

/** Below 0 for a card in credit, above 100 for one over its limit. */
export function getCreditUtilizationPercent({ displayBalance, limit }: CreditFigures) {
  // Adding zero turns the -0 of a tiny credit balance into 0.
  return limit ? Math.round(((displayBalance ?? 0) * 100) / limit) + 0 : 0;
}

export function getCreditUtilizationRange(percent: number) {
  const { great, dangerous } = CREDIT_UTILIZATION_RANGES;
  if (percent > dangerous.max) return dangerous;
  return Object.values(CREDIT_UTILIZATION_RANGES).find(({ min, max }) => min <= percent && percent <= max) ?? great;
}

export const getRemainingCredit = ({ displayBalance, limit }: CreditFigures) => (limit ?? 0) - (displayBalance ?? 0);

/** A closed card has no credit left. */
export function getCreditUtilizationState(
  account: Pick<CreditFigures, 'limit'> & {
    creditLimitEnabled: boolean;
    type?: Maybe<{ name: string }>;
    deactivatedAt?: Maybe<string>;
  },
): CreditUtilizationState {
  const isOpenCard = account.type?.name === AccountTypeName.CREDIT && !account.deactivatedAt;
  if (!account.creditLimitEnabled || !isOpenCard) return 'hidden';
  return account.limit ? 'show-utilization' : 'set-limit';
}
