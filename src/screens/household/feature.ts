import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useChangesOfOthers } from './useChangesOfOthers';
import { useFreshPreferences } from './useFreshPreferences';

export const household = { routes, rootDuties: [useFreshPreferences, useChangesOfOthers] } satisfies Feature;
