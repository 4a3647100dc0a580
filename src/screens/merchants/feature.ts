/*
 * An empty object checked against the Feature type, so it adds nothing.
 */
import type { Feature } from '@/app/feature';

export const merchants = {} satisfies Feature;
