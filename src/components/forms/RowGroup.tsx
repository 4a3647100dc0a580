import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { QelText } from '../qel/QelText';

/** Rows on one card, under a small title. */
export function RowGroup({ title, children }: PropsWithChildren<{ title?: string }>) {
  return (
    <View className="gap-xs">
      {!!title && (
        <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-xl">
          {title}
        </QelText>
      )}
      <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
        {/* Pushes the last row's divider out of sight, whichever row that is. */}
        <View className="-mb-px">{children}</View>
      </View>
    </View>
  );
}
