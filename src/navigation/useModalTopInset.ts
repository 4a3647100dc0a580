import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { isAndroid } from '@/platform/device';

/**
 * What a modal without a top bar keeps free above its content. Android draws it on the whole screen, under the status
 * bar; an iPhone as a card below it.
 */
export function useModalTopInset() {
  const { top } = useSafeAreaInsets();
  return isAndroid ? top : 0;
}
