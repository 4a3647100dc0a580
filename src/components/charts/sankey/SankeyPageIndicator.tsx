/*
 * Shows a pressable dot for each page and marks the active one by its colour and its selected
 * state. It keeps no state: the parent passes the active index and is told which page was pressed.
 */
import { range } from 'es-toolkit';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Dot } from '@/components/kit/feedback/Dot';
import { useTheme } from '@/theme/useTheme';

/**
 * Indexes count from zero and labels from one, so index 0 of 4 reads "Page 1 of 4".
 */
type Props = { count: number; activeIndex: number; onPressPage: (index: number) => void };

/** The page dots. They are buttons, since a mouse cannot swipe. */
export function SankeyPageIndicator({ count, activeIndex, onPressPage }: Props) {
  const { color, variables } = useTheme();
  return (
    <View role="tablist" className="flex-row justify-center py-2xs">
      {range(count).map((index) => (
        <Touchable
          key={index}
          role="tab"
          aria-label={`Page ${index + 1} of ${count}`}
          aria-selected={index === activeIndex}
          onPress={() => onPressPage(index)}
          className="rounded-full p-xs"
        >
          <Dot size={8} color={index === activeIndex ? variables.color.content.primary : color.gray7} />
        </Touchable>
      ))}
    </View>
  );
}
