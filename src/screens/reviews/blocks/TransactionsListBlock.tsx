/*
 * Lists the transactions that match the block's categories and dates, in a container whose height
 * follows the fetched rows. It opens at a fixed height; once sections arrive, their height is
 * reckoned from counts and stored, and the container takes it up to the room in the overlay.
 */
import { sumBy } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ListBand } from '@/components/kit/lists/ListBand';
import { gql } from '@/lib/graphQl/gql';
import { useOverlayModalMaxHeight } from '@/lib/hooks/useOverlayModalMaxHeight';
import { Transaction } from '@/screens/transactions/components/Transaction';
import { TransactionsListContainerConnected } from '@/screens/transactions/components/TransactionsListContainer';
import { spacePx } from '@/theme/tokens';
import type { TransactionsListBlockFieldsFragment } from '@common/generated/graphql';
import { OVERLAY_MODAL_HEADER_HEIGHT_PT } from './constants';
import type { BlockProps } from './types';

const FIRST_HEIGHT = 140;
/** The line with the total and the margins around it, and the room under the last row. */
const HEIGHT_BESIDE_ROWS = 56 + spacePx.sm + spacePx['2xs'] + spacePx.xl;

/** The transactions behind a figure, in a list that scrolls by itself and is no taller than it needs to be. */
export function TransactionsListBlock({ data }: BlockProps<TransactionsListBlockFieldsFragment>) {
  const { categories, startDate, endDate } = data;
  const { bottom } = useSafeAreaInsets();
  const maxHeight = useOverlayModalMaxHeight() - OVERLAY_MODAL_HEADER_HEIGHT_PT;
  const [rowsHeight, setRowsHeight] = useState<number>();
  // Storing the height renders the block again, and the memo keeps that from handing the list a
  // new filters object.
  const filters = useMemo(() => ({ categories, startDate, endDate }), [categories, startDate, endDate]);
  const height =
    rowsHeight === undefined ? FIRST_HEIGHT : Math.min(HEIGHT_BESIDE_ROWS + rowsHeight + bottom, maxHeight);

  return (
    <View style={{ height, marginHorizontal: -spacePx.xl }}>
      <TransactionsListContainerConnected
        filters={filters}
        onDidFetchSections={(sections) => {
          // An empty result leaves the height as it was, which is `FIRST_HEIGHT` if no rows came
          // before.
          if (sections.length === 0) return;
          // One band for each section and one height for each row: sections of 3 and 1
          // transactions make two bands and four rows. This holds only while both components
          // really draw at their `heightPx`.
          setRowsHeight(sumBy(sections, (section) => ListBand.heightPx + section.data.length * Transaction.heightPx));
        }}
      />
    </View>
  );
}
TransactionsListBlock.DISABLE_PARENT_SCROLLING = true;
TransactionsListBlock.fragments = {
  TransactionsListBlockFields: gql(`
    fragment TransactionsListBlockFields on TransactionsListBlock {
      categories
      startDate
      endDate
    }
  `),
};
