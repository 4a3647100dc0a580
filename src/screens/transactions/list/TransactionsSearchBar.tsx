/*
 * Lays out a search field with room for an extra element on its right, such as a button. The text
 * belongs to the caller, and nothing is kept here.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SearchBar } from '@/components/kit/inputs/SearchBar';
import { PAGE_COLUMN } from '@/theme/pageColumn';

type Props = { value?: string; onChangeText?: (text: string) => void; right?: ReactNode };

export function TransactionsSearchBar({ value, onChangeText, right }: Props) {
  // The outer view carries the background and border, while the column style applies to the
  // content within.
  return (
    <View className="border-b border-divider-primary bg-background-primary">
      <View className="flex-row items-center gap-xs px-default py-xs" style={PAGE_COLUMN}>
        <View className="flex-1">
          <SearchBar theme="light" placeholder="Search transactions" value={value} onChangeText={onChangeText} />
        </View>
        {right}
      </View>
    </View>
  );
}
