/*
 * Turns the active chart selection into a row of removable chips. A hook derives the display items
 * from the filters, and each item carries the part of the filters that it stands for. A press
 * hands that part to `onRemove`; the chip goes once the parent passes filters without it, as
 * nothing is stored here.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { useQuickViewFilterDisplayItems, type QuickViewFilterDisplayItem } from './useQuickViewFilterDisplayItems';
import type { QuickViewFilters as Filters } from './useReportsQuickFilter';

const LOGO_SIZE = 16;

/**
 * The first mark available wins: a logo before an icon, an icon before a coloured dot. An item
 * with none of them shows its name alone.
 */
function LeadingMark({ item: { logoUrl, icon, color } }: { item: QuickViewFilterDisplayItem }) {
  if (logoUrl) return <MerchantLogo url={logoUrl} size={LOGO_SIZE} />;
  if (icon) return <QelText size="sm">{icon}</QelText>;
  return color ? <Dot size={8} color={color} /> : null;
}

type Props = {
  quickViewFilters: Filters;
  /**
   * Should keep its identity between renders, or `memo` can't skip any.
   */
  onRemove: (filtersToRemove: Filters) => void;
};

/** What the selection in a chart narrows the report to, one chip each. A press takes it away. */
export const QuickViewFilters = memo(function QuickViewFilters({ quickViewFilters, onRemove }: Props) {
  const items = useQuickViewFilterDisplayItems(quickViewFilters);
  // Comes after the hook, so that the order of hooks stays the same whether or not there are
  // filters.
  if (items.length === 0) return null;

  return (
    <View className="flex-row flex-wrap gap-2xs">
      {items.map((item) => (
        <QelPressable
          key={item.key}
          role="button"
          aria-label={`Clear filter ${item.name}`}
          hitSlop={8}
          onPress={() => onRemove(item.filtersToRemove)}
          className="max-w-full flex-row items-center gap-2xs rounded-sm bg-background-tertiary px-xs py-3xs active:opacity-70 web:hover:opacity-80"
        >
          <LeadingMark item={item} />
          <QelText size="sm" numberOfLines={1} className="shrink">
            {item.name}
          </QelText>
          <Icon name="x" size={14} color="content.secondary" />
        </QelPressable>
      ))}
    </View>
  );
});
