import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useEndInset } from '@/navigation/useBottomInset';
import { isWeb } from '@/platform/device';
import { spacePx } from '@/theme/tokens';
import { FormHold, useIsHeld } from '../forms/FormHold';
import { ScreenFooter } from '../kit/layout/ScreenFooter';
import { ScrollView } from '../kit/layout/ScrollView';

type Props = PropsWithChildren<{
  /** For fields without a `Form`, while they are saved: they take nothing then. */
  isHeld?: boolean;
}>;

/** The scrolling column of cards of an editor or a detail. */
export function PageBody({ isHeld = false, children }: Props) {
  const isFormHeld = useIsHeld();
  // Android's three buttons are higher than the room that a page ends with.
  const paddingBottom = Math.max(spacePx['3xl'], useEndInset() + spacePx.default);
  return (
    <ScrollView
      className="flex-1"
      // In a browser this would blur a field that has just been scrolled into view.
      keyboardDismissMode={isWeb ? 'none' : 'on-drag'}
      keyboardShouldPersistTaps="handled"
    >
      <View className="w-full max-w-form gap-default self-center p-gutter" style={{ paddingBottom }}>
        <FormHold value={isHeld || isFormHeld}>{children}</FormHold>
      </View>
    </ScrollView>
  );
}

/** Pinned under a `PageBody`, and as wide as its cards. */
export function PageFooter({ children }: PropsWithChildren) {
  return <ScreenFooter innerClassName="w-full max-w-form gap-sm self-center p-gutter">{children}</ScreenFooter>;
}
