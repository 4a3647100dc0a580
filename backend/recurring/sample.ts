import type { Scope } from '../frame/context.ts';
import { matchStreams } from './matching.ts';
import { addStreams, cancelSearch, listCandidates, searchRhythms } from './search.ts';
import { listStreams } from './streams.ts';

const TO_REVIEW = ['Ironwood Gym', 'Tunewell', 'Travel Card'];
const LEFT_TO_FIND = ['City Water Works', 'Neighbors Food Bank'];
const CANCELED = ['Bright Smile Dental'];

/** The household has approved what its history shows to be regular, but for some that are there to be reviewed or found. */
export async function addSampleStreams(scope: Scope) {
  const { db } = scope;
  await cancelSearch(scope);
  const left = await db.selectFrom('merchant').select('id').where('name', 'in', LEFT_TO_FIND).execute();
  const leftIds = new Set(left.map(({ id }) => id));
  const candidates = (await listCandidates(scope)).filter((id) => !leftIds.has(id));
  await addStreams(scope, await searchRhythms(scope, candidates));

  const streams = await listStreams(scope, { includePending: true, includeLiabilities: true });
  const approved = streams.filter(({ name }) => !TO_REVIEW.includes(name));
  for (const { id, name } of approved) {
    const changes = { reviewStatus: 'approved', isActive: !CANCELED.includes(name) } as const;
    await db.updateTable('recurringStream').set(changes).where('id', '=', id).execute();
  }
  await matchStreams(
    scope,
    approved.map((stream) => ({ ...stream, reviewStatus: 'approved' })),
  );
}
