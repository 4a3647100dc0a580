import type { ReactNode } from 'react';
import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { CapsHeading } from '../CapsHeading';

type Props = {
  title: string;
  isFirst?: boolean;
  /** Such as a `ClearButton`. */
  right?: ReactNode;
};

/** The band between the groups of a filter screen. */
export function FilterSectionHeader({ title, isFirst, right }: Props) {
  return (
    <View
      className={cn(
        'flex-row items-center justify-between bg-background-page px-xl pb-sm',
        isFirst ? 'pt-2xl' : 'pt-xl',
      )}
    >
      <CapsHeading>{title}</CapsHeading>
      {right}
    </View>
  );
}
