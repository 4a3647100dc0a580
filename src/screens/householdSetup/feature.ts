import type { Feature } from '@/app/feature';
import * as routes from './routes';

/** What asks for a member's accounts: their owners, and the set-up of shared views. */
export const householdSetup = { routes } satisfies Feature;
