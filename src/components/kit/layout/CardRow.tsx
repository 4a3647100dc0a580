/*
 * Sets a label with an optional icon on the left and its value on the right, in a normal or a
 * compact size. The row draws its own divider, so the last one in a card must be given `isLast`.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { Icon, type IconName } from '../media/Icon';
import { Text } from '../text/Text';

type Props = { title: string; icon?: IconName; isLast?: boolean; compact?: boolean; children?: ReactNode };

/** A label and its value, as a row of a detail card. */
export function CardRow({ title, icon, isLast, compact, children }: Props) {
  const size = compact ? 'small' : undefined;
  // React Native needs a bare string or number to stand in a text element, so it is wrapped, 0
  // included; other children are drawn as given and bring their own style.
  return (
    <View
      className={cn(
        'flex-row items-center justify-between gap-default',
        compact ? 'min-h-12 px-default py-xs' : 'px-xl py-lg',
        !isLast && 'border-b border-divider-primary',
      )}
    >
      <View className={cn('flex-row items-center gap-default', !compact && 'ml-1.25')}>
        {icon && <Icon name={icon} size={16} color="content.primary" />}
        <Text size={size} color={compact ? 'content.secondary' : undefined}>
          {title}
        </Text>
      </View>
      {typeof children === 'string' || typeof children === 'number' ? (
        <Text size={size} className="shrink text-right">
          {children}
        </Text>
      ) : (
        children
      )}
    </View>
  );
}
