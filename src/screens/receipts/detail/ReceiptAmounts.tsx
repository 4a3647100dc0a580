/*
 * Lists a receipt's amounts, some of them editable in place, and warns when the total is in doubt.
 * `AMOUNTS` drives the rows: each entry names a field of the order, which is both the value to
 * show and the key to save under. An edit goes to `saveField`, and `savingKey` comes back with the
 * same field name to mark the row that is being saved.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import { findSumInDoubt, isTotalInDoubt, type ReceiptOrder } from '../receiptStatus';
import { MagicImportEditableCurrencyField } from './MagicImportEditableCurrencyField';
import type { useReceiptEdits } from './useReceiptEdits';

/**
 * The code tests whether `isReadOnly` and `isTakenOff` are present, not what they hold, so an
 * entry with `isReadOnly: false` would still be read-only. Labels serve as React keys and must
 * differ. `as const` keeps the field names literal, which `saveField` needs for its type.
 */
const AMOUNTS = [
  { field: 'totalBeforeTax', label: 'Subtotal' },
  { field: 'adjustmentsAmount', label: 'Discounts', isReadOnly: true },
  { field: 'additionalCharges', label: 'Fees', isReadOnly: true },
  { field: 'tax', label: 'Tax' },
  { field: 'tip', label: 'Tip' },
  { field: 'giftCardAmount', label: 'Paid otherwise', isReadOnly: true, isTakenOff: true },
  { field: 'grandTotal', label: 'Total' },
] as const;

type Props = { order: ReceiptOrder; edits: ReturnType<typeof useReceiptEdits> };

export function ReceiptAmounts({ order, edits: { savingKey, saveField, saveCurrency } }: Props) {
  // Read-only rows disappear when their amount is 0 or missing, while editable ones stay so that a
  // value can be filled in.
  const amounts = AMOUNTS.filter((amount) => !('isReadOnly' in amount) || order[amount.field]);
  // Undefined means there is no sum to set against the total, which selects the first of the two
  // warnings below.
  const sum = findSumInDoubt(order);
  const format = (amount: number) => formatCurrencyWithCode(amount, order.currency);
  const total = format(order.grandTotal ?? 0);
  // A gift card amount of 20 is shown as -20, because `isTakenOff` flips its sign. For an editable
  // row, `onSave` gives false just when the outcome of the write is unknown; a refused or failed
  // value gives true, like a saved one.
  return (
    <QelView className="gap-xs">
      <RowGroup isList title="Amounts">
        {amounts.map(({ label, ...amount }) => (
          <QelView
            key={label}
            className="min-h-14 flex-row items-center justify-between gap-default border-b border-divider-primary px-default"
          >
            <QelText weight={label === 'Total' ? 'medium' : 'book'}>{label}</QelText>
            {'isReadOnly' in amount ? (
              <QelText size="lg" weight="medium" className="tabular-nums">
                {format((order[amount.field] ?? 0) * ('isTakenOff' in amount ? -1 : 1))}
              </QelText>
            ) : (
              <MagicImportEditableCurrencyField
                label={label}
                value={order[amount.field]}
                currency={order.currency}
                isSaving={savingKey === amount.field}
                onSave={async (value) => (await saveField(amount.field, value)) !== undefined}
              />
            )}
          </QelView>
        ))}
      </RowGroup>
      {!order.currency && (
        <QelButton
          size="sm"
          variant="text"
          className="self-end"
          isLoading={savingKey === 'currency'}
          disabled={savingKey === 'currency'}
          onPress={() => void saveCurrency(false)}
        >
          These aren’t US dollars
        </QelButton>
      )}
      {isTotalInDoubt(order) && (
        <QelView className="flex-row gap-2xs px-default">
          <QelView className="h-5 justify-center">
            <Icon name="alert-triangle" size={14} color="content.warning" />
          </QelView>
          <QelText size="sm" color="secondary" className="flex-1 tabular-nums">
            {sum === undefined
              ? `No total could be read: ${total} is what the other amounts add up to.`
              : `These amounts add up to ${format(sum)}, not to the total of ${total}.`}
          </QelText>
        </QelView>
      )}
    </QelView>
  );
}
