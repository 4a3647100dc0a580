import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Text } from '../text/Text';
import { BADGE_COLOR_MAP, type BadgeColor, type BadgeVariant } from './badgeColors';

type Props = { color?: BadgeColor; variant?: BadgeVariant; style?: StyleProp<ViewStyle>; children?: ReactNode };

export function Badge({ color = 'green', variant = 'subtle', style, children }: Props) {
  const colors = BADGE_COLOR_MAP(useTheme())[color][variant];
  return (
    <View
      className="shrink-0 items-center justify-center overflow-hidden px-xs py-3xs"
      style={[styles.box, { backgroundColor: colors.backgroundColor }, style]}
    >
      <Text size="xsmall" fontStyle="bold" color={colors.color} style={styles.label}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { borderRadius: 8 },
  label: { lineHeight: 20 },
});
