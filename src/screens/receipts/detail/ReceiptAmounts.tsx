import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import type { ReceiptOrder } from '../receiptStatus';
import { MagicImportEditableCurrencyField } from './MagicImportEditableCurrencyField';
import type { useReceiptEdits } from './useReceiptEdits';

const AMOUNTS = [
  ['totalBeforeTax', 'Subtotal'],
  ['tax', 'Tax'],
  ['tip', 'Tip'],
  ['grandTotal', 'Total'],
] as const;

type Props = { order: ReceiptOrder; edits: ReturnType<typeof useReceiptEdits> };

export function ReceiptAmounts({ order, edits: { savingKey, saveField } }: Props) {
  return (
    <RowGroup title="Amounts">
      {AMOUNTS.map(([field, label]) => (
        <QelView
          key={field}
          className="min-h-14 flex-row items-center justify-between gap-default border-b border-divider-primary px-default"
        >
          <QelText weight={field === 'grandTotal' ? 'medium' : 'book'}>{label}</QelText>
          <MagicImportEditableCurrencyField
            label={label}
            value={order[field]}
            isSaving={savingKey === field}
            onSave={(amount) => saveField(field, amount)}
          />
        </QelView>
      ))}
    </RowGroup>
  );
}
