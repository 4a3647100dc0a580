import { memo, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { PlatformDashboardConfig } from '@common/lib/dashboard/config';
import { CardSlot } from './CardSlot';
import { useDashboardScrollContext } from './DashboardScrollContext';
import { useIsRevealed } from './RevealWhenReady';
import { useCardAvailability } from './useCardAvailability';
import { DASHBOARD_WIDGETS, getCardsInView, getShownCards, NARROWEST_PAIRED_CARD } from './widgets';

interface Props {
  /** The names in display order. */
  layout: readonly string[];
  widgets: PlatformDashboardConfig['widgets'];
  showEmptyState: boolean;
}

/** So far below the fold, a card is drawn at the start: a scroll brings it at once, and a keyboard goes on to it. */
const NEXT_CARD_HEIGHT = 300;

/** Counts from `first` up to `total` with a task for each step, so that a press never waits for more than one. */
function useSteps(first: number, total: number) {
  const [reached, setReached] = useState(0);
  const count = Math.max(first, reached);
  useEffect(() => {
    if (count >= total) return;
    const timer = setTimeout(() => setReached(count + 1));
    return () => clearTimeout(timer);
  }, [count, total]);
  return count;
}

function useHasScrolled() {
  const { subscribe } = useDashboardScrollContext();
  const [hasScrolled, setHasScrolled] = useState(false);
  useEffect(() => subscribe(({ scrollY }) => scrollY > 0 && setHasScrolled(true)), [subscribe]);
  return hasScrolled;
}

/**
 * The enabled cards in their order: one below the other, or in pairs where there is room. Most starts lead on from those
 * in view, so beside these only the next one is drawn, and the others when somebody scrolls.
 */
export const DashboardWidgetList = memo(function DashboardWidgetList({ layout, widgets, showEmptyState }: Props) {
  // Those that aren't whole in view are drawn once the others can be seen.
  const isRevealed = useDeferredValue(useIsRevealed());
  const isAvailable = useCardAvailability();
  const names = useMemo(() => getShownCards(layout, widgets).filter(isAvailable), [layout, widgets, isAvailable]);
  const hasScrolled = useHasScrolled();
  const { width, height } = useWindowDimensions();
  const firstCount = getCardsInView(names, { width, height, areWhole: true }).length;
  const nearCount = getCardsInView(names, { width, height: height + NEXT_CARD_HEIGHT }).length;
  const wantedCount = hasScrolled ? names.length : nearCount;
  const dueCount = useSteps(firstCount, isRevealed ? wantedCount : firstCount);

  return (
    <View className="flex-row flex-wrap gap-x-sm">
      {names.map((name, index) => (
        <View key={name} style={DASHBOARD_WIDGETS[name].isWide ? styles.wide : styles.paired}>
          <CardSlot name={name} isDue={index < dueCount} shouldUseMockData={showEmptyState} />
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  wide: { width: '100%' },
  paired: { flexGrow: 1, width: NARROWEST_PAIRED_CARD, maxWidth: '100%' },
});
