import type { Scope } from '../frame/context.ts';
import type { Sample } from '../frame/feature.ts';
import { saveOwnLink } from './links.ts';
import { receiveReport } from './report.ts';

/** Both members let the household follow the bills of their cards. */
export async function addSampleLinks(scope: Scope, { ownerId, partnerId }: Sample) {
  for (const userId of [ownerId, partnerId]) {
    await receiveReport(scope, await saveOwnLink({ ...scope, userId }, { status: 'active', errorMessage: null }));
  }
}
