/*
 * Draws a bell button that asks by query whether there is new activity. The bare component is
 * exported for the stories, and its registered form is what the bars draw.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { useQuery } from '@/lib/graphQl/useQuery';
import type { ColorName } from '@/theme/colors';
import { Common_HasActivityDocument } from '@common/generated/graphql';
import { NAV_BUTTON_SIZE } from '../presets';
import { registerComponent } from '../registerComponent';
import { BarTouchable } from './BarIconButton';

type Props = { color?: ColorName; onPress?: () => void };

/** The bell, with a dot while there is something new. */
export function NotificationsButton({ color = 'navBar.primary.tint', onPress }: Props) {
  const { data } = useQuery(Common_HasActivityDocument);
  // Until an answer has come, data is undefined and this is false, so the bell starts plain. The
  // flag drives the label as well as the dot, because the dot is an empty View with nothing for a
  // screen reader to say.
  const hasNews = data?.me.hasNewActivity ?? false;

  return (
    <BarTouchable aria-label={hasNews ? 'Notifications, new' : 'Notifications'} className="w-10" onPress={onPress}>
      <Icon name="bell" size={NAV_BUTTON_SIZE} color={color} />
      {hasNews && (
        <View className="absolute bottom-6 left-[21px] size-3.5 rounded-full border-2 border-nav-bar-primary-background bg-content-danger" />
      )}
    </BarTouchable>
  );
}
NotificationsButton.componentName = 'NotificationsNavButton';

export const NotificationsNavButton = registerComponent(NotificationsButton);
