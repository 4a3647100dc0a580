/*
 * Contributes nothing; the empty object is only checked against Feature.
 */
import type { Feature } from '@/app/feature';

export const appReview = {} satisfies Feature;
