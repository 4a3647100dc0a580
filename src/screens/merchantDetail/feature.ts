/*
 * Hands the routes of merchant detail to the app as a feature.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';

export const merchantDetail = { routes } satisfies Feature;
