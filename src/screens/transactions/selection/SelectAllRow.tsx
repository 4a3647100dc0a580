/*
 * Shows a bulk selection as one checkbox with three states and lets a press fill or empty it. The
 * row is the pressable checkbox, and the box inside draws the same state.
 */
import { Checkbox } from '@/components/forms/Checkbox';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { LIST_COLUMN } from '@/theme/pageColumn';
import type { BulkSelectionState } from './useBulkUpdateTransactionState';

type Props = { selection: BulkSelectionState; totalCount: number };

export function SelectAllRow({ selection: { totalSelected, selectAll, deselectAll }, totalCount }: Props) {
  // The first condition keeps an empty list unchecked, where 0 >= 0 would hold. Rows chosen one by
  // one count as all too, once their number reaches the total.
  const isAll = totalSelected > 0 && totalSelected >= totalCount;
  // With 3 of 10 chosen the row is mixed and a press selects all; at 10 of 10 a press clears.
  const isSome = totalSelected > 0 && !isAll;
  return (
    <QelPressable
      role="checkbox"
      aria-checked={isSome ? 'mixed' : isAll}
      disabled={totalCount === 0}
      onPress={isAll ? deselectAll : selectAll}
      style={LIST_COLUMN}
      className="h-12 flex-row items-center gap-lg border-b border-divider-primary bg-background-primary px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <Checkbox checked={isAll} indeterminate={isSome} disabled={totalCount === 0} />
      <QelText weight="medium">Select all</QelText>
    </QelPressable>
  );
}
