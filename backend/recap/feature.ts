import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type { QueryHasRecapArgs, QueryRecapArgs } from '../generated/resolvers.ts';
import { hasRecap, readRecap } from './recap.ts';
import { migrations } from './tables.ts';
import { addSampleSummary, weeklySummary } from './weeklySummary.ts';

export const recap: Feature = {
  name: 'recap',
  migrations,
  jobs: [weeklySummary],
  resolvers: {
    Query: {
      hasRecap: (_: unknown, args: QueryHasRecapArgs, context: Context) => hasRecap(context, args),
      recap: (_: unknown, args: QueryRecapArgs, context: Context) => readRecap(context, args),
    },
  },
  finishSample: addSampleSummary,
};
