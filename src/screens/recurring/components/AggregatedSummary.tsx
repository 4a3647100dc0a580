import { Children, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Dimmed } from '@/components/kit/layout/Dimmed';

/** The card of a month's `AggregateSummaryItem`s: one below the other on a phone, side by side in a wide window. */
export function AggregatedSummary({ disabled, children }: PropsWithChildren<{ disabled?: boolean }>) {
  return (
    <Dimmed disabled={disabled}>
      <View className="mx-gutter my-xs overflow-hidden lg:my-default rounded-lg bg-background-primary shadow-sm">
        {/* Pushes the dividers along the left and the upper edge out of sight. */}
        <View className="-mt-px -ml-px flex-row flex-wrap">
          {Children.map(children, (item) => (
            <View className="min-w-[240px] flex-1 border-t border-l border-divider-primary">{item}</View>
          ))}
        </View>
      </View>
    </Dimmed>
  );
}
