import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';

interface Props {
  onConfirm: () => void;
  onCancel?: () => void;
}

export function UndeleteAccountConfirmationModal({ onConfirm, onCancel }: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const [isConfirmed, setIsConfirmed] = useState(false);

  const cancel = () => {
    onCancel?.();
    dismissModal();
  };
  const confirm = () => {
    setIsConfirmed(true);
    onConfirm();
    dismissModal();
  };

  return (
    <SlideOverModal
      title="Undelete account"
      headerLeft={<NavButton small title="Cancel" color="textLight" onPress={cancel} />}
      headerRight={<NavButton small title="Undelete" color="blue" disabled={isConfirmed} onPress={confirm} />}
    >
      <View style={{ marginBottom: bottom }}>
        <QelText className="p-xl">
          Restoring an account will cause it to re-appear in the list and resume syncing.
        </QelText>
      </View>
    </SlideOverModal>
  );
}
