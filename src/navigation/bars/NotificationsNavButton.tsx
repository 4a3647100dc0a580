import type { ColorName } from '@/theme/colors';
import { registerComponent } from '../registerComponent';
import { BarIconButton } from './BarIconButton';

function NotificationsButton({ color, onPress }: { color?: ColorName; onPress?: () => void }) {
  return <BarIconButton icon="bell" color={color} onPress={onPress} isNarrow />;
}
NotificationsButton.componentName = 'NotificationsNavButton';

export const NotificationsNavButton = registerComponent(NotificationsButton);
