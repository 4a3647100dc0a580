import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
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
      <View className="w-full max-w-form gap-default self-center p-gutter pb-3xl">{children}</View>
    </ScrollView>
  );
}

export function FormFooter({ children }: PropsWithChildren) {
  return <ScreenFooter innerClassName="w-full max-w-form gap-sm self-center p-gutter">{children}</ScreenFooter>;
}
