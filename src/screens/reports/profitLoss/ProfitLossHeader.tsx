/*
 * Draws the bar above the profit and loss table, with the date range taking the free width and an
 * icon button that hands the export over to the caller.
 */
import { View } from 'react-native';
import { QelShareIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

/**
 * The button shows an icon without text, so its aria-label is the only name a screen reader has
 * for it.
 */
export function ProfitLossHeader({ dateRangeLabel, onExport }: { dateRangeLabel: string; onExport: () => void }) {
  return (
    <View className="flex-row items-center justify-between gap-default border-b border-divider-primary bg-background-primary px-gutter py-sm">
      <QelText color="secondary" className="flex-1">
        {dateRangeLabel}
      </QelText>
      <QelPressable
        role="button"
        aria-label="Export Profit and Loss"
        useMinimumArea
        onPress={onExport}
        className="rounded-xs active:opacity-60"
      >
        <QelShareIcon size="md" color="content.primary" />
      </QelPressable>
    </View>
  );
}
