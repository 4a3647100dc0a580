/*
 * Turns the link's status and message, the number of liabilities and the sync's timeout into the
 * flags that the screen branches on. The flags don't exclude each other: a waiting link whose sync
 * timed out has both `stillWaitingSpinwheel` and `hasGenericError`.
 */
import { OnboardingStatus, type SpinwheelUser } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { includesIgnoreCase } from '@common/lib/strings';

type CreditReportLink = Maybe<
  Pick<SpinwheelUser, 'onboardingStatus' | 'onboardingErrorMessage' | 'isBillSyncTrackingEnabled'>
>;

/**
 * Looked for inside the message, ignoring case, so a code before it or a full stop after it does
 * no harm.
 */
const FRAUD_TEXT = 'Fraudulent credit report detected';
const MANUAL_REVIEW_TEXT = 'Manual review required due to delivery issues or fraud alerts';

/**
 * Typed as `unknown` so that `includes` accepts the undefined status of a missing link.
 */
const DISCONNECTED: readonly unknown[] = [OnboardingStatus.INACTIVE_ERROR, OnboardingStatus.DISCONNECTED];
const WAITING: readonly unknown[] = [
  OnboardingStatus.INACTIVE_ORDERED,
  OnboardingStatus.INACTIVE_VERIFIED,
  OnboardingStatus.INACTIVE_UNVERIFIED,
];

/** The link also serves the credit score, so an active one alone doesn't bring any bills. */
export const isBillSyncConnected = (link: CreditReportLink) =>
  link?.onboardingStatus === OnboardingStatus.ACTIVE && link.isBillSyncTrackingEnabled;

/**
 * With a null link every flag is false, except that `hasTimedOut` still sets `hasGenericError`.
 */
export function getConnectionStatus(link: CreditReportLink, liabilityCount: number, hasTimedOut: boolean) {
  const status = link?.onboardingStatus;
  const message = link?.onboardingErrorMessage;
  const isConnected = !!isBillSyncConnected(link);
  const isDisconnected = DISCONNECTED.includes(status);
  return {
    isConnected,
    isDisconnected,
    stillWaitingSpinwheel: WAITING.includes(status),
    hasSyncedCreditReport: isConnected && liabilityCount > 0,
    hasFraudError: !!message && includesIgnoreCase(message, FRAUD_TEXT),
    hasManualReviewError: !!message && includesIgnoreCase(message, MANUAL_REVIEW_TEXT),
    hasGenericError: isDisconnected || hasTimedOut,
    message,
  };
}

export type ConnectionStatus = ReturnType<typeof getConnectionStatus>;
