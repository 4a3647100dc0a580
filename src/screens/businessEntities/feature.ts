import type { Feature } from '@/app/feature';
import * as routes from './routes';

export const businessEntities = { routes } satisfies Feature;
