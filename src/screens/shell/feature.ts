import type { Feature } from '@/app/feature';
import { preloadNextScreens } from '@/navigation/preloadScreens';
import * as routes from './routes';
import { useEmoji } from './useEmoji';
import { useForcedUpdate } from './useForcedUpdate';

export const shell = {
  routes,
  rootDuties: [useForcedUpdate, useEmoji],
  addListeners() {
    // A development server would have to build each screen for this.
    if (!__DEV__) preloadNextScreens();
  },
} satisfies Feature;
