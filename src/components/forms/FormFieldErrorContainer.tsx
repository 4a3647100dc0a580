/*
 * Wraps a control so that one string decides both the frame and the message: with a non-empty
 * `errorText` the border and the alert line appear together, and with null, undefined or an empty
 * string neither does. The control keeps its place in the tree either way, so an error that comes
 * or goes doesn't mount it anew.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import { cn } from '@/theme/classNames';
import type { FontSize } from '@/theme/typography';

type Props = PropsWithChildren<{ errorText?: string | null; textSize?: FontSize }>;

/** Frames a control in red and explains why, while there is an error. */
export function FormFieldErrorContainer({ errorText, textSize = 'small', children }: Props) {
  return (
    <View className="gap-2xs">
      <View
        className={cn(
          'flex-row overflow-hidden rounded-lg bg-background-primary',
          errorText && 'border border-border-danger',
        )}
      >
        <View className="w-full flex-1">{children}</View>
      </View>
      {!!errorText && (
        <View role="alert" className="flex-row items-center gap-xs px-default">
          <Icon name="alert-triangle" size={12} color="content.danger" />
          <Text size={textSize} color="content.danger" style={{ flexShrink: 1 }}>
            {errorText}
          </Text>
        </View>
      )}
    </View>
  );
}
