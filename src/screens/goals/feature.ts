/*
 * Bundles the goals routes for the app, type-checked against `Feature` by `satisfies`.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';

export const goals = { routes } satisfies Feature;
