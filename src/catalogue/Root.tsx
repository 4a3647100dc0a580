import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { storage } from '@/platform/storage';
import { view } from '../../.rnstorybook/storybook.requires';
import { StorybookUI } from './StorybookUI';

// The message channel connects when Metro has opened one, which it does where EXPO_PUBLIC_STORYBOOK_PORT is set.
const Catalogue = view.getStorybookUI({ storage, CustomUIComponent: StorybookUI, hasStoryWrapper: false });

export function Root() {
  return (
    <GestureHandlerRootView>
      <Catalogue />
    </GestureHandlerRootView>
  );
}
