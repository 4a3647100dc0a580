import type { Feature } from '../frame/feature.ts';
import { deleteHolding, revaluePassedDays } from './holdings.ts';
import { resolvers } from './resolvers.ts';
import { addSampleHoldings } from './sample.ts';
import { migrations } from './tables.ts';

export const investments: Feature = {
  name: 'investments',
  migrations,
  topics: {
    holding: ['investments', 'accounts'],
    heldSecurity: ['investments'],
  },
  resolvers,
  takesBack: { createManualHolding: deleteHolding },
  flags: { 'investment-transactions-enabled': { treatment: 'on' } },
  addSample: addSampleHoldings,
  catchUp: revaluePassedDays,
};
