import type { GraphQLResolveInfo } from 'graphql';
import type { WebSocket } from 'ws';
import type { Context, Scope, Services } from './context.ts';
import type { Random } from './random.ts';
import type { Route } from './rest.ts';
import type { Tables } from './tables.ts';

/** Each resolver states the types of its own parent and arguments. */
type Resolver = (parent: never, args: never, context: Context, info: GraphQLResolveInfo) => unknown;

/** Resolvers by type and field. Several features may add fields to one type. */
export type Resolvers = Record<string, Record<string, Resolver | { subscribe: Resolver; resolve: Resolver }>>;

export interface Flag {
  treatment: string;
  config?: unknown;
}

/** What a feature is told when it adds its share of a sample household. */
export interface Sample {
  seed: number;
  /** Seeded for this feature alone, so that no feature's sample changes with another's. */
  random: Random;
  years: number;
  /** The first and the last day of the household's history. */
  from: string;
  today: string;
  /** Wanted sizes; absent means as many as such a household would have. */
  transactions?: number;
  accounts?: number;
  ownerId: string;
  partnerId: string;
}

export interface Feature {
  name: string;
  /** SQL by name. Each runs once, in the order written; a released one is never edited. */
  migrations?: Record<string, string>;
  /** Tables that belong to no household. Every other table must have a `householdId` column. */
  sharedTables?: (keyof Tables)[];
  resolvers?: Resolvers;
  routes?: Route[];
  /** WebSocket handlers by path. */
  sockets?: Record<string, (socket: WebSocket, url: URL, services: Services) => void>;
  /** The treatments that the flag service gives unless its table says otherwise. */
  flags?: Record<string, Flag>;
  /** Runs at each start, before the first request, for changes to stored rows that a migration's SQL can't make. */
  start?: (services: Services) => Promise<void>;
  /** Gives every new household its defaults. */
  setUpHousehold?: (scope: Scope) => Promise<void>;
  addSample?: (scope: Scope, sample: Sample) => Promise<void>;
  /** Runs after every feature's `addSample`, for what follows from a later feature's share. */
  finishSample?: (scope: Scope, sample: Sample) => Promise<void>;
  /** Runs before each GraphQL operation of a household, for work that has come due by the clock. Keep it cheap. */
  catchUp?: (scope: Scope) => Promise<void>;
}
