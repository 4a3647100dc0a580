/*
 * Shows the current sort order as a row and opens a sheet to change it. One table supplies both
 * the sheet's options and the row's title. A choice updates the row's own copy and is handed to
 * the parent in the same press.
 */
import { useRef, useState } from 'react';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { ActionSheet, type ActionSheetHandle } from '@/components/kit/overlays/ActionSheet';
import { TransactionOrdering } from '@common/generated/graphql';

/**
 * The sheet lists these in this order. An ordering that is not in here can neither be chosen nor
 * shown by name.
 */
const ORDERINGS = [
  { ordering: TransactionOrdering.DATE, title: 'Date (new to old)' },
  { ordering: TransactionOrdering.INVERSE_DATE, title: 'Date (old to new)' },
  { ordering: TransactionOrdering.AMOUNT, title: 'Amount (high to low)' },
  { ordering: TransactionOrdering.INVERSE_AMOUNT, title: 'Amount (low to high)' },
];

/**
 * Gives undefined for a missing value or one that the table lacks.
 */
const getDisplayForOrdering = (value: TransactionOrdering | undefined) =>
  ORDERINGS.find(({ ordering }) => ordering === value)?.title;

type Props = { value?: TransactionOrdering; onChange: (ordering: TransactionOrdering) => void };

/** It remembers the choice itself, because a screen's props stay as they were when it was opened. */
export function SortByRow({ value, onChange }: Props) {
  const sheet = useRef<ActionSheetHandle>(null);
  // The prop is the starting value alone; a later change of it does not show in the row.
  const [shown, setShown] = useState(value);

  const options = ORDERINGS.map(({ ordering, title }) => ({
    title,
    onPress() {
      setShown(ordering);
      onChange(ordering);
    },
  }));

  return (
    <ActionSheet ref={sheet} options={options}>
      <SegwayLink
        local
        title={getDisplayForOrdering(shown)}
        arrowColor="content.secondary"
        onPress={() => sheet.current?.show()}
      />
    </ActionSheet>
  );
}
