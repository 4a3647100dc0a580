/*
 * Declares the institutions feature, which sets nothing of its own.
 */
import type { Feature } from '@/app/feature';

export const institutions = {} satisfies Feature;
