/*
 * Draws a horizontal line that an optional title splits in the middle, in a row 21 points high, or
 * 40 when tall.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Text } from '../text/Text';

export type TitledDividerProps = { title?: string; lightLine?: boolean; tall?: boolean; style?: StyleProp<ViewStyle> };

/** A title between two rules, or one rule when there is no title. */
export function TitledDivider({ title, lightLine, tall, style }: TitledDividerProps) {
  const { color } = useTheme().variables;
  // Both lines have `flex: 1`, so they share the width the title leaves and keep it centred. With
  // no title they meet and read as one.
  const line = { flex: 1, height: 1, backgroundColor: lightLine ? color.background.page : color.divider.tertiary };
  return (
    <View className="flex-row items-center self-stretch" style={[{ height: tall ? 40 : 21 }, style]}>
      <View style={line} />
      {!!title && (
        <Text size="small" fontStyle="medium" color="content.secondary" style={{ paddingHorizontal: 10 }}>
          {title}
        </Text>
      )}
      <View style={line} />
    </View>
  );
}
