import type { Feature } from '@/app/feature';

export const businessEntities = {} satisfies Feature;
