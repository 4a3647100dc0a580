import type { Feature } from '@/app/feature';
import { isWeb } from '@/platform/device';
import { onAppStart } from '@/state/listeners';
import { firstAnswers } from './firstAnswers';
import * as routes from './routes';

export const dashboard = {
  routes,
  // A browser has asked before it knew of any feature.
  addListeners: () => !isWeb && onAppStart(() => void firstAnswers.load()),
} satisfies Feature;
