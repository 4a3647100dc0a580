/*
 * Stands inside the context that `StorybookApp` provides and so takes its place for the story,
 * with the same component id and route name plus the modal's command and background.
 */
import type { Decorator } from '@storybook/react-native';
import { CommandName } from '@/navigation/layer/types';
import { NavigationContext } from '@/navigation/NavigationContext';
import { asRoute } from './asRoute';
import { STORY_NAVIGATION } from './StorybookApp';

/** Lets a screen behave as if it had been shown as a modal. */
export const withModalContext: Decorator = (Story, { component }) => {
  const background = asRoute(component)?.backgroundColor;
  // The context gets a plain colour; one that the route computes with a function is left out.
  const backgroundColor = typeof background === 'function' ? undefined : background;
  return (
    <NavigationContext value={{ ...STORY_NAVIGATION, commandUsedToShowScreen: CommandName.ShowModal, backgroundColor }}>
      <Story />
    </NavigationContext>
  );
};
