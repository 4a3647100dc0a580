/*
 * Bundles the household's routes and its three root hooks for the app. `satisfies` checks the
 * shape while keeping the precise types.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useChangesOfOthers } from './useChangesOfOthers';
import { useFreshMembers } from './useFreshMembers';
import { useFreshPreferences } from './useFreshPreferences';

export const household = {
  routes,
  rootDuties: [useFreshPreferences, useFreshMembers, useChangesOfOthers],
} satisfies Feature;
