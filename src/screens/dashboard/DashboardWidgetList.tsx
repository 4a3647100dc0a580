import { memo, useDeferredValue, useMemo } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import type { PlatformDashboardConfig } from '@common/lib/dashboard/config';
import { CardSlot } from './CardSlot';
import { useIsRevealed } from './RevealWhenReady';
import { useCardAvailability } from './useCardAvailability';
import { DASHBOARD_WIDGETS, getCardsInView, getShownCards, NARROWEST_PAIRED_CARD } from './widgets';

interface Props {
  /** The names in display order. */
  layout: readonly string[];
  widgets: PlatformDashboardConfig['widgets'];
  showEmptyState: boolean;
}

/** The enabled cards in their order: one below the other, or in pairs where there is room. */
export const DashboardWidgetList = memo(function DashboardWidgetList({ layout, widgets, showEmptyState }: Props) {
  // Those below the fold are drawn once the others can be seen.
  const isRevealed = useDeferredValue(useIsRevealed());
  const isAvailable = useCardAvailability();
  const names = useMemo(() => getShownCards(layout, widgets).filter(isAvailable), [layout, widgets, isAvailable]);
  // The cards below the fold wait for those that a person sees first.
  const due = useMemo(
    () => (isRevealed ? names : getCardsInView(names, Dimensions.get('window'))),
    [isRevealed, names],
  );

  return (
    <View className="flex-row flex-wrap gap-x-sm">
      {names.map((name) => (
        <View key={name} style={DASHBOARD_WIDGETS[name].isWide ? styles.wide : styles.paired}>
          <CardSlot name={name} isDue={due.includes(name)} shouldUseMockData={showEmptyState} />
        </View>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  wide: { width: '100%' },
  paired: { flexGrow: 1, width: NARROWEST_PAIRED_CARD, maxWidth: '100%' },
});
