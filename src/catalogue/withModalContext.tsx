import type { Decorator } from '@storybook/react-native';
import { CommandName } from '@/navigation/layer/types';
import { NavigationContext } from '@/navigation/NavigationContext';
import type { AnyRoute } from '@/navigation/route';
import { STORY_NAVIGATION } from './StorybookApp';

/** Lets a screen behave as if it had been shown as a modal. */
export const withModalContext: Decorator = (Story, { component }) => {
  const background = (component as Partial<AnyRoute> | undefined)?.backgroundColor;
  const backgroundColor = typeof background === 'function' ? undefined : background;
  return (
    <NavigationContext value={{ ...STORY_NAVIGATION, commandUsedToShowScreen: CommandName.ShowModal, backgroundColor }}>
      <Story />
    </NavigationContext>
  );
};
