import { on } from 'node:events';
import type { Context, Visit } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';

interface Events {
  onMessageCreated: Row<'assistantMessage'>;
  onMessageUpdated: Row<'assistantMessage'>;
  onMessageThreadUpdated: Row<'assistantThread'>;
}

const nameOf = (event: keyof Events, userId: string) => `${event} ${userId}`;

/** Tells the member's devices of a record once it is on disk, so that whoever missed the news can fetch it. */
export function tell<Name extends keyof Events>(
  { services, userId, afterCommit }: Visit & { userId: string },
  event: Name,
  record: Events[Name],
) {
  afterCommit(() => services.events.emit(nameOf(event, userId), record));
}

/**
 * A subscription to what happens in the caller's own threads, which ends with their token. Its payload holds the record
 * as `field`.
 */
export const subscription = <Name extends keyof Events>(event: Name, field: string) => ({
  subscribe: (_: never, _args: never, { services, userId }: Context) => on(services.events, nameOf(event, userId)),
  resolve: ([record]: [Events[Name]]) => ({ [field]: record }),
});
