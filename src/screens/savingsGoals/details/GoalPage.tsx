/*
 * Lays out the whole page of a goal as one section list: a gap for the picture, the cards, then
 * the events grouped by day. The picture lies behind the list and shows through the gap, while the
 * list's other parts have an opaque background that covers it as they scroll up. One shared scroll
 * offset drives the picture, the bar's background and a reaction that tells React when the bar
 * leaves the picture. The goal is needed from the start, but the events may come later, and the
 * page shows what it can without them.
 */
import { noop } from 'es-toolkit';
import { useCallback, useMemo, useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useAnimatedReaction } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { Card } from '@/components/kit/layout/Card';
import { FlashSectionListConnected } from '@/components/kit/lists/FlashSectionList';
import type { HeaderItem } from '@/components/kit/lists/flattenSections';
import { CardSkeleton } from '@/components/pages/PageSkeleton';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { QelText } from '@/components/qel/QelText';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import type { GoalHistoryEventFieldsFragment, GoalSummaryFieldsFragment } from '@common/generated/graphql';
import { isTargetDatePassed } from '@common/lib/savingsGoals/statusInfo';
import { addAccounts } from '../events/eventContent';
import { getEventSections, type EventItem, type EventSection } from '../events/eventSections';
import { GoalEventDayHeader } from '../events/GoalEventDayHeader';
import { GoalEventRow } from '../events/GoalEventRow';
import { GoalSettingsScreenRoute } from '../routes';
import { ContributionGraph } from '../timeline/ContributionGraph';
import { GoalTimeline } from '../timeline/GoalTimeline';
import { GoalAllocationCard } from './GoalAllocationCard';
import { GoalDetailsCard } from './GoalDetailsCard';
import { GoalBarBackground, GoalOverview, GoalPicture } from './GoalHero';
import { GoalNavBar } from './GoalNavBar';
import { GoalStats } from './GoalStats';
import { useScrollOffsetOfList } from './useScrollOffsetOfList';

/**
 * Used for the picture, the gap in the list's header, the skeleton and the scroll threshold, so
 * these change together.
 */
const PICTURE_HEIGHT_PT = 280;
/**
 * Without the safe area at the top, which is added where the bar's full height is worked out.
 */
const BAR_HEIGHT_PT = 56;

/** Part of the page's column. It hides the picture, which stays behind the page. */
function Column({ className, children }: PropsWithChildren<{ className?: string }>) {
  // The outer view spans the full width, so the picture does not show at the sides where the inner
  // column is narrower than the screen.
  return (
    <View className="bg-background-page">
      <View className={cn('px-gutter', className)} style={PAGE_COLUMN}>
        {children}
      </View>
    </View>
  );
}

interface Props {
  goal: GoalSummaryFieldsFragment;
  /** Missing while they load. */
  events: readonly GoalHistoryEventFieldsFragment[] | undefined;
  /**
   * Set when the events could not be loaded and there are none from before. Events that are
   * already there stay on show if a later load fails.
   */
  hasFailed: boolean;
  onReload: () => unknown;
}

/**
 * The sentence about the budget comes first if the goal still has a planned contribution above
 * zero this month. A missing plan counts as zero.
 */
function DatePassed({ isInBudget, onChoose }: { isInBudget: boolean; onChoose: () => void }) {
  const { TITLE, IN_BUDGET, DESCRIPTION, BUTTON } = SAVINGS_GOALS.DATE_PASSED;
  return (
    <View className="items-start gap-xs rounded-lg bg-background-warning p-default">
      <QelText weight="medium">{TITLE}</QelText>
      <QelText size="sm">{isInBudget ? `${IN_BUDGET} ${DESCRIPTION}` : DESCRIPTION}</QelText>
      <QelButton onPress={onChoose}>{BUTTON}</QelButton>
    </View>
  );
}

/**
 * The events have three states here. While they load, the timeline is given undefined, and the
 * graph and the "Activity" heading are left out. After a failure an error with a retry takes the
 * timeline's place. Once they are there, even as an empty array, the timeline, the graph and the
 * heading are all drawn.
 */
function Cards({ goal, events, hasFailed, onReload }: Props) {
  const { showModal } = useNavigation();
  const openSettings = () => showModal(GoalSettingsScreenRoute, { goalId: goal.id });
  return (
    <Column className="gap-default pt-default">
      {isTargetDatePassed(goal) && (
        <DatePassed isInBudget={(goal.currentMonthPlannedContributionAmount ?? 0) > 0} onChoose={openSettings} />
      )}
      <GoalStats goal={goal} />
      <GoalAllocationCard goal={goal} />
      {hasFailed ? (
        <InlineError message="We couldn't load this goal's history." onRetry={onReload} />
      ) : (
        <GoalTimeline goal={goal} events={events} />
      )}
      {events && (
        <Card title="Contributions" largeTitleStyle>
          <View className="pb-xs">
            <ContributionGraph events={events} plannedMonthlyContribution={goal.plannedMonthlyContribution} />
          </View>
        </Card>
      )}
      <GoalDetailsCard goal={goal} onEditPress={openSettings} />
      {events && (
        <QelText role="heading" aria-level={2} weight="medium" className="px-2xs pt-2xs pb-xs">
          Activity
        </QelText>
      )}
    </Column>
  );
}

