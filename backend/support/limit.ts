import { attempts } from '../auth/attempts.ts';
import type { Scope, Visit } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { Refusal } from '../frame/refusal.ts';

const MAX_PER_HOUR = 20;

/** Each ticket is a mail to somebody, and may bring thirty megabytes. */
export async function limitTickets(scope: Scope & Visit) {
  if ((await attempts(scope, `support ticket ${scope.userId}`, HOUR_MS).add()) > MAX_PER_HOUR) {
    throw new Refusal('You have sent a lot of messages. Please try again in an hour.');
  }
}
