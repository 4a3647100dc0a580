import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { ScreenFooter } from '@/components/kit/ScreenFooter';
import { ScrollView } from '@/components/kit/ScrollView';
import { QelText } from '@/components/qel/QelText';
import { isWeb } from '@/platform/device';

/** The scrolling column of a screen that edits a transaction. */
export function FormBody({ children }: PropsWithChildren) {
  return (
    <ScrollView
      className="flex-1"
      // In a browser this would blur a field that has just been scrolled into view.
      keyboardDismissMode={isWeb ? 'none' : 'on-drag'}
      keyboardShouldPersistTaps="handled"
    >
      <View className="w-full max-w-[592px] gap-default self-center p-gutter pb-3xl">{children}</View>
    </ScrollView>
  );
}

/** A card of rows. Every row may draw a divider: the last one's is clipped. */
export function RowGroup({ title, children }: PropsWithChildren<{ title?: string }>) {
  return (
    <View className="gap-xs">
      {!!title && (
        <QelText role="heading" size="sm" weight="medium" color="secondary" className="px-default">
          {title}
        </QelText>
      )}
      <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
        <View className="-mb-px">{children}</View>
      </View>
    </View>
  );
}

export function FormFooter({ children }: PropsWithChildren) {
  return <ScreenFooter innerClassName="w-full max-w-[592px] gap-sm self-center p-gutter">{children}</ScreenFooter>;
}
