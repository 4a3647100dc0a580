import { on } from 'node:events';
import { uniq } from 'es-toolkit';
import { Kind, type OperationDefinitionNode } from 'graphql';
import type { Mutation } from '../generated/resolvers.ts';
import type { Caller, Context, Services } from './context.ts';

interface Change {
  householdId: string;
  /** Absent where no device has sent it. */
  sessionId?: string;
  /** The fields of the mutation, or null where nobody knows any more what was changed. */
  mutations: readonly string[] | null;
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
    findSince(moment: number, { householdId, sessionId }: Caller): Change | undefined {
      const now = readMoment();
      // It may be one of a server that has ended since.
      if (moment < rememberedSince || moment > now) return { householdId, mutations: null, toldAt: now };
      const missed = recent.filter(
        (change) => change.householdId === householdId && change.toldAt > moment && !isOwn(change, sessionId),
      );
      const mutations = uniq(missed.flatMap((change) => change.mutations ?? []));
      return missed.length > 0 ? { householdId, mutations, toldAt: now } : undefined;
    },
  };
}

export type RecentChanges = ReturnType<typeof createRecentChanges>;

const isOwn = (change: Change, sessionId: string) => change.sessionId === sessionId;

const nameOf = (householdId: string) => `householdChanged ${householdId}`;

function tell({ events, recentChanges }: Services, change: Omit<Change, 'toldAt'>) {
  const told = { ...change, toldAt: readMoment() };
  recentChanges.add(told);
  events.emit(nameOf(told.householdId), told);
}

/** Tells the household's other devices of a mutation, once what it did is on disk. */
export function tellOthers({ services, caller, afterCommit }: Context, { selectionSet }: OperationDefinitionNode) {
  const mutations = selectionSet.selections.flatMap((each) => (each.kind === Kind.FIELD ? each.name.value : []));
  const { householdId, sessionId } = caller;
  afterCommit(() => tell(services, { householdId, sessionId, mutations }));
}

/**
 * Tells all of the household's devices of what has changed without any of them, as when a bank was heard. Apps know by
 * mutations what to reload, so it is told as those that would change the same.
 */
export function tellHousehold(
  { services, householdId, afterCommit }: Pick<Context, 'services' | 'householdId' | 'afterCommit'>,
  ...mutations: Exclude<keyof Mutation, '__typename'>[]
) {
  afterCommit(() => tell(services, { householdId, mutations }));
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
  resolve: ([change]: [Change], _args: never, { caller }: Context) => (isOwn(change, caller.sessionId) ? null : change),
};
