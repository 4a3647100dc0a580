import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { SearchBar } from '../inputs/SearchBar';

type Props = Omit<ComponentProps<typeof SearchBar>, 'theme' | 'style'> & {
  /** Beside the field. */
  right?: ReactNode;
};

/** The search of a list, between the top bar and the rows. */
export function SearchHeader({ right, ...field }: Props) {
  return (
    <View className="border-b border-divider-primary bg-background-primary">
      <View className="flex-row items-center gap-xs px-default py-xs" style={PAGE_COLUMN}>
        <View className="flex-1">
          <SearchBar theme="light" {...field} />
        </View>
        {right}
      </View>
    </View>
  );
}
