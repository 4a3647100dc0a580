/*
 * An empty state for a transaction that can't be found, whose one button hands control back to the
 * caller through `onPressOkay`.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { TRANSACTIONS } from '@common/copy/transactions';

export function TransactionDetailNotFoundMessage({ onPressOkay }: { onPressOkay: () => void }) {
  return (
    <Empty
      icon="credit-card"
      title={TRANSACTIONS.NOT_FOUND.TITLE}
      subtitle={TRANSACTIONS.NOT_FOUND.SUBTITLE}
      buttonTitle="Okay"
      onPressButton={onPressOkay}
      style={{ flexGrow: 0, marginTop: 120 }}
    />
  );
}
