import type { Feature } from '@/app/feature';
import * as routes from './routes';

export const homeScreenWidgets = { routes } satisfies Feature;
