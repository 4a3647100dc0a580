/*
 * Asks for a yes before a tag is deleted and says how many transactions will lose it; the caller
 * does the deleting in `onConfirm`.
 */
import { ConfirmSheet } from '@/components/kit/overlays/ConfirmSheet';
import { QelText } from '@/components/qel/QelText';
import { pluralize } from '@common/lib/pluralize';

type DeleteTagConfirmationModalProps = {
  transactionCount: number;
  onConfirm: () => void;
  /** Also called when the sheet is closed by a swipe, the back button or Escape. */
  onCancel: () => void;
};

export function DeleteTagConfirmationModal({ transactionCount, onConfirm, onCancel }: DeleteTagConfirmationModalProps) {
  // A count of 1 reads "from 1 historical transaction."; from 2 on, "all " is put before the
  // number.
  const transactions = pluralize('transaction', transactionCount, { inclusive: true, modifier: 'historical' });
  return (
    <ConfirmSheet isDangerous title="Delete tag" action="Delete" onConfirm={onConfirm} onCancel={onCancel}>
      <QelText className="p-xl">
        {`Deleting a tag will remove it from ${transactionCount > 1 ? 'all ' : ''}${transactions}.`}
      </QelText>
    </ConfirmSheet>
  );
}
