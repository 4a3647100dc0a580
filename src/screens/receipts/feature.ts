/*
 * Registers the receipt screens' routes and runs `useReceiptRequests` as a root duty.
 */
import type { Feature } from '@/app/feature';
import * as routes from './routes';
import { useReceiptRequests } from './useReceiptRequests';

export const receipts = { routes, rootDuties: [useReceiptRequests] } satisfies Feature;
