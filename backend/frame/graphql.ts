import { maxAliasesPlugin } from '@escape.tech/graphql-armor-max-aliases';
import { maxDepthPlugin } from '@escape.tech/graphql-armor-max-depth';
import { maxTokensPlugin } from '@escape.tech/graphql-armor-max-tokens';
import {
  execute,
  getOperationAST,
  GraphQLError,
  OperationTypeNode,
  type ExecutionArgs,
  type ExecutionResult,
  type GraphQLSchema,
} from 'graphql';
import { createYoga, type Plugin } from 'graphql-yoga';
import { createContext, runVisit, type Arrival, type Caller, type Services } from './context.ts';
import type { OperationContext } from './mutations.ts';
import { asRefusal, blockedHouseholdRefusal, demoHouseholdRefusal, type Refusal } from './refusal.ts';

export const GENERAL_ERROR_MESSAGE = 'Sorry, something went wrong. Please try again.';

interface OperationArrival extends Arrival {
  caller: Caller;
  forcedRefusal?: Refusal;
}

/** Ends the transaction of a mutation whose answer has errors. */
class FailedMutation extends Error {
  readonly errors: readonly GraphQLError[];

  constructor(errors: readonly GraphQLError[]) {
    super('The mutation failed');
    this.errors = errors;
  }
}

/** What the caller may know of an error. Anything unforeseen goes to the log and is told in general words. */
export function presentError(error: unknown): GraphQLError {
  const located = error instanceof GraphQLError ? error : undefined;
  const cause = located?.originalError ?? error;
  const place = { nodes: located?.nodes, path: located?.path };
  const refusal = asRefusal(cause);
  if (refusal) return new GraphQLError(refusal.message, { ...place, extensions: { code: refusal.options.code } });
  if (located && (cause instanceof GraphQLError || !located.path)) return located;
  console.error(`A GraphQL operation failed at ${located?.path?.join('.') ?? 'its start'}:`, cause);
  return new GraphQLError(GENERAL_ERROR_MESSAGE, { ...place, extensions: { code: 'INTERNAL_SERVER_ERROR' } });
}

/** Runs an operation as one transaction: a query sees one state, and a mutation with errors changes nothing. */
async function runOperation(services: Services, arrival: OperationArrival, args: ExecutionArgs) {
  const { caller, forcedRefusal } = arrival;
  const isMutation = getOperationAST(args.document, args.operationName)?.operation === OperationTypeNode.MUTATION;
  if (caller.isBlocked) throw blockedHouseholdRefusal();
  if (isMutation && caller.isDemo) throw demoHouseholdRefusal();
  if (!isMutation && forcedRefusal) throw forcedRefusal;

  return runVisit(services, arrival, async (visit) => {
    const contextValue: OperationContext = { ...createContext(visit, caller), forcedRefusal };
    for (const feature of services.features) await feature.catchUp?.(contextValue);
    const result = await execute({ ...args, contextValue });
    if (isMutation && result.errors) throw new FailedMutation(result.errors);
    return result;
  });
}

export function createGraphQl(services: Services, schema: GraphQLSchema) {
  const transactions: Plugin<{ arrival: OperationArrival }> = {
    onExecute({ args: { contextValue }, setExecuteFn }) {
      setExecuteFn(async (args: ExecutionArgs): Promise<ExecutionResult> => {
        try {
          const { data, errors } = await runOperation(services, contextValue.arrival, args);
          return errors ? { data, errors: errors.map(presentError) } : { data };
        } catch (error) {
          return { data: null, errors: (error instanceof FailedMutation ? error.errors : [error]).map(presentError) };
        }
      });
    },
  };
  const subscriptionsNeedTheSocket: Plugin = {
    onSubscribe({ context, setResultAndStopExecution }) {
      if ('arrival' in context) {
        setResultAndStopExecution({ errors: [new GraphQLError('Subscriptions are served at /subscriptions.')] });
      }
    },
  };

  return createYoga<{ arrival: OperationArrival }>({
    schema,
    plugins: [
      maxTokensPlugin({ n: 10_000 }),
      maxDepthPlugin({ n: 15, flattenFragments: true }),
      maxAliasesPlugin({ n: 50 }),
      transactions,
      subscriptionsNeedTheSocket,
    ],
    // Origins and the size of a body are checked before a request gets here, and `presentError` masks.
    cors: false,
    maskedErrors: false,
    multipart: false,
    graphiql: false,
    landingPage: false,
    logging: false,
  });
}

export type GraphQlServer = ReturnType<typeof createGraphQl>;
