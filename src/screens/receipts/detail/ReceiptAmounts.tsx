import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { ReceiptOrder } from '../receiptStatus';
import { MagicImportEditableCurrencyField } from './MagicImportEditableCurrencyField';
import type { useReceiptEdits } from './useReceiptEdits';

const AMOUNTS = [
  { field: 'totalBeforeTax', label: 'Subtotal' },
  { field: 'adjustmentsAmount', label: 'Discounts', isReadOnly: true },
  { field: 'additionalCharges', label: 'Fees', isReadOnly: true },
  { field: 'tax', label: 'Tax' },
  { field: 'tip', label: 'Tip' },
  { field: 'grandTotal', label: 'Total' },
] as const;

type Props = { order: ReceiptOrder; edits: ReturnType<typeof useReceiptEdits> };

export function ReceiptAmounts({ order, edits: { savingKey, saveField } }: Props) {
  const amounts = AMOUNTS.filter((amount) => !('isReadOnly' in amount) || order[amount.field]);
  return (
    <RowGroup isList title="Amounts">
      {amounts.map(({ label, ...amount }) => (
        <QelView
          key={label}
          className="min-h-14 flex-row items-center justify-between gap-default border-b border-divider-primary px-default"
        >
          <QelText weight={label === 'Total' ? 'medium' : 'book'}>{label}</QelText>
          {'isReadOnly' in amount ? (
            <QelText size="lg" weight="medium" className="tabular-nums">
              {formatCurrency(order[amount.field] ?? 0)}
            </QelText>
          ) : (
            <MagicImportEditableCurrencyField
              label={label}
              value={order[amount.field]}
              isSaving={savingKey === amount.field}
              onSave={(value) => saveField(amount.field, value)}
            />
          )}
        </QelView>
      ))}
    </RowGroup>
  );
}
