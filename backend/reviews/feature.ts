import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { addSampleCheckins } from './sample.ts';
import { migrations } from './tables.ts';

export const reviews: Feature = {
  name: 'reviews',
  // The offer of last year's review, in January.
  flags: { 'yearly-review-prompt': { treatment: 'on' } },
  migrations,
  topics: {
    reviewCheckin: ['reviews'],
  },
  resolvers,
  addSample: addSampleCheckins,
};
