/*
 * Bundles the routes with one root duty, checked against Feature without widening their types.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useFreshGoalsStatus } from './useFreshGoalsStatus';

export const savingsGoals = { routes, rootDuties: [useFreshGoalsStatus] } satisfies Feature;
