/*
 * Tells the member that forecasting is to be used on the desktop site. The sheet is presented
 * through a ref by a hook, and the same ref serves to dismiss it. The header's button and "Got it"
 * do the same thing.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { QelBottomSheet, type QelBottomSheetHandle } from '@/components/qel/QelBottomSheet';
import { QelText } from '@/components/qel/QelText';
import { useAutoPresentSheet } from '@/lib/hooks/useAutoPresentSheet';
import { settings } from '@/lib/settings';
import { DesktopPicture } from './pictures';

const TITLE = 'Try forecasting on desktop';

/** Rises as soon as it is mounted. */
export function ForecastingBridgeSheet({ onDismiss }: { onDismiss: () => void }) {
  const sheet = useRef<QelBottomSheetHandle>(null);
  useAutoPresentSheet(sheet);
  // Asks the sheet to go and does not call `onDismiss`, which is handed to the sheet itself.
  // Before the ref is filled, a press does nothing.
  const dismiss = () => void sheet.current?.dismiss();

  return (
    <QelBottomSheet
      ref={sheet}
      accessibilityLabel={TITLE}
      onDismiss={onDismiss}
      headerRight={<QelBottomSheet.HeaderButton icon="x" accessibilityLabel="Close" onPress={dismiss} />}
      actions={
        <QelBottomSheet.ActionButton variant="primary" onPress={dismiss}>
          Got it
        </QelBottomSheet.ActionButton>
      }
    >
      <View className="w-full max-w-prompt gap-xs self-center">
        <QelText role="heading" size="lg" weight="medium" className="text-center">
          {TITLE}
        </QelText>
        <QelText color="secondary" className="mb-sm text-center">
          {`With Forecasting, Quorvan helps you plan for the future, using the accounts you've already connected. Visit ${settings.siteDomain} on desktop to get started.`}
        </QelText>
        <DesktopPicture isForecast />
      </View>
    </QelBottomSheet>
  );
}
