import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The window's size inside the safe-area insets, in points. */
export function useSafeAreaDimensions() {
  const { width, height } = useWindowDimensions();
  const { top, right, bottom, left } = useSafeAreaInsets();
  return { width: width - left - right, height: height - top - bottom };
}
