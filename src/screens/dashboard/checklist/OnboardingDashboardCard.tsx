/*
 * Draws the Getting Started card on the dashboard and lets the household work through it or hide
 * it. The checklist hook delivers the items, the actions hook says what a press does, and items
 * without an action are dropped before anything is counted or shown. Load state, folding and the
 * stored height then decide between skeleton, next step, full list and closing button. The height
 * measured while folded is kept in the store, where the next load reads it to hold the same room.
 */
import { useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { DefaultButton } from '@/components/kit/buttons/DefaultButton';
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { OUT_OF_REACH } from '@/components/kit/layout/outOfReach';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { createLoader, useLoader } from '@/lib/loader';
import { DashboardCard } from '@/screens/dashboard/card/DashboardCard';
import { subtitleStyle } from '@/screens/dashboard/card/DashboardCardHeader';
import { useDashboardWidgetLifecycle } from '@/screens/dashboard/card/useDashboardWidgetLifecycle';
import { useDashboardConfig } from '@/screens/dashboard/useDashboardConfig';
import type { DashboardWidgetProps } from '@/screens/dashboard/widgetHelpers';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { getChecklistHeight } from '@/state/dashboard/selectors';
import { setChecklistHeight } from '@/state/dashboard/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { getUserDisplayName } from '@/state/user/selectors';
import { OnboardingItemEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { pluralize } from '@common/lib/pluralize';
import { ChecklistItemName, summarizeChecklist } from './checklist';
import { ChecklistRow } from './ChecklistRow';
import { OnboardingProgressCircle } from './OnboardingProgressCircle';
import { useChecklistActions } from './useChecklistActions';
import { useOnboardingChecklist } from './useOnboardingChecklist';
import { useUserDevicesUsage } from './useUserDevicesUsage';

/**
 * The sheet's module is imported on demand, so the card can render without it.
 */
const forecastingSheet = createLoader(() =>
  import('@/screens/onboarding/ForecastingBridgeSheet').then((m) => m.ForecastingBridgeSheet),
);

const WIDGET = DashboardWidgetName.GETTING_STARTED;
const OPEN_STEP_HEIGHT = 68;
const DONE_STEP_HEIGHT = 48;
/**
 * A constant outside the component keeps the same object from render to render.
 */
const LOAD_FAILURE = { message: "We couldn't load your next steps." };

/**
 * Gives back a function that switches the widget off in the mobile config. It spreads the existing
 * half and its widgets first, so the settings of the other widgets survive. Success and failure
 * are both handled in the one then, which is why callers can drop the promise with void.
 */
function useHideGuide() {
  const [, updateConfig] = useDashboardConfig('mobile', { fetchPolicy: 'cache-first' });
  const toast = useToast(QelToast);
  return () =>
    updateConfig((half) => ({ ...half, widgets: { ...half.widgets, [WIDGET]: { enabled: false } } }), true).then(
      () =>
        toast.open({
          title: 'Guide hidden',
          description: 'That goes for your whole household. You can bring it back under “Customize dashboard”.',
        }),
      (error: unknown) => alertFailedWrite(error, { toast }),
    );
}

/** Holds the room of what isn't known yet, so that nothing moves when it comes. */
const Room = ({ children }: PropsWithChildren) => (
  <View className="shrink opacity-0" {...OUT_OF_REACH}>
    {children}
  </View>
);

/**
 * The Getting Started guide. Unlike the other cards it never shows samples: an empty household needs it most. Once there
 * is an account, only its next step shows, so that the household's figures are in sight.
 */
export function OnboardingDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const hideGuide = useHideGuide();
  // Right after a sign-in it isn't known yet, and nobody shall be asked for a goal that is there.
  const { hasEarlierGoals } = useSavingsGoalsFeatureStatus();
  // Undefined until its query has answered, which leaves the desktop step out of the list for that
  // time.
  const { userDevicesUsage } = useUserDevicesUsage();
  const { items, title, displayName, isLoadingInitialData, hasFailed, refetch } = useOnboardingChecklist({
    isSavingsGoalsEnabled: !hasEarlierGoals,
    showTryDesktopItem: userDevicesUsage?.hasSignedUpOnMobileApp,
    showInvitePartnerItem: true,
    showForecastOnDesktopCopy: true,
  });
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoadingInitialData);
  const dispatch = useDispatch();
  // The height that an earlier layout stored, read here to size the card while it loads.
  const lastHeight = useSelector(getChecklistHeight);
  // Stands in for the checklist's own name as long as that has none to give.
  const userName = useSelector(getUserDisplayName);

  // A step that isn't listed counts as not done.
  const isDone = (name: ChecklistItemName) => items.some((item) => item.name === name && item.completed);
  const [isForecastingOpen, setIsForecastingOpen] = useState(false);
  // The open flag is passed to the loader, and the sheet is rendered only once there is a value as
  // well.
  const { value: ForecastingBridgeSheet, retry } = useLoader(forecastingSheet, isForecastingOpen);
  // Opening the transactions counts as a review only when there is an account and the review is
  // still open. Without an account there would be nothing to look at.
  const actions = useChecklistActions({
    openForecasting() {
      // Asked for on each press, ahead of opening, so that an import that failed before doesn't
      // leave the step dead.
      retry();
      setIsForecastingOpen(true);
    },
    isReviewDue: isDone(ChecklistItemName.AddAccount) && !isDone(ChecklistItemName.ReviewSpending),
  });
  // Steps that lead nowhere in this app go before the summary is made. Otherwise the ring would
  // count a step that nobody can press, and the guide could never be finished. That is why the
  // counts are made anew here instead of being taken from the hook.
  const steps = items.filter(({ name }) => actions[name]);
  const { completedCount, stepCount, next, titleCopy } = summarizeChecklist(steps, displayName ?? userName);
  // Counts, subtitle and folding wait for this, since without data every step looks undone.
  const isKnown = !isLoadingInitialData && !hasFailed;
  const [isUnfolded, setIsUnfolded] = useState(false);
  // With shouldUseMockData set, the list stays whole and there is no closing button.
  const isFoldable = !shouldUseMockData;
  const isFolded = isFoldable && !isUnfolded;
  // Once everything is done there is no next step, so a folded card shows no rows at all, only the
  // button.
  const shownSteps = isFolded ? steps.filter((step) => step === next) : steps;
  // Loading with no stored height to go by. Invisible content then holds the room in place of a
  // minimum height.
  const isFirstStart = isLoadingInitialData && !lastHeight;
  const progress = <OnboardingProgressCircle completed={completedCount} total={stepCount} />;
  // False for an empty list, so that no padded, empty box is drawn.
  const rows = shownSteps.length > 0 && (
    <View className="gap-2xs p-xs">
      {shownSteps.map((item) => (
        <ChecklistRow key={item.name} item={item} isNext={item === next} onPress={() => open(item.name)} />
      ))}
    </View>
  );

  // The click is tracked before the action runs, as the action may leave the screen.
  function open(itemName: ChecklistItemName) {
    track(OnboardingItemEventNames.OnboardingItemClicked, { itemName });
    actions[itemName]?.();
  }

  // With 7 steps of which 3 are done, the folded card says "4 steps left". Unfolded or finished,
  // it shows the longer sentence from the summary.
  const stepsLeft = stepCount - completedCount;
  const subtitle = isFolded && next ? `${pluralize('step', stepsLeft, { inclusive: true })} left` : titleCopy;

  // The height is stored only when the data is known and the card isn't unfolded. A skeleton's
  // height would be wrong, and an unfolded one would hold too much room at the next load. During a
  // first start, the hidden rows give the loading view its height while the skeleton lies on top
  // of them.
  return (
    <View
      className="grow"
      style={isLoadingInitialData && { minHeight: lastHeight }}
      onLayout={({ nativeEvent }) => isKnown && !isUnfolded && dispatch(setChecklistHeight(nativeEvent.layout.height))}
    >
      <DashboardCard
        {...lifecycle}
        testID="dashboard-getting-started"
        title={title}
        subtitle={
          isFirstStart ? (
            <Room>
              <QelText {...subtitleStyle}>{subtitle}</QelText>
            </Room>
          ) : (
            isKnown && subtitle
          )
        }
        {...(isFoldable &&
          isKnown && {
            isExpanded: !isFolded,
            pressLabel: isFolded ? 'Show all steps' : 'Show only the next step',
            // The current folded state is the next unfolded state, so each press turns the card
            // over.
            onPress: () => setIsUnfolded(isFolded),
          })}
        headerAccessory={isFirstStart ? <Room>{progress}</Room> : isKnown && progress}
        contextMenu={{
          title: 'Guide options',
          actions: [{ title: 'Hide this guide', icon: 'eye-off', onPress: () => void hideGuide() }],
        }}
        getData={refetch}
        isLoading={isLoadingInitialData}
        loadingView={
          isFirstStart ? (
            <View>
              <Room>{rows}</Room>
              <View className="absolute inset-x-0 top-xs">
                <RowsSkeleton count={shownSteps.length} rowHeight={OPEN_STEP_HEIGHT} />
              </View>
            </View>
          ) : (
            <RowsSkeleton count={shownSteps.length} rowHeight={DONE_STEP_HEIGHT} />
          )
        }
        widgetError={hasFailed ? LOAD_FAILURE : null}
      >
        {rows}
        {isFoldable && !next && (
          <View className="items-start p-default">
            <DefaultButton onPress={() => void hideGuide()}>Done</DefaultButton>
          </View>
        )}
        {isForecastingOpen && ForecastingBridgeSheet && (
          <ForecastingBridgeSheet onDismiss={() => setIsForecastingOpen(false)} />
        )}
      </DashboardCard>
    </View>
  );
}
