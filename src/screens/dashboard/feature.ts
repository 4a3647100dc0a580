import type { Feature } from '@/app/feature';
import { onAppStart } from '@/state/listeners';
import { askAhead } from './askAhead';
import * as routes from './routes';

export const dashboard = {
  routes,
  addListeners: () => onAppStart((_, { getState }) => askAhead(getState())),
} satisfies Feature;
