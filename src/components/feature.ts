import type { Feature } from '@/app/feature';
import * as formRoutes from './forms/routes';
import * as routes from './routes';

/** The screens that the shared components open. */
export const components = { routes: { ...routes, ...formRoutes } } satisfies Feature;
