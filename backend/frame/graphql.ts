import { maxAliasesPlugin } from '@escape.tech/graphql-armor-max-aliases';
import { maxDepthPlugin } from '@escape.tech/graphql-armor-max-depth';
import { maxTokensPlugin } from '@escape.tech/graphql-armor-max-tokens';
import {
  execute,
  getOperationAST,
  GraphQLError,
  NoSchemaIntrospectionCustomRule,
  OperationTypeNode,
  type ExecutionArgs,
  type ExecutionResult,
  type GraphQLSchema,
} from 'graphql';
import { createYoga, type Plugin } from 'graphql-yoga';
import { DEFAULT_ERROR_MESSAGE } from '../../common/rules/texts.ts';
import type { Topic } from '../../common/rules/topics.ts';
import type { Completions } from './alikeRows.ts';
import { answerOnce } from './answeredWrites.ts';
import {
  createContext,
  runPart,
  runVisit,
  type Arrival,
  type Caller,
  type Context,
  type Services,
  type Visit,
} from './context.ts';
import { readMoment, tellOfChange } from './householdChanges.ts';
import type { OperationContext } from './mutations.ts';
import { asRefusal, blockedHouseholdRefusal, demoHouseholdRefusal, shutOutRefusal, type Refusal } from './refusal.ts';
import { withPrice, type RequestCost } from './requestCost.ts';
import { waitForSlowFields } from './slowFields.ts';
import { createLane, inTurn } from './turns.ts';

/** The largest of the app's documents has under 400. To check one takes time by the square. */
const MAX_TOKENS = 2000;

interface OperationArrival extends Arrival {
  caller: Caller;
  forcedRefusal?: Refusal;
  /** A mutation that comes again under the same key is answered as before, and not done again. */
  idempotencyKey?: string;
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
  if (refusal) {
    return new GraphQLError(refusal.message, {
      ...place,
      extensions: { code: refusal.options.code, isRefusal: true },
    });
  }
  if (located && (cause instanceof GraphQLError || !located.path)) return located;
  console.error(`A GraphQL operation failed at ${located?.path?.join('.') ?? 'its start'}:`, cause);
  return new GraphQLError(DEFAULT_ERROR_MESSAGE, { ...place, extensions: { code: 'INTERNAL_SERVER_ERROR' } });
}

/** Lets every feature do what has come due. One that fails must not shut the household out. */
async function catchUp(context: Context) {
  for (const { name, catchUp } of context.services.features) {
    if (!catchUp) continue;
    await runPart(context, catchUp).catch((error: unknown) => console.error(`${name} could not catch up:`, error));
  }
}

/** Runs an operation as one transaction: a query sees one state, and a mutation with errors changes nothing. */
async function runOperation(
  services: Services,
  arrival: OperationArrival,
  args: ExecutionArgs,
): Promise<ExecutionResult> {
  const { caller, forcedRefusal, idempotencyKey } = arrival;
  const operation = getOperationAST(args.document, args.operationName);
  const isMutation = operation?.operation === OperationTypeNode.MUTATION;
  if (caller.isShutOut) throw shutOutRefusal();
  if (caller.isBlocked) throw blockedHouseholdRefusal();
  if (isMutation && caller.isDemo) throw demoHouseholdRefusal();
  if (!isMutation && forcedRefusal) throw forcedRefusal;

  const finishes = forcedRefusal ? undefined : await waitForSlowFields(services, arrival, args, operation);
  const answer = async (visit: Visit) => {
    const context = createContext(visit, caller);
    // To write, a query would have to wait for the end of a write that has itself caught up.
    if (isMutation || !services.isChanging(caller.householdId)) await catchUp(context);
    const cost: RequestCost = { total: 0, isWriting: isMutation };
    const completions: Completions = new Map();
    const contextValue: OperationContext = {
      ...context,
      db: withPrice(context.db, cost),
      unscopedDb: withPrice(context.unscopedDb, cost),
      forcedRefusal,
      finishes,
      cost,
      completions,
    };
    const run = async () => {
      const result = await execute({ ...args, contextValue });
      for (const [name, complete] of completions) {
        const { data } = result;
        if (data?.[name]) data[name] = await inTurn((cost.lane ??= createLane()), () => complete(data[name]));
      }
      if (cost.refusal) throw cost.refusal;
      if (isMutation && result.errors) throw new FailedMutation(result.errors);
      return result;
    };
    if (!isMutation || !idempotencyKey) return run();
    const request = [args.document.loc?.source.body, args.operationName, args.variableValues];
    return answerOnce(context, idempotencyKey, request, run);
  };
  const changed = new Set<Topic>();
  const { extensions, ...result } = await runVisit(services, arrival, answer, { isReading: !isMutation, changed });
  tellOfChange(services, { ...caller, isUnasked: !isMutation }, changed);
  return isMutation ? { ...result, extensions: { changed: [...changed], ...extensions } } : result;
}

export function createGraphQl(services: Services, schema: GraphQLSchema) {
  const transactions: Plugin<{ arrival: OperationArrival }> = {
    onExecute({ args: { contextValue }, setExecuteFn }) {
      setExecuteFn(async (args: ExecutionArgs): Promise<ExecutionResult> => {
        const readAt = readMoment();
        try {
          const { data, errors, extensions } = await runOperation(services, contextValue.arrival, args);
          return { data, ...(errors && { errors: errors.map(presentError) }), extensions: { ...extensions, readAt } };
        } catch (error) {
          return { data: null, errors: (error instanceof FailedMutation ? error.errors : [error]).map(presentError) };
        }
      });
    },
  };
  const nestingIsLimited: Plugin = {
    onParse({ parseFn, setParseFn }) {
      setParseFn((...args) => {
        try {
          return parseFn(...args) as unknown;
        } catch (error) {
          // The parser calls itself for each bracket within another, until there is no room for one more call.
          throw error instanceof RangeError ? new GraphQLError('This request is nested too deeply.') : error;
        }
      });
    },
  };
  // What it answers has no price, and the app never asks for it.
  const schemaIsPrivate: Plugin = {
    onValidate: ({ addValidationRule }) => addValidationRule(NoSchemaIntrospectionCustomRule),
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
      maxTokensPlugin({ n: MAX_TOKENS }),
      maxDepthPlugin({ n: 15, flattenFragments: true }),
      maxAliasesPlugin({ n: 50 }),
      nestingIsLimited,
      schemaIsPrivate,
      transactions,
      subscriptionsNeedTheSocket,
    ],
    // Origins and the size of a body are checked before a request gets here, and `presentError` masks.
    cors: false,
    maxRequestBodySize: false,
    maskedErrors: false,
    multipart: false,
    graphiql: false,
    landingPage: false,
    logging: false,
  });
}

export type GraphQlServer = ReturnType<typeof createGraphQl>;
