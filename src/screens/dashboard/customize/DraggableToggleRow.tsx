/*
 * Draws one checkbox row with a round tick, a one-line label and, if it can be dragged, a handle.
 * A press and a long press share the whole row: the first calls onPress, and the second calls
 * onDrag after HOLD_MS. The row keeps no state, so the parent must pass the new isChecked for a
 * press to show.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { HOLD_MS } from '@/components/kit/lists/DraggableList';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

interface Props {
  children: string;
  isChecked: boolean;
  /**
   * A row normally has only a bottom border; while it is dragged it gains a top border and a
   * shadow.
   */
  isDragging?: boolean;
  /** Gives the row a handle. */
  onDrag?: () => void;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

export function DraggableToggleRow({ children, isChecked, isDragging, onDrag, onPress, style }: Props) {
  // Without onDrag there is neither a long-press action nor a handle, which leaves a plain
  // checkbox.
  return (
    <QelPressable
      role="checkbox"
      aria-checked={isChecked}
      onPress={onPress}
      delayLongPress={HOLD_MS}
      onLongPress={onDrag}
      style={style}
      className={cn(
        'h-14 flex-row items-center gap-default border-b border-divider-primary bg-background-primary px-lg active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        isDragging && 'border-t shadow-md',
      )}
    >
      <View
        className={cn(
          'size-6 items-center justify-center rounded-full',
          isChecked ? 'bg-background-brand' : 'bg-background-tertiary',
        )}
      >
        {isChecked && <Icon name="check" size={14} color="content.white" />}
      </View>
      <QelText numberOfLines={1} className="flex-1">
        {children}
      </QelText>
      {onDrag && <Icon name="menu" size={24} color="content.secondary" />}
    </QelPressable>
  );
}
