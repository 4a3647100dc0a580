import type { Feature } from '../frame/feature.ts';
import { resolvers } from './resolvers.ts';
import { addSampleReports } from './sample.ts';
import { references } from './savedReports.ts';
import { migrations } from './tables.ts';

export const reports: Feature = {
  name: 'reports',
  flags: {
    'reports-mobile': { treatment: 'on' },
    // The sheet that tells of the reports.
    'reports-mobile-announcement-v1': { treatment: 'off' },
    'feat-reports-sankey-two-column-mobile': { treatment: 'on' },
  },
  migrations,
  topics: {
    savedReport: ['reports'],
  },
  resolvers,
  references,
  addSample: addSampleReports,
};
