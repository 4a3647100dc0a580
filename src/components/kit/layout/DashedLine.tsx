import { View, type StyleProp, type ViewStyle } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { resolveColor, type ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';

type Props = { borderColor?: ColorName; style?: StyleProp<ViewStyle> };

/** A dashed rule along the bottom of its box. Drawn as a vector, since iOS cannot dash one side of a border. */
export function DashedLine({ borderColor = 'gray10', style }: Props) {
  const stroke = resolveColor(borderColor, useTheme());
  return (
    <View aria-hidden style={style}>
      <View className="absolute inset-x-0 bottom-0 h-px">
        <Svg width="100%" height={1}>
          <Line x1={0} x2="100%" y1={0.5} y2={0.5} stroke={stroke} strokeDasharray="3 3" />
        </Svg>
      </View>
    </View>
  );
}
