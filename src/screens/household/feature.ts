import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useFreshPreferences } from './useFreshPreferences';

export const household = { routes, rootDuties: [useFreshPreferences] } satisfies Feature;
