/*
 * Puts a background and padding around a row's content and passes other props to the `View`.
 */
import { View, type ViewProps } from 'react-native';
import { cn } from '@/theme/classNames';

export function ItemRow({ className, ...props }: ViewProps) {
  return <View className={cn('bg-background-primary p-xl', className)} {...props} />;
}
