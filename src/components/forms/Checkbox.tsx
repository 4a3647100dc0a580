/*
 * Draws a small square from three flags: empty, filled with a tick, or filled with a minus.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';

type Props = { checked?: boolean; indeterminate?: boolean; disabled?: boolean; style?: StyleProp<ViewStyle> };

/** The mark alone: the row around it takes the press and carries the checkbox role. */
export function Checkbox({ checked, indeterminate, disabled, style }: Props) {
  const { color } = useTheme();
  // Checked and indeterminate share the filled look, and with both set the minus wins. The grey
  // border is set only on an empty box, since an inline colour would override the transparent
  // border of a marked one.
  const isMarked = checked || indeterminate;
  return (
    <View
      aria-hidden
      style={[!isMarked && { borderColor: color.gray9 }, style]}
      className={cn(
        'size-5 items-center justify-center rounded-xs border',
        isMarked ? 'border-transparent bg-background-brand' : 'bg-background-primary',
        disabled && (isMarked ? 'opacity-50' : 'bg-background-secondary'),
      )}
    >
      {isMarked && <Icon name={indeterminate ? 'minus' : 'check'} size={16} color="content.white" />}
    </View>
  );
}
