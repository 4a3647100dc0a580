import { chunk } from 'es-toolkit';
import { defineJob } from '../frame/jobs.ts';
import { matchStreams } from './matching.ts';
import { listStreams } from './streams.ts';

const STREAMS_PER_TRANSACTION = 5;

/** Matches all streams of a household with its payments anew, after an update. */
export const learnAll = defineJob<object>({
  name: 'recurring.learnAll',
  async run({ transact, signal }) {
    const ids = (await transact((scope) => listStreams(scope))).map(({ id }) => id);
    for (const some of chunk(ids, STREAMS_PER_TRANSACTION)) {
      signal.throwIfAborted();
      // Read anew, since a member may have changed one meanwhile.
      await transact(async (scope) => {
        const streams = await listStreams(scope);
        await matchStreams(
          scope,
          streams.filter(({ id }) => some.includes(id)),
        );
      });
    }
  },
});
