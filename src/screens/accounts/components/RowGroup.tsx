import type { ReactNode } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';

/** Rows on one card, under a small title. */
export function RowGroup({ title, children }: { title?: string; children: ReactNode }) {
  return (
    <View className="gap-xs">
      {!!title && (
        <QelText role="heading" size="xs" weight="medium" color="secondary" className="pl-xs tracking-wide">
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
