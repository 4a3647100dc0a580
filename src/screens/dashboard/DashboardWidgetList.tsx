import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PlatformDashboardConfig } from '@common/lib/dashboard/config';
import { DASHBOARD_WIDGETS, hasCard } from './widgets';

interface Props {
  /** The names in display order. */
  layout: readonly string[];
  widgets: PlatformDashboardConfig['widgets'];
  showEmptyState: boolean;
}

const NARROWEST_PAIRED_CARD = 340;

/** The enabled cards in their order: one below the other, or in pairs where there is room. */
export const DashboardWidgetList = memo(function DashboardWidgetList({ layout, widgets, showEmptyState }: Props) {
  return (
    <View className="flex-row flex-wrap gap-x-sm">
      {layout.filter(hasCard).map((name) => {
        const widget = DASHBOARD_WIDGETS[name];
        if (!widget || !widgets[name]?.enabled) return null;
        return (
          <View key={name} style={widget.isWide ? styles.wide : styles.paired}>
            <widget.Card shouldUseMockData={showEmptyState} />
          </View>
        );
      })}
    </View>
  );
});

const styles = StyleSheet.create({
  wide: { width: '100%' },
  paired: { flexGrow: 1, width: NARROWEST_PAIRED_CARD, maxWidth: '100%' },
});
