/*
 * Hands this area's routes to the app as one feature object.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';

export const connections = { routes } satisfies Feature;
