import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Mark } from '../feedback/Mark';
import { Text } from '../text/Text';

export type LogoProps = {
  width?: number;
  /** For dark or coloured backgrounds. */
  whiteMark?: boolean;
  whiteText?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The brand mark with the app's name. */
export function Logo({ width = 123, whiteMark = false, whiteText = false, style }: LogoProps) {
  const { white } = useTheme().variables.color.content;
  // The whole is this many times as wide as the mark.
  const size = width / 5.3;
  return (
    <View
      accessible
      role="img"
      aria-label="Quorvan"
      className="flex-row items-center"
      style={[{ gap: size * 0.3 }, style]}
    >
      <Mark size={size} color={whiteMark ? white : undefined} />
      <Text
        fontStyle="secondaryMedium"
        color={whiteText ? white : undefined}
        allowFontScaling={false}
        style={{ fontSize: size * 0.95, lineHeight: size * 1.3, letterSpacing: size * -0.02 }}
      >
        Quorvan
      </Text>
    </View>
  );
}
