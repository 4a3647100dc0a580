/*
 * Ties the parts of this folder together for the frame: tables, topics, jobs, resolvers and
 * sample.
 */
import type { Feature } from '../frame/feature.ts';
import { learnAll } from './catchUp.ts';
import { following } from './following.ts';
import { resolvers } from './resolvers.ts';
import { addSampleStreams } from './sample.ts';
import { searchMerchants } from './search.ts';
import { migrations } from './tables.ts';

/**
 * The hooks and references of `following` are spread in last, so they would win over an equal key
 * above.
 */
export const recurring: Feature = {
  name: 'recurring',
  migrations,
  topics: {
    recurringStream: ['recurring', 'transactions'],
    recurringMatch: ['recurring'],
    recurringChoice: ['recurring'],
    recurringSearch: ['recurring'],
  },
  jobs: [searchMerchants, learnAll],
  resolvers,
  finishSample: addSampleStreams,
  ...following,
};
