import type { Feature } from '../frame/feature.ts';
import { readNamesAnew } from './earlierNames.ts';
import { leaveOutEarlier } from './leaveOutEarlier.ts';
import { forgetRows } from './imports.ts';
import { importFile, undoImport } from './jobs.ts';
import { resolvers } from './resolvers.ts';
import { migrations } from './tables.ts';
import { forgetAbandoned, uploadRoute } from './upload.ts';

/** Brings in the history that banks and finance apps export as files. */
export const imports: Feature = {
  name: 'imports',
  migrations,
  resolvers,
  routes: [uploadRoute],
  jobs: [importFile, undoImport, forgetAbandoned, readNamesAnew],
  leaveOutEarlier,
  async beforeHouseholdDeleted(scope) {
    for (const { id } of await scope.db.selectFrom('fileImport').select('id').execute()) await forgetRows(scope, id);
  },
};
