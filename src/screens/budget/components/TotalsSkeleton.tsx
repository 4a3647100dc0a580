/*
 * Draws two grey blocks, each with a line of text, a bar and another line of text, to stand in
 * while the totals load.
 */
import { range } from 'es-toolkit';
import { View } from 'react-native';
import { QelSkeleton } from '@/components/qel/QelSkeleton';

/** Holds the room of the two totals that every budget has. */
export function TotalsSkeleton() {
  // The role and the label tell a screen reader that something is loading, as the blocks have no
  // text of their own.
  return (
    <View role="progressbar" aria-label="Loading" className="gap-sm px-default pt-2xs pb-default">
      {range(2).map((index) => (
        <View key={index} className="h-14 justify-between py-3xs">
          <View className="flex-row justify-between">
            <QelSkeleton className="h-4 w-20 rounded-sm" />
            <QelSkeleton className="h-4 w-24 rounded-sm" />
          </View>
          <QelSkeleton className="h-2 rounded-full" />
          <View className="flex-row justify-between">
            <QelSkeleton className="h-4 w-24 rounded-sm" />
            <QelSkeleton className="h-4 w-28 rounded-sm" />
          </View>
        </View>
      ))}
    </View>
  );
}
