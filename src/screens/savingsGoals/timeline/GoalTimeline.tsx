/*
 * Shows a goal's savings over time inside a card. GoalTimeline gets the points and their grouping
 * from useGoalTimeline and picks between an error, a loading state, the chart and an empty
 * message. GoalTimelineChart turns the points into a chart option and adds a legend, and needs no
 * queries, so it can be drawn from ready data alone.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { EChart } from '@/components/charts/EChart';
import { ChartLegend } from '@/components/charts/legend/ChartLegend';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Card } from '@/components/kit/layout/Card';
import { QelText } from '@/components/qel/QelText';
import { useTheme } from '@/theme/useTheme';
import type { TimelineGoal, TimelineEvent, TimelineGrouping, TimelinePoint } from '@common/lib/savingsGoals/timeline';
import { getEndOfDay } from '@common/lib/savingsGoals/timeline';
import { getTimelineColors, getTimelineOption } from './timelineOption';
import { useGoalTimeline } from './useGoalTimeline';

/**
 * Height of the chart and least height of the card's content, so the card doesn't collapse while
 * loading or on an error.
 */
const HEIGHT_PT = 220;

interface ChartProps {
  goal: TimelineGoal;
  points: readonly TimelinePoint[];
  grouping: TimelineGrouping;
}

/** What was saved and spent up to today, and the way from there to the target. */
export function GoalTimelineChart({ goal, points, grouping }: ChartProps) {
  const theme = useTheme();
  const { targetAmount, targetDate } = goal;
  // A goal without the isSinkingFund flag shows spending too. The flag governs both the spending
  // line and the legend, which would otherwise have a single entry.
  const showSpending = !goal.isSinkingFund;

  // Depends on the goal's single values instead of the goal itself, so a new goal object with the
  // same target doesn't rebuild the option.
  const option = useMemo(() => {
    const targetTimestamp = targetDate ? getEndOfDay(targetDate) : undefined;
    return getTimelineOption({ points, grouping, targetAmount, targetTimestamp, showSpending }, theme);
  }, [points, grouping, targetAmount, targetDate, showSpending, theme]);

  const colors = getTimelineColors(theme);
  return (
    <View>
      <EChart option={option} height={HEIGHT_PT} aria-label="The goal's savings over time" />
      {showSpending && (
        <ChartLegend
          marginTop={4}
          items={[
            { name: 'Savings', color: colors.savings },
            { name: 'Spending', color: colors.spending },
          ]}
        />
      )}
    </View>
  );
}

interface Props {
  /**
   * The id is needed for the plan query in useGoalTimeline; the chart does without it.
   */
  goal: TimelineGoal & { id: string };
  /** Missing while they load. */
  events: readonly TimelineEvent[] | undefined;
}

/** The card of a goal's timeline. */
export function GoalTimeline({ goal, events }: Props) {
  const { timeline, hasFailed, retry } = useGoalTimeline(goal, events);

  // The failure comes first: hasFailed implies that there is no timeline, so the loading check
  // would otherwise hide the error and its retry. An empty list of points is a loaded result and
  // gets the message instead.
  function renderContent() {
    if (hasFailed) return <InlineError message="We couldn't load this chart." onRetry={retry} />;
    if (!timeline) return <LoadingArea />;
    if (timeline.points.length > 0) return <GoalTimelineChart goal={goal} {...timeline} />;
    return <QelText color="secondary">No timeline data to display</QelText>;
  }

  return (
    <Card title="Timeline" largeTitleStyle>
      <View className="justify-center px-sm py-default" style={{ minHeight: HEIGHT_PT }}>
        {renderContent()}
      </View>
    </Card>
  );
}
