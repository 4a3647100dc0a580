/*
 * Supplies what can stand as the title of a top bar: a logo, a mark, a line of text, or text with
 * a chevron that can be pressed. Each is an ordinary component that is given a componentName and
 * then registered at the end.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { Mark } from '@/components/kit/feedback/Mark';
import { Icon } from '@/components/kit/media/Icon';
import { Logo, type LogoProps } from '@/components/kit/media/Logo';
import { Text } from '@/components/kit/text/Text';
import { registerComponent } from '../registerComponent';
import { BarTouchable } from './BarIconButton';

function LogoTitle(props: LogoProps) {
  return <Logo {...props} />;
}
LogoTitle.componentName = 'LogoNavTitle';

function MarkTitle() {
  return <Mark />;
}
MarkTitle.componentName = 'NavMarkTitle';

function TextTitle({ children }: PropsWithChildren) {
  return (
    <View className="w-full items-center justify-center">
      <Text role="heading" lines={1} size="large" fontStyle="medium" color="content.primary">
        {children}
      </Text>
    </View>
  );
}
TextTitle.componentName = 'NavTitle';

/**
 * The text is held to one line and 200 units of width, so a long title is cut short and leaves
 * room for the chevron.
 */
function DropdownTitle({ onPress, children }: PropsWithChildren<{ onPress: () => void }>) {
  return (
    <BarTouchable onPress={onPress} className="flex-row gap-xs px-sm">
      <Text lines={1} size="large" fontStyle="medium" color="content.primary" className="max-w-[200px]">
        {children}
      </Text>
      <Icon name="chevron-down" size={16} />
    </BarTouchable>
  );
}
DropdownTitle.componentName = 'NavTitleDropdown';

/**
 * These calls run as the module loads, so they must stay below the componentName assignments: each
 * component is handed over with its name already set.
 */
export const LogoNavTitle = registerComponent(LogoTitle);
export const NavMarkTitle = registerComponent(MarkTitle);
export const NavTitle = registerComponent(TextTitle);
export const NavTitleDropdown = registerComponent(DropdownTitle);
