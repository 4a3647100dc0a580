/*
 * Hands the app this feature's routes together with one root duty, a hook.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useFreshBusinesses } from './useFreshBusinesses';

/**
 * The namespace import means that an export added to the routes module lands in this object too.
 */
export const businessEntities = { routes, rootDuties: [useFreshBusinesses] } satisfies Feature;
