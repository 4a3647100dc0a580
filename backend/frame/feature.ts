import type { GraphQLResolveInfo } from 'graphql';
import type { Updateable } from 'kysely';
import type {
  AccountFilters,
  CreateTransactionMutationInput,
  Resolvers as SchemaResolvers,
  UpdateAccountMutationInput,
} from '../generated/resolvers.ts';
import type { Context, Scope, Services } from './context.ts';
import type { Job } from './jobs.ts';
import type { markup } from './page.ts';
import type { Random } from './random.ts';
import type { Route } from './rest.ts';
import type { SocketHandler } from './sockets.ts';
import type { Row, Tables } from './tables.ts';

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
  /** With goals of the kind that came before savings goals. */
  earlierGoals?: boolean;
  /** Puts the household's own names into a text about Alex and Sam Morgan. */
  named: (text: string) => string;
}

/** Why transactions arrive, change or go. The sample's history counts as a first import. */
export type Cause = 'byHand' | 'refresh' | 'firstImport' | 'historyDeletion';

/** What became of a connection to an institution. A deleted one can still be read. */
export type ConnectionEvent = 'broken' | 'repaired' | 'disabled' | 'deleted';

/** How a feature deals with its records that refer to another feature's, once that one is to be deleted. */
export interface References {
  /** How many there are, for the question that comes before a deletion. */
  count: (scope: Scope, id: string) => Promise<number>;
  /** Hands them to the record that takes the other's place. Without one, they let go of it. */
  move: (scope: Scope, id: string, successorId?: string) => Promise<void>;
}

/** The savings goal that transactions are to belong to. */
export interface GoalChoice {
  /** Null for none. */
  goalId: string | null;
  /** The account with the goal's money, wherever the transactions were paid from. */
  accountId?: string | null;
  /** The same, but only for spending from accounts that hold none of it. */
  reconciliationAccountId?: string | null;
}

export interface Feature {
  name: string;
  /** SQL by name. Each runs once, in the order written; a released one is never edited. */
  migrations?: Record<string, string>;
  /** Tables that belong to no household. Every other table must have a `householdId` column. */
  sharedTables?: (keyof Tables)[];
  resolvers?: Resolvers;
  routes?: Route[];
  /** By path. */
  sockets?: Record<string, SocketHandler>;
  /** Slow or timed work, which `scope.schedule(job, data)` queues. */
  jobs?: Job<never>[];
  /** The treatments that the flag service gives unless its table says otherwise. */
  flags?: Record<string, Flag>;
  /** Runs at each start, before the first request, for changes to stored rows that a migration's SQL can't make. */
  start?: (services: Services) => Promise<void>;
  /** Gives every new household its defaults. */
  setUpHousehold?: (scope: Scope) => Promise<void>;
  addSample?: (scope: Scope, sample: Sample) => Promise<void>;
  /** Runs after every feature's `addSample`, for what follows from a later feature's share. */
  finishSample?: (scope: Scope, sample: Sample) => Promise<void>;
  /** A form on the mailbox page, for mails that would come in from outside. */
  mailboxForm?: (services: Services) => ReturnType<typeof markup>;
  /** Runs before each GraphQL operation of a household, for work that has come due by the clock. Keep it cheap. */
  catchUp?: (scope: Scope) => Promise<void>;

  // How a feature follows what earlier ones do. All run inside the request's transaction, in the order of the features'
  // list, and hear of a bulk write once, with every id: never query for each.
  onTransactionsAdded?: (scope: Scope, ids: string[], cause: Cause) => Promise<void>;
  /** Somebody entered a transaction: for what the input says beyond the transaction's own columns. */
  onTransactionCreated?: (scope: Scope, id: string, input: CreateTransactionMutationInput) => Promise<void>;
  onTransactionsChanged?: (
    scope: Scope,
    ids: string[],
    changes: Updateable<Tables['transaction']>,
    cause: Cause,
  ) => Promise<void>;
  /** Their rows can still be read. */
  beforeTransactionsDeleted?: (scope: Scope, ids: string[], cause: Cause) => Promise<void>;
  /** An account has another owner or business now. Absent is what stayed. */
  onAccountReassigned?: (
    scope: Scope,
    accountId: string,
    changes: Pick<Updateable<Tables['account']>, 'ownerUserId' | 'businessEntityId'>,
  ) => Promise<void>;
  /** An account was updated: for what the input says beyond the account's own columns. */
  onAccountUpdated?: (scope: Scope, accountId: string, input: UpdateAccountMutationInput) => Promise<void>;
  /** A deleted account is back, with its transactions. */
  onAccountRestored?: (scope: Scope, accountId: string) => Promise<void>;
  /** A connection needs a new login, has had one, or has come to its end. */
  onConnectionChanged?: (scope: Scope, credentialId: string, event: ConnectionEvent) => Promise<void>;
  /** A credit report has brought bills that weren't known. */
  onBillsReported?: (scope: Scope, liabilityIds: string[]) => Promise<void>;
  /** Applies the filters of accounts that ask about this feature's records. */
  filterAccounts?: (scope: Scope, accounts: Row<'account'>[], filters: AccountFilters) => Promise<Row<'account'>[]>;
  /** An account's balance, on whatever day, or what decides how it is shown may be another now, or it was closed. */
  onAccountChanged?: (scope: Scope, accountId: string) => Promise<void>;
  /** Somebody chose the savings goal of some transactions, or took it away. */
  onGoalChosen?: (scope: Scope, ids: string[], choice: GoalChoice) => Promise<void>;
  references?: {
    [
      Table in 'account' | 'businessEntity' | 'category' | 'categoryGroup' | 'merchant' | 'savingsGoal' | 'tag' | 'user'
    ]?: References;
  };
}
