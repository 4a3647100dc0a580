/*
 * Draws the tags as a tight row of colored dots, aligned to the right.
 */
import { View } from 'react-native';
import { cn } from '@/theme/classNames';

/** Tags where there is no room for their names. */
export function TransactionTagDots({ tags }: { tags: readonly { color: string }[] }) {
  // Each dot after the first overlaps its neighbour by 3 px. The index is the key because two tags
  // may share a color.
  return (
    <View className="flex-row justify-end">
      {tags.map(({ color }, index) => (
        <View
          key={index}
          className={cn('size-3 rounded-round border border-background-primary', index > 0 && '-ml-[3px]')}
          style={{ backgroundColor: color }}
        />
      ))}
    </View>
  );
}
