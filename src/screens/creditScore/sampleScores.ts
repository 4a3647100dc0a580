/*
 * Supplies made-up scores for the modal's preview and for tests. Six monthly readings become
 * snapshots of one sample user, and a complete query answer is put together from the same user and
 * snapshots, so their ids agree.
 */
import { DateTime } from 'luxon';
import { CreditScoreTrackingStatus, OnboardingStatus } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import type { CreditScoreAnswer, CreditScoreSnapshot, CreditScoreUser } from './snapshots';

/**
 * Read once at load. The readings reach five months back from here, which keeps them inside the
 * chart's window for six snapshots.
 */
const today = DateTime.now();

/** Newest first, a month apart. */
const FAKE_CREDIT_SCORE_DATA = [762, 741, 740, 725, 720, 705].map((score, months) => ({
  score,
  reportedDate: toISODate(today.minus({ months })),
}));

export const FAKE_CREDIT_SCORE_USER: CreditScoreUser = {
  __typename: 'User',
  id: '0000',
  name: 'Robin Ellery',
  displayName: 'Robin Ellery',
  profilePictureUrl: null,
};

/**
 * Builds new snapshot objects on each call. Another id makes them somebody else's, while the
 * scores and dates stay the same.
 */
export const getFakeCreditScoreSnapshots = ({ id = FAKE_CREDIT_SCORE_USER.id }: { id?: string } = {}) =>
  FAKE_CREDIT_SCORE_DATA.map((reading): CreditScoreSnapshot => ({
    __typename: 'CreditScoreSnapshot',
    ...reading,
    user: { __typename: 'User', id },
  }));

/** For a household that has no accounts yet. */
export const SAMPLE_CREDIT_SCORES: CreditScoreAnswer = {
  __typename: 'Query',
  me: FAKE_CREDIT_SCORE_USER,
  myHousehold: { __typename: 'Household', id: '0000', users: [FAKE_CREDIT_SCORE_USER] },
  spinwheelUser: {
    __typename: 'SpinwheelUser',
    id: '0000',
    user: FAKE_CREDIT_SCORE_USER,
    onboardingStatus: OnboardingStatus.ACTIVE,
    onboardingErrorMessage: null,
    spinwheelUserId: null,
    creditScoreRefreshSubscriptionId: null,
    creditScoreTrackingStatus: CreditScoreTrackingStatus.ENABLED,
    isBillSyncTrackingEnabled: false,
  },
  creditScoreSnapshots: getFakeCreditScoreSnapshots(),
};
