import { View } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { DEBT_CHART_HEIGHT } from './chartSize';

/** Holds the room of the timeline, and of the dots below it, while the plan loads. */
export const DebtPaydownTimelineChartSkeleton = () => (
  <View role="progressbar" aria-label="Loading" className="gap-default pb-9.5">
    <View className="flex-row justify-between">
      <View className="gap-2xs">
        <QelSkeleton className="h-6 w-30" />
        <QelSkeleton className="h-4 w-35" />
      </View>
      <View className="items-end gap-2xs">
        <QelSkeleton className="h-6 w-30" />
        <QelSkeleton className="h-4 w-32.5" />
      </View>
    </View>
    <QelSkeleton className="w-full" style={{ height: DEBT_CHART_HEIGHT }} />
  </View>
);
