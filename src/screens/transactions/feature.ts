/*
 * Merges two route modules; a name exported by both resolves to the review one.
 */
import type { Feature } from '@/app/feature';
import * as reviewRoutes from './review/routes';
import * as routes from './routes';

export const transactions = { routes: { ...routes, ...reviewRoutes } } satisfies Feature;
