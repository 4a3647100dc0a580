import { useMemo, type PropsWithChildren } from 'react';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';

import { QelView } from '@/components/qel/QelView';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';

import { DemoBanner } from './DemoBanner';

/** Puts the banner above the whole app while a temporary demo household is signed in. */
export function DemoBannerFrame({ children }: PropsWithChildren) {
  const { shouldShowBanner } = useDemoHousehold();
  const insets = useSafeAreaInsets();
  // The banner has made room for the status bar already.
  const innerInsets = useMemo(() => (shouldShowBanner ? { ...insets, top: 0 } : insets), [insets, shouldShowBanner]);

  return (
    <QelView className="flex-1">
      {shouldShowBanner && <DemoBanner />}
      <SafeAreaInsetsContext value={innerInsets}>{children}</SafeAreaInsetsContext>
    </QelView>
  );
}
