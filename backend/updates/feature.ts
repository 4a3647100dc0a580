import type { Feature } from '../frame/feature.ts';
import { putRight } from './putRight.ts';
import { migrations } from './tables.ts';

/** Puts right once what households have kept since earlier releases. */
export const updates: Feature = { name: 'updates', migrations, jobs: [putRight] };
