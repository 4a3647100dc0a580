/*
 * Lists the line items of a receipt and compares their sum with the printed subtotal. Each row can
 * be pressed to edit, swiped to delete, or given another category, and the last row adds an item.
 * All writes go through the `edits` passed in, except those of the editor screen, which gets the
 * order's id and calls the hook for itself.
 */
import { sumBy } from 'es-toolkit';
import { RowGroup } from '@/components/forms/RowGroup';
import { SwipeToDeleteRow } from '@/components/kit/lists/SwipeToDeleteRow';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { isNotNil } from '@common/lib/guards';
import { roundToNearestCent } from '@common/lib/money';
import type { ReceiptItem, ReceiptOrder } from '../receiptStatus';
import { MagicImportEditLineItemScreenRoute } from '../routes';
import { MagicImportLineItemCard } from './MagicImportLineItemCard';
import { getCategoryKey, type useReceiptEdits } from './useReceiptEdits';

type Props = { order: ReceiptOrder; edits: ReturnType<typeof useReceiptEdits> };

/** The lines of a receipt. */
export function ReceiptItems({ order, edits }: Props) {
  const { showModal } = useNavigation();
  const { savingKey, saveItem, confirmItemDeletion } = edits;
  const { currency } = order;
  const items = order.retailLineItems ?? [];
  // Adding decimals leaves residues, such as 0.1 + 0.2 giving 0.30000000000000004. The sums are
  // rounded because `includes` below compares exactly.
  const sum = roundToNearestCent(sumBy(items, ({ total }) => total ?? 0));
  const subtotal = order.totalBeforeTax;
  // Some receipts print the subtotal after their discounts.
  const sums = [sum, roundToNearestCent(sum - Math.abs(order.adjustmentsAmount ?? 0))];
  // Either sum will do. Items of 10 and 5.5 with a discount of 2 give 15.5 and 13.5, so a subtotal
  // of 13.5 raises no note but 14 does. With no items or no subtotal there is nothing to compare.
  const isOff = items.length > 0 && isNotNil(subtotal) && !sums.includes(subtotal);

  function renderItem(item: ReceiptItem) {
    // The same key is used to save and to recognise the save, so the spinner appears on this
    // item's card alone.
    const key = getCategoryKey(item.id);
    return (
      <SwipeToDeleteRow name={item.title ?? 'item'} icon="trash" onDelete={() => confirmItemDeletion(item)}>
        <MagicImportLineItemCard
          item={item}
          currency={currency}
          isCategorySaving={savingKey === key}
          onSelectCategory={(categoryId) => saveItem(key, { retailLineItemId: item.id, categoryId })}
          onPress={() => showModal(MagicImportEditLineItemScreenRoute, { orderId: order.id, currency, item })}
        />
      </SwipeToDeleteRow>
    );
  }

  // Opening the editor without an `item` is what makes it add one.
  return (
    <QelView className="gap-xs">
      <RowGroup isList title="Items">
        {items.map((item) => (
          <QelView key={item.id} className="border-b border-divider-primary">
            {renderItem(item)}
          </QelView>
        ))}
        <QelPressable
          onPress={() => showModal(MagicImportEditLineItemScreenRoute, { orderId: order.id, currency })}
          className="min-h-12 justify-center px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        >
          <QelText color="link">+ Add item</QelText>
        </QelPressable>
      </RowGroup>
      {isOff && (
        <QelText size="sm" color="secondary" className="px-default tabular-nums">
          The items add up to {formatCurrencyWithCode(sum, currency)}, not to the subtotal of{' '}
          {formatCurrencyWithCode(subtotal, currency)}.
        </QelText>
      )}
    </QelView>
  );
}
