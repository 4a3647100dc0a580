/*
 * Draws a given number of placeholder rows, each with a circle, a bar for the name and a shorter
 * bar at the right edge. The rows are grouped as one progress bar labelled as loading.
 */
import { range } from 'es-toolkit';
import { View } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';

/**
 * Uneven widths, taken in turn by index: row 5 gets 5 % 4 = 1, which is 32%.
 */
const NAME_WIDTHS = ['45%', '32%', '52%', '38%'] as const;

/** Holds the room of a card's rows while they load. */
export function RowsSkeleton({ count, rowHeight }: { count: number; rowHeight: number }) {
  return (
    <View role="progressbar" aria-label="Loading">
      {range(count).map((index) => (
        <View key={index} className="flex-row items-center gap-sm px-default" style={{ height: rowHeight }}>
          <QelSkeleton.Circle className="size-7" />
          <QelSkeleton className="h-4 rounded-sm" style={{ width: NAME_WIDTHS[index % NAME_WIDTHS.length] }} />
          <QelSkeleton className="ml-auto h-4 w-14 rounded-sm" />
        </View>
      ))}
    </View>
  );
}
