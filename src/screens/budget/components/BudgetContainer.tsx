/*
 * Lays out a budget row as a horizontal frame, and gives its right-hand column a minimum width
 * that is exported so that headings can line up with the figures below.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { cn } from '@/theme/classNames';

/** The column on the right, as wide in headers as in rows. */
export const RIGHT_AMOUNT_WIDTH_PT = 90;

type Props = PropsWithChildren<{
  showDivider?: boolean;
  isUnbudgeted?: boolean;
  isCategoryWithinGroupLevelBudgeting?: boolean;
}>;

/** The frame of one row of the budget. */
export function BudgetContainer(props: Props) {
  const { showDivider = true, isUnbudgeted, isCategoryWithinGroupLevelBudgeting, children } = props;
  // Either flag turns the row grey, but only isCategoryWithinGroupLevelBudgeting also indents it,
  // so an unbudgeted row keeps the usual left edge.
  const isGray = isUnbudgeted || isCategoryWithinGroupLevelBudgeting;
  return (
    <View
      className={cn(
        'min-h-14 flex-row items-center gap-xs pr-sm',
        isCategoryWithinGroupLevelBudgeting ? 'pl-xl' : 'pl-sm',
        isGray ? 'bg-background-secondary' : 'bg-background-primary',
        showDivider && 'border-t border-divider-primary',
      )}
    >
      {children}
    </View>
  );
}

export function RightContainer({ children }: PropsWithChildren) {
  // A minimum, not a fixed width: a long figure can widen the column instead of being cut to 90
  // points.
  return (
    <View className="items-end pl-2xs" style={{ minWidth: RIGHT_AMOUNT_WIDTH_PT }}>
      {children}
    </View>
  );
}
