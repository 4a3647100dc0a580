import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Mark } from '../feedback/Mark';
import { Text } from '../text/Text';

export type WordmarkProps = {
  /** The width of the mark; the name grows with it. */
  size?: number;
  /** One colour for both the mark and the name. */
  color?: string;
  style?: StyleProp<ViewStyle>;
};

/** The brand mark with the app's name. */
export function Wordmark({ size = 28, color, style }: WordmarkProps) {
  return (
    <View
      accessible
      role="img"
      aria-label="Quorvan"
      className="flex-row items-center"
      style={[{ gap: size * 0.3 }, style]}
    >
      <Mark size={size} color={color} />
      <Text
        fontStyle="secondaryMedium"
        color={color}
        allowFontScaling={false}
        style={{ fontSize: size * 0.95, lineHeight: size * 1.3, letterSpacing: size * -0.02 }}
      >
        Quorvan
      </Text>
    </View>
  );
}
