/*
 * Draws the bar at the top of the camera and the round buttons that go into it. The bar floats
 * over the picture and takes no room from it, while each button brings its own dark ground and
 * white icon.
 */
import type { PropsWithChildren } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { QelView } from '@/components/qel/QelView';
import { rgba } from '@/theme/colors';

/** Nearly black in both themes, as the camera's picture may be of any colour. */
const BACKGROUND = rgba(17, 17, 16, 0.92);

/** The bar over the camera's picture. */
export function HeaderContainer({ children }: PropsWithChildren) {
  // Keeps the buttons clear of a notch or status bar: an inset of 47 gives a padding of 63.
  const { top } = useSafeAreaInsets();
  return (
    <QelView
      className="absolute inset-x-0 top-0 z-10 flex-row items-center justify-between gap-default p-default"
      style={{ paddingTop: top + 16 }}
    >
      {children}
    </QelView>
  );
}

type Props = { name: IconName; label?: string; isOn?: boolean; onPress: () => void };

/**
 * Without a label a screen reader gets the icon's name, such as zap.
 */
export function HeaderButton({ name, label, isOn, onPress }: Props) {
  return (
    <Touchable
      hapticFeedback
      useMinimumArea
      aria-label={label ?? name}
      aria-pressed={isOn}
      onPress={onPress}
      className="size-12 items-center justify-center rounded-full"
      style={{ backgroundColor: BACKGROUND }}
    >
      <Icon name={name} size={24} color="content.white" />
    </Touchable>
  );
}
