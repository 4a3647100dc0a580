import type { Feature } from '../frame/feature.ts';

export const insights: Feature = { name: 'insights' };
