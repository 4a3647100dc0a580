/*
 * Gathers the advice routes and the insights polling hook into the feature object.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useFinancialInsightsPolling } from './state/useFinancialInsightsPolling';

export const advice = { routes, rootDuties: [useFinancialInsightsPolling] } satisfies Feature;
