import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { CapsHeading } from '../CapsHeading';

/** The band between the groups of a filter screen. */
export function FilterSectionHeader({ title, isFirst }: { title: string; isFirst?: boolean }) {
  return (
    <View className={cn('bg-background-page px-xl pb-sm', isFirst ? 'pt-2xl' : 'pt-xl')}>
      <CapsHeading>{title}</CapsHeading>
    </View>
  );
}
