import { StyleSheet, View } from 'react-native';
import { boxShadow } from '@/theme/shadows';
import { useTheme } from '@/theme/useTheme';

/** The pressed look: a shadow that falls inside the top and the sides of its parent, which should clip. */
export function InsetShadow() {
  const theme = useTheme();
  return <View style={[StyleSheet.absoluteFill, boxShadow.inset({ theme }), { pointerEvents: 'none' }]} />;
}
