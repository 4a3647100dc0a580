/*
 * Draws a small icon with a spoken label, since the icon itself has no text.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';

export function NotInNetWorthMark() {
  return (
    <View accessible role="img" aria-label="Not in net worth">
      <Icon name="eye-off" size={14} color="content.secondary" />
    </View>
  );
}
