/*
 * Bundles the accounts routes with the hook listed as root duty.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useFreshHasAccounts } from './useFreshHasAccounts';

export const accounts = { routes, rootDuties: [useFreshHasAccounts] } satisfies Feature;
