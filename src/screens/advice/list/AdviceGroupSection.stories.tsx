/*
 * Storybook stories for the folding group card, run on fixed data. The default args hold one full
 * group with two insights, and each other story brings a whole group of its own, made by withGroup
 * on top of the blank values in makeGroup. The card prints a group's total as it is given and adds
 * nothing up from the rows, so a story has to state the total it wants to show.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { AgenticRecommendationSection } from '@common/constants/analytics';
import { InsightStatusEnum } from '@common/generated/graphql';
import { makeInsight } from '../advice.fixtures';
import type { AdviceGroup } from '../state/groupInsights';
import { AdviceGroupSection } from './AdviceGroupSection';

const { NEW, ACCEPTED, COMPLETED, DENIED } = InsightStatusEnum;

/**
 * The overrides are spread last, so a given field wins over its blank, even one that is passed as
 * undefined. A subtitle has no blank and stays absent unless a story sets it.
 */
const makeGroup = (overrides: Partial<AdviceGroup>): AdviceGroup => ({
  status: 'active',
  label: 'Group',
  total: 0,
  insights: [],
  section: AgenticRecommendationSection.UpcomingCharges,
  ...overrides,
});

const meta = {
  component: AdviceGroupSection,
  decorators: [inView('bg-background-page p-default')],
  args: {
    group: makeGroup({
      label: 'Upcoming charges',
      subtitle: 'Next 7 days',
      total: 420,
      insights: [
        makeInsight({
          id: 'insight-1',
          description: 'Cancel Netflix Premium',
          reasoning: "You haven't watched in 45 days.",
          currentAnnualCost: 240,
          savingsEstimateLow: 120,
          savingsEstimateHigh: 240,
          status: NEW,
        }),
        makeInsight({
          id: 'insight-2',
          description: 'Switch Spotify to Family plan',
          reasoning: 'Cheaper per-seat when shared.',
          currentAnnualCost: 180,
          savingsEstimateLow: 60,
          savingsEstimateHigh: 120,
          status: ACCEPTED,
        }),
      ],
    }),
  },
} satisfies Meta<typeof AdviceGroupSection>;
export default meta;

/**
 * Because meta is checked with satisfies and keeps its exact type, StoryObj knows that group is
 * already supplied, and Default may leave its args out.
 */
type Story = StoryObj<typeof meta>;

const withGroup = (overrides: Partial<AdviceGroup>): Story => ({ args: { group: makeGroup(overrides) } });

export const Default: Story = {};

/**
 * The total matches the captured savings of the two rows: 480 + 760 = 1240.
 */
export const Completed = withGroup({
  status: 'completed',
  label: 'Completed',
  subtitle: 'All time',
  total: 1240,
  insights: [
    makeInsight({
      id: 'c-1',
      description: 'Cancelled unused gym membership',
      reasoning: 'No visits in 6 months.',
      currentAnnualCost: 480,
      capturedSavingsLow: 480,
      status: COMPLETED,
    }),
    makeInsight({
      id: 'c-2',
      description: 'Negotiated internet bill',
      reasoning: 'Called and downgraded plan.',
      currentAnnualCost: 960,
      capturedSavingsLow: 760,
      status: COMPLETED,
    }),
  ],
});

/**
 * The total stays at the blank 0 and is not shown for this status. The card also starts folded, so
 * its row appears only after a press on the header.
 */
export const Denied = withGroup({
  status: 'denied',
  label: 'Not interested',
  insights: [
    makeInsight({ id: 'd-1', description: 'Cancel Disney+', reasoning: 'User kept subscription.', status: DENIED }),
  ],
});

export const SingleInsight = withGroup({
  label: 'More opportunities',
  subtitle: 'Anytime',
  total: 99,
  insights: [
    makeInsight({
      id: 'single-1',
      description: 'Pay annually on iCloud+',
      reasoning: 'Saves ~15% vs monthly.',
      currentAnnualCost: 120,
      savingsEstimateLow: 18,
      savingsEstimateHigh: 20,
    }),
  ],
});

/**
 * With neither subtitle nor reasoning, the header has one line of text and the row leaves its
 * second line out.
 */
export const NoSubtitle = withGroup({
  label: 'Next month',
  total: 240,
  insights: [
    makeInsight({
      id: 'ns-1',
      description: 'Switch to prepaid mobile plan',
      reasoning: null,
      currentAnnualCost: 960,
      savingsEstimateLow: 240,
      savingsEstimateHigh: 360,
    }),
  ],
});
