/*
 * Registers the recap's routes and the two hooks that run as its root duties.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useRecapRequests } from './useRecapRequests';
import { useWeeklyRecapPolling } from './useWeeklyRecapPolling';

export const recap = { routes, rootDuties: [useRecapRequests, useWeeklyRecapPolling] } satisfies Feature;
