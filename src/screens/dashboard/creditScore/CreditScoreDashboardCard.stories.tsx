/*
 * Shows the credit score card in the states that a household can meet. A situation of tracking
 * status, scores and age is turned into mocked answers by one helper, and each story names only
 * what differs from a healthy, up-to-date history. Dates are counted back from today, so the
 * stories don't grow old.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { DateTime } from 'luxon';
import { inColumn } from '@/catalogue/specimens';
import { seedStore } from '@/catalogue/seedStore';
import { withMocks } from '@/catalogue/withMocks';
import { GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS } from '@/screens/creditScore/documents';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import { setPrivacyMode } from '@/state/persistentUi/slice';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { CreditScoreTrackingStatus } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { mockAnswer } from '@common/mocks/answerDocument';
import { CreditScoreDashboardCard } from './CreditScoreDashboardCard';

/**
 * All the scores belong to the first of the two, who is also the signed-in user. The second has
 * none.
 */
const USERS = [
  { id: 'alex', name: 'Alex Morgan', displayName: 'Alex', profilePictureUrl: null, avatarColor: null },
  { id: 'sam', name: 'Sam Morgan', displayName: 'Sam', profilePictureUrl: null, avatarColor: null },
];
/**
 * Newest first, one a month: the position is the number of months back, so 752 is the latest and
 * 744 the one before.
 */
const SCORES = [752, 744, 741, 736, 728, 731, 719, 712, 663, 655, 649, 652];

interface Situation {
  status?: CreditScoreTrackingStatus;
  scores?: number[];
  /**
   * Moves the whole history back without changing its spacing.
   */
  monthsAgo?: number;
}

/**
 * With monthsAgo at 2, the newest score is dated two months and nine days ago, and the next one
 * three months and nine days ago. An empty list of scores gives no snapshots at all.
 */
const showing = ({ status = CreditScoreTrackingStatus.ENABLED, scores = SCORES, monthsAgo = 0 }: Situation) => ({
  decorators: [
    withMocks([
      mockAnswer(HOUSEHOLD_MEMBERS_QUERY, { me: { id: 'alex' }, myHousehold: { users: USERS } }),
      mockAnswer(GET_SPINWHEEL_CREDIT_SCORE_SNAPSHOTS, {
        me: { id: 'alex' },
        myHousehold: { users: USERS },
        spinwheelUser: { creditScoreTrackingStatus: status },
        creditScoreSnapshots: scores.map((score, months) => ({
          score,
          reportedDate: toISODate(DateTime.now().minus({ months: months + monthsAgo, days: 9 })),
          user: { id: 'alex' },
        })),
      }),
    ]),
  ],
});

const meta = {
  component: CreditScoreDashboardCard,
  decorators: [inColumn('bg-background-page')],
} satisfies Meta<typeof CreditScoreDashboardCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = showing({});
/**
 * A single score has no earlier one to be compared with.
 */
export const FirstScore: Story = showing({ scores: [752] });
export const OutOfDate: Story = showing({ monthsAgo: 2 });
export const Off: Story = showing({ status: CreditScoreTrackingStatus.DISABLED });
/**
 * The scores are still in the answer, so this shows what the card does with them while tracking is
 * paused.
 */
export const Paused: Story = showing({ status: CreditScoreTrackingStatus.PAUSED });
/**
 * Tracking is on but no score has come, which is the state in which the card waits.
 */
export const Preparing: Story = { ...showing({ scores: [] }), parameters: { visualDiff: false } };
/**
 * Privacy mode lives in the store and not in the answers, so it is seeded before the story runs.
 */
export const PrivacyMode: Story = { ...showing({}), beforeEach: seedStore(getIsPrivacyMode, setPrivacyMode, true) };
/**
 * The answers are full here as well. Only the prop asks for the sample view.
 */
export const EmptyState: Story = { ...showing({}), args: { shouldUseMockData: true } };
