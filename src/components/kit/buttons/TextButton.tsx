import { cn } from '@/theme/classNames';
import { Text, type TextProps } from '../text/Text';
import { Pressable } from './Pressable';

export type TextButtonProps = Omit<TextProps, 'onPress' | 'onLongPress'> & {
  onPress?: () => void;
  onLongPress?: () => void;
};

/** A button that looks like a link and hugs its text. */
export function TextButton({ onPress, onLongPress, disabled, ...textProps }: TextButtonProps) {
  return (
    <Pressable
      role="button"
      disabled={disabled}
      hitSlop={12}
      onPress={onPress}
      onLongPress={onLongPress}
      className={cn('focus-ring-outside self-start rounded-xs', disabled && 'opacity-50')}
    >
      {({ pressed }) => (
        <Text size="small" fontStyle="medium" color={pressed ? 'content.linkPress' : 'content.link'} {...textProps} />
      )}
    </Pressable>
  );
}
