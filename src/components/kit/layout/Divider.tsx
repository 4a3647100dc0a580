/*
 * Draws a short text between two lines, "or" unless another is given.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Text } from '../text/Text';

export type DividerProps = { text?: string; style?: StyleProp<ViewStyle>; textContainerStyle?: StyleProp<ViewStyle> };

/** A word on a hairline. The line is drawn in two halves, so that it suits any background. */
export function Divider({ text = 'or', style, textContainerStyle }: DividerProps) {
  // Shared by both halves. `flex: 1` gives them equal shares of the width the text leaves, which
  // keeps the text centred. The height follows the screen's pixel density and not a fixed number
  // of points.
  const line = {
    flex: 1,
    height: StyleSheet.hairlineWidth,
    backgroundColor: useTheme().variables.color.divider.tertiary,
  };
  return (
    <View className="flex-row items-center py-xl" style={style}>
      <View style={line} />
      <View className="px-xs" style={textContainerStyle}>
        <Text
          size="xxsmall"
          fontStyle="bold"
          color="content.secondary"
          style={{ letterSpacing: 0.8, textTransform: 'uppercase' }}
        >
          {text}
        </Text>
      </View>
      <View style={line} />
    </View>
  );
}
