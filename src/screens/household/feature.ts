import type { Feature } from '@/app/feature';

export const household = {} satisfies Feature;
