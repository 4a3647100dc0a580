import type { Scope } from '../frame/context.ts';

/** What became of a connection to an institution. A deleted one can still be read. */
export type ConnectionEvent = 'broken' | 'repaired' | 'disabled' | 'deleted';

/** Call it whenever a connection's state has changed, and before one is deleted. */
export async function tellOfConnection(scope: Scope, credentialId: string, event: ConnectionEvent) {
  for (const feature of scope.features) await feature.onConnectionChanged?.(scope, credentialId, event);
}
