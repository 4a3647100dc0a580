/*
 * Puts a label, with an optional icon, at the left of a row and its value at the right. The row
 * cannot tell where it stands in the card, so the caller sets isLast to drop the dividing line.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { Icon, type IconName } from './Icon';
import { Text } from './Text';

type Props = { title: string; icon?: IconName; isLast?: boolean; children?: ReactNode };

/** A label and its value, as a row of a detail card. */
export function CardRow({ title, icon, isLast, children }: Props) {
  // React Native needs text inside a Text, so string and number values are wrapped, 0 included;
  // other children are rendered as given.
  return (
    <View
      className={cn(
        'flex-row items-center justify-between gap-default px-xl py-lg',
        !isLast && 'border-b border-divider-primary',
      )}
    >
      <View className="ml-1.25 flex-row items-center gap-default">
        {icon && <Icon name={icon} size={16} color="text" />}
        <Text>{title}</Text>
      </View>
      {typeof children === 'string' || typeof children === 'number' ? (
        <Text className="shrink text-right">{children}</Text>
      ) : (
        children
      )}
    </View>
  );
}