function NoEvents() {
  return (
    <Column>
      <View className="rounded-lg bg-background-primary shadow-sm">
        <QelEmpty
          icon={<QelDynamicIcon name="arrow-left-right" />}
          title={SAVINGS_GOALS.GOAL_EVENTS_EMPTY.TITLE}
          description={SAVINGS_GOALS.GOAL_EVENTS_EMPTY.SUBTITLE}
        />
      </View>
    </Column>
  );
}

/** As the page will be: the top bar lies on a picture, which reaches the screen's edges. */
export const GoalSkeleton = () => (
  <View className="flex-1 overflow-hidden">
    <QelSkeleton className="rounded-none" style={{ height: PICTURE_HEIGHT_PT }} />
    <Column className="gap-default pt-default">
      <CardSkeleton rows={2} />
      <CardSkeleton />
    </Column>
  </View>
);

/** The goal's cards, and under them its events. The whole is one list, which draws only what is in view. */
export function GoalPage(props: Props) {
  const { goal, events, onReload } = props;
  // With a safe area of 44 points the bar is 100 high. The examples below use that number.
  const barHeight = useSafeAreaInsets().top + BAR_HEIGHT_PT;
  const { offset, renderScrollComponent } = useScrollOffsetOfList();
  const [isOnPicture, setIsOnPicture] = useState(true);
  // A refresh that fails ends quietly, since the list's handler catches the rejection.
  const [isRefreshing, refresh] = useLoading(onReload);
  // Without events there are no sections, and the list consists of its header and footer. The memo
  // saves grouping them again when just the bar's state or the refresh state changes.
  const sections = useMemo(() => getEventSections(addAccounts(events ?? [], goal)), [events, goal]);

  // For a bar of 100 this is 80. The background's fade runs from 30 to 180, so the bar changes its
  // colours when the background is a third opaque.
  const leavePictureAt = PICTURE_HEIGHT_PT - 2 * barHeight;
  // The comparison runs on the UI thread, and React hears of it when the answer flips, not on
  // every frame. On the first run there is no earlier answer, so the state is set once to what it
  // usually holds already.
  useAnimatedReaction(
    () => offset.get() < leavePictureAt,
    (isOn, wasOn) => {
      if (isOn !== wasOn) scheduleOnRN(setIsOnPicture, isOn);
    },
  );

  // Sections have no wrapper of their own, so the card's shape comes from its parts: the first
  // day's header rounds the top, and the last event rounds the bottom. A stable callback spares
  // the rows a new render function when the page's own state changes.
  const renderItem = useCallback(
    ({ event, isLastOfDay, isLast }: EventItem) => (
      <Column>
        <View className={cn('overflow-hidden bg-background-primary', isLast && 'rounded-b-lg')}>
          <GoalEventRow event={event} goalId={goal.id} isLastOfDay={isLastOfDay} />
        </View>
      </Column>
    ),
    [goal.id],
  );
  // The section's key doubles as the date that the header shows.
  const renderSectionHeader = useCallback(
    ({ key, dailyTotal, isFirst }: HeaderItem<EventSection>) => (
      <Column>
        <View className={cn('overflow-hidden', isFirst && 'rounded-t-lg')}>
          <GoalEventDayHeader date={key} total={dailyTotal} />
        </View>
      </Column>
    ),
    [],
  );

  // Order decides what covers what: the picture comes before the list and so lies under it, and
  // the bar's background comes after and lies over it. The empty state waits for the events to
  // arrive, so that a list still loading does not claim to have none.
  return (
    <View className="flex-1">
      <GoalNavBar goal={goal} isOnPicture={isOnPicture} />
      <GoalPicture goal={goal} height={PICTURE_HEIGHT_PT} offset={offset} />
      <FlashSectionListConnected
        sections={sections}
        renderItem={renderItem}
        renderSectionHeader={renderSectionHeader}
        renderScrollComponent={renderScrollComponent}
        stickySectionHeadersEnabled={false}
        contentInsetAdjustmentBehavior="never"
        refreshing={isRefreshing}
        onRefresh={() => void refresh().catch(noop)}
        ListHeaderComponent={
          <>
            <View className="justify-end" style={{ height: PICTURE_HEIGHT_PT }}>
              <GoalOverview goal={goal} />
            </View>
            <Cards {...props} />
          </>
        }
        ListEmptyComponent={events ? <NoEvents /> : undefined}
        ListFooterComponent={<View className="h-3xl bg-background-page" />}
      />
      <GoalBarBackground barHeight={barHeight} pictureHeight={PICTURE_HEIGHT_PT} offset={offset} />
    </View>
  );
}
