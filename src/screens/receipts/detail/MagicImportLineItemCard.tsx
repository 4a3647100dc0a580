/*
 * Draws one line item as two separate press areas: the title with the total opens the editor, and
 * the category below opens a picker. That way a category can be changed without going through the
 * form. The card keeps no state of its own; a picked id goes up through `onSelectCategory`, and
 * the parent reports progress back through `isCategorySaving`.
 */
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import type { ReceiptItem } from '../receiptStatus';
import type { Maybe } from '@common/lib/guards';
import { MagicImportSelectCategoryScreenRoute } from '../routes';

type Props = {
  item: ReceiptItem;
  /** Absent for dollars. */
  currency?: Maybe<string>;
  /** Opens the editor of the item. */
  onPress: () => void;
  onSelectCategory: (categoryId: string) => Promise<unknown>;
  /**
   * While true, the category button is disabled and shows a spinner, so a second choice cannot be
   * started from this card. The item above it can still be pressed.
   */
  isCategorySaving?: boolean;
};

/** One thing that was bought. */
export function MagicImportLineItemCard({
  item,
  currency,
  onPress,
  onSelectCategory,
  isCategorySaving = false,
}: Props) {
  const { showModal } = useNavigation();
  const { title, total, quantity, price, category } = item;

  const chooseCategory = () =>
    showModal(MagicImportSelectCategoryScreenRoute, {
      currentCategoryId: category?.id,
      subtitle: title || 'Line item',
      // The picker's callback does not wait for the save, so the promise is dropped here on
      // purpose.
      onSelect: ({ id }) => void onSelectCategory(id),
    });

  // The total is shown as stored, not multiplied out from quantity and price. Missing figures fall
  // back to a quantity of 1 and amounts of 0.
  return (
    <QelView className="bg-background-primary px-default pb-sm">
      <QelPressable onPress={onPress} className="-mx-default px-default pt-sm pb-3xs active:opacity-60">
        <QelView className="flex-row items-baseline justify-between gap-sm">
          <QelText numberOfLines={1} className="shrink">
            {title || 'Unknown'}
          </QelText>
          <QelText weight="medium" className="tabular-nums">
            {formatCurrencyWithCode(total ?? 0, currency)}
          </QelText>
        </QelView>
      </QelPressable>
      <QelView className="flex-row items-center justify-between gap-sm">
        <QelPressable
          useMinimumArea
          // The item itself lies right above.
          hitSlop={{ left: 12, right: 12, top: 4, bottom: 12 }}
          aria-busy={isCategorySaving}
          disabled={isCategorySaving}
          onPress={chooseCategory}
          className="shrink flex-row items-center gap-2xs rounded-xs active:opacity-60"
        >
          <QelText size="sm" color={category ? 'secondary' : 'link'} numberOfLines={1} className="shrink">
            {category ? `${category.icon} ${category.name}` : '+ Add category'}
          </QelText>
          {isCategorySaving && <QelSpinner size="2xs" />}
        </QelPressable>
        <QelText size="sm" color="secondary" className="tabular-nums">
          {`${quantity ?? 1} × ${formatCurrencyWithCode(price ?? 0, currency)}`}
        </QelText>
      </QelView>
    </QelView>
  );
}
