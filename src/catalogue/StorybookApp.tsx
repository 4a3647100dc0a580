import type { PropsWithChildren } from 'react';
import { LogBox } from 'react-native';
import { NavigationContext } from '@/navigation/NavigationContext';
import { OverlayProvider } from '@/navigation/OverlayContext';
import { isCaptureMode } from './capture/determinism';

// A phone would draw its log notices over the story.
if (isCaptureMode) LogBox.ignoreAllLogs();

/** Stories navigate from this id, which the catalogue's screen carries. */
export const STORY_NAVIGATION = { componentId: 'storybook', routeName: 'Storybook', hasAppeared: true };

/** What every story stands in. The store, the client and the theme are the app's own, since the catalogue is one of its screens. */
export function StorybookApp({ children }: PropsWithChildren) {
  return (
    <NavigationContext value={STORY_NAVIGATION}>
      <OverlayProvider>{children}</OverlayProvider>
    </NavigationContext>
  );
}
