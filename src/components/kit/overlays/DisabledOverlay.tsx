import { StyleSheet, View, type ViewProps } from 'react-native';
import { useTheme } from '@/theme/useTheme';

/** Dims its parent and takes its touches while `show` is true. */
export function DisabledOverlay({ show, style, ...props }: ViewProps & { show?: boolean }) {
  const { color } = useTheme().variables;
  if (!show) return null;
  return (
    <View
      style={[StyleSheet.absoluteFill, { backgroundColor: color.background.primary, opacity: 0.6 }, style]}
      {...props}
    />
  );
}
