import { useEffect, useEffectEvent, useRef } from 'react';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { pluralize } from '@common/lib/pluralize';

type DeleteTagConfirmationModalProps = {
  transactionCount: number;
  onConfirm: () => void;
  /** Also called when the sheet is closed by a swipe, the back button or Escape. */
  onCancel: () => void;
};

export function DeleteTagConfirmationModal({ transactionCount, onConfirm, onCancel }: DeleteTagConfirmationModalProps) {
  const { dismissModal } = useNavigation();
  const isAnswered = useRef(false);

  function answer(tell: () => void) {
    if (isAnswered.current) return;
    isAnswered.current = true;
    tell();
    dismissModal();
  }

  const onClosed = useEffectEvent(() => isAnswered.current || onCancel());
  useEffect(() => () => void onClosed(), []);

  const transactions = pluralize('transaction', transactionCount, { inclusive: true, modifier: 'historical' });
  return (
    <SlideOverModal
      title="Delete tag"
      headerLeft={<NavButton small title="Cancel" color="content.secondary" onPress={() => answer(onCancel)} />}
      headerRight={<NavButton small title="Delete" color="content.danger" onPress={() => answer(onConfirm)} />}
    >
      <QelText className="p-xl">
        {`Deleting a tag will remove it from ${transactionCount > 1 ? 'all ' : ''}${transactions}.`}
      </QelText>
    </SlideOverModal>
  );
}
