import type { Feature } from '@/app/feature';
import { isWeb } from '@/platform/device';
import { onAppStart, onLogin } from '@/state/listeners';
import { askFirst } from './firstAnswers';
import * as routes from './routes';

export const dashboard = {
  routes,
  addListeners() {
    // A browser has asked before it knew of any feature.
    if (!isWeb) onAppStart(askFirst);
    onLogin(askFirst);
  },
} satisfies Feature;
