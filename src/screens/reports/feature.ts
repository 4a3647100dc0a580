/*
 * Bundles the report routes with their listener setup and the tab title hook.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { expectReports, useReportsTabTitle } from './useReportsTabTitle';

export const reports = {
  routes,
  addListeners: expectReports,
  frameDuties: [useReportsTabTitle],
} satisfies Feature;
