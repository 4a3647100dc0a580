/*
 * Asks for confirmation before an account is restored and says what restoring does. It only passes
 * `onConfirm` on to the sheet; the write belongs to whoever opened it.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ConfirmSheet } from '@/components/kit/overlays/ConfirmSheet';
import { QelText } from '@/components/qel/QelText';

export function UndeleteAccountConfirmationModal({ onConfirm }: { onConfirm: () => void }) {
  // Space below the text for the device's bottom inset, which is 0 on screens without one.
  const { bottom } = useSafeAreaInsets();
  return (
    <ConfirmSheet title="Undelete account" action="Undelete" onConfirm={onConfirm}>
      <View style={{ marginBottom: bottom }}>
        <QelText className="p-xl">
          Restoring an account will cause it to re-appear in the list and resume syncing.
        </QelText>
      </View>
    </ConfirmSheet>
  );
}
