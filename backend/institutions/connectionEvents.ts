import type { Scope } from '../frame/context.ts';
import type { ConnectionEvent } from '../frame/feature.ts';

/** Call it whenever a connection's state has changed, and before one is deleted. */
export async function tellOfConnection(scope: Scope, credentialId: string, event: ConnectionEvent) {
  for (const feature of scope.features) await feature.onConnectionChanged?.(scope, credentialId, event);
}
