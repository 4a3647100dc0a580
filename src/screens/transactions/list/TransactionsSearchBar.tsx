import type { ReactNode } from 'react';
import { View } from 'react-native';
import { SearchBar } from '@/components/kit/SearchBar';

type Props = { value?: string; onChangeText?: (text: string) => void; right?: ReactNode };

export function TransactionsSearchBar({ value, onChangeText, right }: Props) {
  return (
    <View className="flex-row items-center gap-xs border-b border-divider-primary bg-background-primary px-default py-xs">
      <View className="flex-1">
        <SearchBar theme="light" placeholder="Search transactions" value={value} onChangeText={onChangeText} />
      </View>
      {right}
    </View>
  );
}
