/*
 * Draws one row of a category list, for either a group or a category. The kind and state of the
 * row decide its swipe button, its background and what stands at its end. The callbacks decide
 * what it can do: without onSwipeAction there is no button, and without onLongPress there is no
 * handle. While the row is dragged, swiping and pressing are off.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { DragDots } from '@/components/kit/lists/DragDots';
import { HOLD_MS } from '@/components/kit/lists/DraggableList';
import { SwipeActionRow, type SwipeActionButton } from '@/components/kit/lists/SwipeActionRow';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { lightTheme } from '@/theme/Theme';
import type { CategoryListRow } from './categoryListRows';

// The dark theme's colours are too light to carry white.
const { red9, green9 } = lightTheme.color;

/**
 * Leaves out onPress, which differs by row and is added when the row is drawn.
 */
const toSwipeButton = (accessibilityLabel: string, icon: IconName, backgroundColor: string): SwipeActionButton => ({
  accessibilityLabel,
  width: 66,
  backgroundColor,
  component: <Icon name={icon} size={22} color="content.white" />,
});
const DELETE = toSwipeButton('Delete', 'trash-2', red9);
const DISABLE = toSwipeButton('Disable', 'eye-off', red9);
const ENABLE = toSwipeButton('Enable', 'eye', green9);

/**
 * Gives undefined for a protected category, which then can't be swiped to any action.
 */
function getSwipeButton({ category, group }: CategoryListRow) {
  if (category?.isProtected) return undefined;
  // Groups and custom categories can be deleted, while system categories can only be switched off
  // and on. A group has no category, so the first test is true for it as well.
  const button = !category?.isSystemCategory ? DELETE : category.isDisabled ? ENABLE : DISABLE;
  // Copies the shared button rather than changing it, and names the target: a disabled system
  // category called Coffee gets "Enable Coffee".
  return { ...button, accessibilityLabel: `${button.accessibilityLabel} ${(category ?? group)?.name}` };
}

interface Props {
  row: CategoryListRow;
  /** At the end of a group's row. */
  count?: number;
  isDragging?: boolean;
  /** Without it, the row has no handle. */
  onLongPress?: () => void;
  onPress?: () => void;
  /** Deletes, disables or enables, whichever the row offers. */
  onSwipeAction?: () => void;
}

export function CategoryListItem({ row, count, isDragging, onLongPress, onPress, onSwipeAction }: Props) {
  const { group, category } = row;
  const isDisabled = !!category?.isDisabled;
  const swipeButton = onSwipeAction && getSwipeButton(row);

  let end: ReactNode;
  // Only an undefined count brings the edit icon; an empty group with a count of 0 still shows its
  // number.
  if (group) {
    end =
      count === undefined ? (
        <Icon name="edit-2" color="content.secondary" />
      ) : (
        <QelText color="secondary">{count}</QelText>
      );
  } else if (isDisabled) {
    // Tested before the custom label, so a disabled category shows the eye whether it is custom or
    // not. An enabled system category matches no branch and has nothing at its end.
    end = <Icon name="eye-off" size={18} color="content.secondary" />;
  } else if (!category.isSystemCategory) {
    end = (
      <QelText size="xs" weight="medium" color="secondary" className="uppercase tracking-[0.8px]">
        Custom
      </QelText>
    );
  }

  // The darker "secondary" background marks disabled categories and groups without a count. A
  // group with a count, as in the reordering list, looks like an ordinary row.
  return (
    <SwipeActionRow
      enabled={!isDragging}
      rightButtons={swipeButton ? [{ ...swipeButton, onPress: onSwipeAction }] : []}
    >
      <QelPressable
        android_disableSound
        disabled={isDragging}
        delayLongPress={HOLD_MS}
        onPress={onPress}
        onLongPress={onLongPress}
        className={cn(
          'min-h-14 flex-row items-center border-b border-divider-primary px-default active:bg-background-primary-hover web:hover:bg-background-primary-hover',
          isDisabled || (group && count === undefined) ? 'bg-background-secondary' : 'bg-background-primary',
          isDragging && 'border-t',
        )}
      >
        {onLongPress && <DragDots />}
        <View className={cn('mr-sm flex-1 flex-row items-center gap-sm', isDisabled && 'opacity-50')}>
          {category && <QelText>{category.icon}</QelText>}
          <QelText numberOfLines={1} weight={group ? 'medium' : 'book'} className="shrink">
            {(group ?? category).name}
          </QelText>
        </View>
        {end}
      </QelPressable>
    </SwipeActionRow>
  );
}
