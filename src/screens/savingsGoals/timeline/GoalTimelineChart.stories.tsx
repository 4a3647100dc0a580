/*
 * Shows the goal timeline chart with a target, as a sinking fund and without a target. The stories
 * share one history and one plan, which getTimeline turns into points, so they differ only in the
 * goal.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { onCard } from '@/catalogue/onCard';
import { GoalEventType } from '@common/generated/graphql';
import { getTimeline, type TimelineGoal } from '@common/lib/savingsGoals/timeline';
import { GoalTimelineChart } from './GoalTimeline';

const { CONTRIBUTION, SPENDING } = GoalEventType;
/**
 * Fixed, so the stories look the same on whatever day they are opened. It follows the last event
 * and opens the first budget month.
 */
const TODAY = '2026-01-01';

const events = [
  { type: CONTRIBUTION, amount: 900, date: '2025-03-04' },
  { type: CONTRIBUTION, amount: 400, date: '2025-05-20' },
  { type: SPENDING, amount: -350, date: '2025-07-11' },
  { type: CONTRIBUTION, amount: 1200, date: '2025-09-02' },
  { type: CONTRIBUTION, amount: 500, date: '2025-12-15' },
];
/**
 * The index starts at 0, so 0 gives 2026-01-01 and 11 gives 2026-12-01.
 */
const budgetMonths = Array.from({ length: 12 }, (_, index) => ({
  month: `2026-${String(index + 1).padStart(2, '0')}-01`,
  remainingAmount: 250,
}));

const draw = (goal: TimelineGoal) => ({
  args: {
    goal,
    grouping: 'month' as const,
    points: getTimeline({ goal, events, budgetMonths, isGrowthRatesEnabled: true, today: TODAY }),
  },
});

/**
 * The forecast ends two months before the target date, and both lie within the budget months.
 */
const TRIP = { targetAmount: 5000, targetDate: '2026-10-31', forecastedCompletionDate: '2026-08-31' };

const meta = { component: GoalTimelineChart, decorators: [onCard] } satisfies Meta<typeof GoalTimelineChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = draw(TRIP);
export const SinkingFund: Story = draw({ ...TRIP, isSinkingFund: true });
export const WithoutTarget: Story = draw({});
