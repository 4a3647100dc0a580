import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Touchable } from '../buttons/Touchable';
import { createIndexArray } from './Pager';

type Props = {
  activeDotIndex: number;
  dotsLength: number;
  /** Makes each dot a button for its page. */
  onPressDot?: (index: number) => void;
  style?: StyleProp<ViewStyle>;
};

export function PaginationDots({ activeDotIndex, dotsLength, onPressDot, style }: Props) {
  const { color, variables } = useTheme();
  if (dotsLength < 2) return null;

  return (
    <View role={onPressDot && 'tablist'} className="flex-row justify-center py-xs" style={style}>
      {createIndexArray(dotsLength).map((index) => {
        const isActive = index === activeDotIndex;
        const dot = (
          <View
            key={index}
            className="m-xs size-2 rounded-full"
            style={{ backgroundColor: isActive ? variables.color.content.primary : color.gray9 }}
          />
        );
        if (!onPressDot) return dot;
        return (
          <Touchable
            key={index}
            role="tab"
            aria-label={`Page ${index + 1} of ${dotsLength}`}
            aria-selected={isActive}
            onPress={() => onPressDot(index)}
            className="rounded-full"
          >
            {dot}
          </Touchable>
        );
      })}
    </View>
  );
}
