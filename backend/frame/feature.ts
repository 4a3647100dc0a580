import type { GraphQLResolveInfo } from 'graphql';
import type { Topic } from '../../common/rules/topics.ts';
import type { Resolvers as SchemaResolvers } from '../generated/resolvers.ts';
import type { Settings } from '../settings.ts';
import type { Context, Scope, Services } from './context.ts';
import type { Job } from './jobs.ts';
import type { Random } from './random.ts';
import type { Route } from './rest.ts';
import type { SlowFields } from './slowFields.ts';
import type { SocketHandler } from './sockets.ts';
import type { Tables } from './tables.ts';

type Leaf = string | number | boolean | null | undefined;

/** The schema's own value for a leaf, and anything for a record: the resolvers of its type read it. */
type Answer<Value> =
  Value extends Promise<unknown>
    ? never
    : Value extends Leaf
      ? Value
      : Value extends readonly (infer Item)[]
        ? readonly Answer<Item>[]
        : unknown;

/** Each resolver states the type of its own parent. */
type Resolver<Args, Value> = (
  parent: never,
  args: Args,
  context: Context,
  info: GraphQLResolveInfo,
) => Value | Promise<Value>;

type FieldResolver<Field> = Field extends (parent: never, args: infer Args, ...rest: never) => infer Value
  ? Resolver<Args, Answer<Value>>
  : never;

type FieldResolvers<Type> = { [Field in keyof Type]?: FieldResolver<Type[Field]> };

/** Resolvers by type and field, held to the schema. Several features may add fields to one type. */
export type Resolvers = {
  [Type in Exclude<keyof SchemaResolvers, 'Subscription'>]?: FieldResolvers<NonNullable<SchemaResolvers[Type]>>;
} & {
  Subscription?: Record<string, { subscribe: Resolver<never, unknown>; resolve: Resolver<never, unknown> }>;
};

export interface Flag {
  treatment: string;
  config?: unknown;
}

/** What a feature is told when it adds its share of a sample household. What can be wished of a share, it adds here. */
export interface Sample {
  /** Seeded for this feature alone, so that no feature's sample changes with another's. */
  random: Random;
  /** The first and the last day of the household's history. */
  from: string;
  today: string;
  ownerId: string;
  partnerId: string;
  /** Puts the household's own names into a text about Alex and Sam Morgan. */
  named: (text: string) => string;
}

/** How a feature deals with its records that refer to another feature's, once that one is to be deleted. */
export interface References {
  /** How many there are, for the question that comes before a deletion. */
  count: (scope: Scope, id: string) => Promise<number>;
  /** Hands them to the record that takes the other's place. Without one, they let go of it. */
  move: (scope: Scope, id: string, successorId?: string) => Promise<void>;
}

/** By the kind of record that is to be deleted. The feature that deletes them adds it: `tag?: References`. */
// oxlint-disable-next-line typescript/no-empty-object-type -- merging declarations needs an interface
export interface ReferencesTo {}

/**
 * What every feature can bring. One that later features follow adds its hooks in its own `feature.ts`:
 *
 *     declare module '../frame/feature.ts' {
 *       interface Feature { onAccountRestored?: (scope: Scope, accountId: string) => Promise<void> }
 *     }
 *
 * They run inside the request's transaction, in the order of the features' list, and hear of a bulk write once, with
 * every id: never query for each.
 */
export interface Feature {
  name: string;
  /** SQL by name. Each runs once, in the order written; a released one is never edited. */
  migrations?: Record<string, string>;
  /** What whoever shows such records reloads after a write to a table. One that nobody sees has none. */
  topics?: { [Table in keyof Tables]?: readonly Topic[] };
  /** Tables that belong to no household. Every other table must have a `householdId` column. */
  sharedTables?: (keyof Tables)[];
  resolvers?: Resolvers;
  /** Queries and mutations that wait for another service. */
  slowFields?: SlowFields;
  routes?: Route[];
  /** By path. */
  sockets?: Record<string, SocketHandler>;
  /** Slow or timed work, which `scope.schedule(job, data)` queues. */
  jobs?: Job<never>[];
  /** The treatments that the flag service gives unless its table says otherwise. */
  flags?: Record<string, Flag>;
  /** Those that follow from the server's settings, whatever its table says. */
  settledFlags?: (settings: Settings) => Record<string, Flag>;
  /** Runs at each start, before the first request, for changes to stored rows that a migration's SQL can't make. */
  start?: (services: Services) => Promise<void>;
  /** Gives every new household its defaults. */
  setUpHousehold?: (scope: Scope) => Promise<void>;
  addSample?: (scope: Scope, sample: Sample) => Promise<void>;
  /** Runs after every feature's `addSample`, for what follows from a later feature's share. */
  finishSample?: (scope: Scope, sample: Sample) => Promise<void>;
  /** Runs before each GraphQL operation of a household, for work that has come due by the clock. Keep it cheap. */
  catchUp?: (context: Context) => Promise<void>;
  references?: ReferencesTo;
}
