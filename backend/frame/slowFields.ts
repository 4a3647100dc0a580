import { keyBy } from 'es-toolkit';
import {
  getArgumentValues,
  getVariableValues,
  Kind,
  type ExecutionArgs,
  type FieldNode,
  type GraphQLResolveInfo,
  type OperationDefinitionNode,
} from 'graphql';
import { collectFields } from 'graphql/execution/collectFields.js';
import {
  createContext,
  runVisit,
  type Arrival,
  type Caller,
  type Context,
  type Services,
  type Transact,
} from './context.ts';
import type { Feature } from './feature.ts';

/** What a slow field has before its operation's transaction begins. */
export interface Outset {
  services: Services;
  /** Reads and writes the household in a short transaction of its own. */
  transact: Transact<Context>;
}

/** What is left to do in the operation's transaction, once what took long is known. */
export type Finish<Answer = unknown> = (context: Context) => Answer | Promise<Answer>;

/**
 * Resolves a query or a mutation that waits for another service. Everybody would wait along with the operation's
 * transaction, so the waiting is done before it.
 */
export type SlowField = (outset: Outset, args: never) => Promise<Finish>;

export interface SlowFields {
  Query?: Record<string, SlowField>;
  Mutation?: Record<string, SlowField>;
}

/** By the name that the operation gives each field. */
export type Finishes = ReadonlyMap<string | number, Finish>;

/** The resolvers of slow fields: each does what its waiting has left to do. */
export function toResolvers(fields: Record<string, SlowField>) {
  const resolve = (_: unknown, _args: unknown, context: Context & { finishes?: Finishes }, info: GraphQLResolveInfo) =>
    context.finishes?.get(info.path.key)?.(context);
  return Object.fromEntries(Object.keys(fields).map((name) => [name, resolve]));
}

/** Waits for all that the slow fields of an operation wait for. What fails does so when the field is resolved. */
export async function waitForSlowFields(
  services: Services,
  arrival: Arrival & { caller: Caller },
  args: ExecutionArgs,
  operation: OperationDefinitionNode | null | undefined,
): Promise<Finishes> {
  const { schema, document, variableValues } = args;
  const root = operation && schema.getRootType(operation.operation);
  const slow = collectSlowFields(services.features, root?.name);
  if (!root || slow.size === 0) return new Map();

  const { coerced } = getVariableValues(schema, operation.variableDefinitions ?? [], variableValues ?? {});
  // The execution tells what is wrong with them.
  if (!coerced) return new Map();
  const fragments = document.definitions.filter((definition) => definition.kind === Kind.FRAGMENT_DEFINITION);
  const fragmentsByName = keyBy(fragments, ({ name }) => name.value);
  // As the execution does it: each fragment once, however often it is named.
  const fields = collectFields(schema, fragmentsByName, coerced, root, operation.selectionSet);
  const outset: Outset = {
    services,
    transact: (work) => runVisit(services, arrival, (visit) => work(createContext(visit, arrival.caller))),
  };
  const wait = async (node: FieldNode): Promise<Finish> => {
    try {
      const field = root.getFields()[node.name.value]!;
      return await slow.get(node.name.value)!(outset, getArgumentValues(field, node, coerced) as never);
    } catch (error) {
      return () => {
        throw error;
      };
    }
  };
  const slowNodes = [...fields].flatMap(([key, [node]]) => (node && slow.has(node.name.value) ? [{ key, node }] : []));
  return new Map(await Promise.all(slowNodes.map(async ({ key, node }) => [key, await wait(node)] as const)));
}

const collectSlowFields = (features: Feature[], root?: string) =>
  new Map(features.flatMap(({ slowFields }) => Object.entries(slowFields?.[root as keyof SlowFields] ?? {})));
