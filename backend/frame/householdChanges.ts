import { on } from 'node:events';
import { Kind, type OperationDefinitionNode } from 'graphql';
import type { Mutation } from '../generated/resolvers.ts';
import type { Context } from './context.ts';

interface Change {
  /** Absent where no device has sent it. */
  sessionId?: string;
  /** The fields of the mutation. */
  mutations: readonly string[];
}

const nameOf = (householdId: string) => `householdChanged ${householdId}`;

/** Tells the household's other devices of a mutation, once what it did is on disk. */
export function tellOthers({ services, caller, afterCommit }: Context, { selectionSet }: OperationDefinitionNode) {
  const mutations = selectionSet.selections.flatMap((each) => (each.kind === Kind.FIELD ? each.name.value : []));
  const change: Change = { sessionId: caller.sessionId, mutations };
  afterCommit(() => services.events.emit(nameOf(caller.householdId), change));
}

/**
 * Tells all of the household's devices of what has changed without any of them, as when a bank was heard. Apps know by
 * mutations what to reload, so it is told as those that would change the same.
 */
export function tellHousehold(
  { services, householdId, afterCommit }: Pick<Context, 'services' | 'householdId' | 'afterCommit'>,
  ...mutations: Exclude<keyof Mutation, '__typename'>[]
) {
  const change: Change = { mutations };
  afterCommit(() => services.events.emit(nameOf(householdId), change));
}

/** A subscription to what the household's other devices change. The caller's own app knows what it has sent. */
export const othersSubscription = {
  subscribe: (_: never, _args: never, { services, caller }: Context) => on(services.events, nameOf(caller.householdId)),
  resolve: ([change]: [Change], _args: never, { caller }: Context) =>
    change.sessionId === caller.sessionId ? null : change,
};
