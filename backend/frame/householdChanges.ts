import { on } from 'node:events';
import { uniq } from 'es-toolkit';
import type { Topic } from '../../common/rules/topics.ts';
import type { Caller, Context, Services } from './context.ts';

interface Change {
  householdId: string;
  /** Absent where no device has sent it. */
  sessionId?: string;
  /** Whether it has come due with a query. What its device has shown for longer is out of date then, too. */
  isUnasked?: boolean;
  /** Null where nobody knows any more what was changed. */
  topics: readonly Topic[] | null;
  toldAt: number;
}

export interface SubscriptionContext extends Context {
  /** The moment up to which the device has heard of all changes, by this server's clock. */
  heardUntil?: number;
}

/** Of all households together. A device that has missed more reloads whatever it shows. */
const MAX_REMEMBERED = 2000;

/** In milliseconds by a clock that never goes back while the server runs, since devices have others. */
export const readMoment = () => performance.timeOrigin + performance.now();

/** Remembers the last changes for devices that weren't listening. */
export function createRecentChanges() {
  const recent: Change[] = [];
  let rememberedSince = readMoment();

  return {
    add(change: Change) {
      recent.push(change);
      if (recent.length > MAX_REMEMBERED) rememberedSince = recent.shift()?.toldAt ?? rememberedSince;
    },

    /** All that the caller's other devices have changed since a moment, as one change. */
    findSince(
      moment: number,
      { householdId, sessionId }: Pick<Caller, 'householdId' | 'sessionId'>,
    ): Change | undefined {
      const now = readMoment();
      // It may be one of a server that has ended since.
      if (moment < rememberedSince || moment > now) return { householdId, topics: null, toldAt: now };
      const missed = recent.filter(
        (change) => change.householdId === householdId && change.toldAt > moment && !isOwn(change, sessionId),
      );
      const topics = uniq(missed.flatMap((change) => change.topics ?? []));
      return missed.length > 0 ? { householdId, topics, toldAt: now } : undefined;
    },
  };
}

export type RecentChanges = ReturnType<typeof createRecentChanges>;

const isOwn = (change: Change, sessionId: string) => change.sessionId === sessionId;

const nameOf = (householdId: string) => `householdChanged ${householdId}`;

/** Tells a household's devices what has changed, but for the one that has asked for that, if any has. */
export function tellOfChange(
  { events, recentChanges }: Services,
  { householdId, sessionId, isUnasked }: Pick<Change, 'householdId' | 'sessionId' | 'isUnasked'>,
  topics: Iterable<Topic>,
) {
  const change = { householdId, sessionId, isUnasked, topics: [...topics], toldAt: readMoment() };
  if (change.topics.length === 0) return;
  recentChanges.add(change);
  events.emit(nameOf(householdId), change);
}

/** A subscription to what the household's other devices change. The caller's own app knows what it has sent. */
export const othersSubscription = {
  subscribe(
    _: never,
    _args: never,
    { services, caller, heardUntil }: SubscriptionContext,
  ): AsyncIterableIterator<[Change]> {
    const coming = on(services.events, nameOf(caller.householdId)) as AsyncIterableIterator<[Change]>;
    const missed = heardUntil === undefined ? undefined : services.recentChanges.findSince(heardUntil, caller);
    if (!missed) return coming;
    // A generator would hear of the end of the subscription only with the next change.
    const first = [missed];
    return {
      next: async () => (first.length > 0 ? { value: [first.pop()!] } : coming.next()),
      return: () => coming.return!(),
      [Symbol.asyncIterator]() {
        return this;
      },
    };
  },
  resolve: ([change]: [Change], _args: never, { caller }: Context) =>
    isOwn(change, caller.sessionId) && !change.isUnasked ? null : change,
};
