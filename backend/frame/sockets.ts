import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { getOperationAST, GraphQLError, OperationTypeNode, type DocumentNode, type GraphQLSchema } from 'graphql';
import { useServer as serveGraphQl } from 'graphql-ws/use/ws';
import { WebSocketServer, type WebSocket } from 'ws';
import { createContext, createVisit, type Caller, type Services, type Visit } from './context.ts';
import { presentError, type GraphQlServer } from './graphql.ts';
import { baseUrlOf } from './origins.ts';
import { blockedHouseholdRefusal } from './refusal.ts';

const MAX_MESSAGE_BYTES = 100_000;
/** Tokens also end without anybody ending them: by age, with their member, or when a household is blocked. */
const CHECK_TOKEN_EVERY_MS = 10_000;
/** Closes a socket whose caller may not have it, as the protocol of the subscriptions has it. */
const FORBIDDEN = 4403;

/** Emitted when a log-out or the like is on disk. */
export const SESSIONS_ENDED = 'sessionsEnded';

/**
 * Serves a feature's socket, to whoever opens it. It lasts too long to hold a transaction, so each query of the visit
 * stands for itself.
 */
export type SocketHandler = (socket: WebSocket, visit: Visit, url: URL) => void;

function createSocketServer() {
  const server = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE_BYTES });
  return server.on('connection', (socket) => socket.on('error', () => socket.terminate()));
}

/** Closes the socket once its token opens nothing any more. */
function endWithToken(services: Services, socket: WebSocket, token: string) {
  const end = () => {
    // The peer may take its time to close its side, and go on sending.
    socket.removeAllListeners('message');
    socket.close(FORBIDDEN);
  };
  const check = () => {
    services.authenticate({ token }).then(
      (caller) => (!caller || caller.isBlocked) && end(),
      () => socket.terminate(),
    );
  };
  const timer = setInterval(check, CHECK_TOKEN_EVERY_MS);
  services.events.on(SESSIONS_ENDED, check);
  socket.once('close', () => {
    clearInterval(timer);
    services.events.off(SESSIONS_ENDED, check);
  });
}

function visitOf(services: Services, request: IncomingMessage, caller?: Caller) {
  const arrival = { baseUrl: baseUrlOf(request, services.settings), caller };
  return createVisit(services, arrival, services.database, (effect) => effect());
}

function createSubscriptionServer(services: Services, schema: GraphQLSchema, graphQl: GraphQlServer) {
  const server = createSocketServer();
  const tokenOf = (params?: Record<string, unknown>) => (typeof params?.token === 'string' ? params.token : '');

  serveGraphQl(
    {
      async onConnect({ connectionParams, extra }) {
        const token = tokenOf(connectionParams);
        if (!(await services.authenticate({ token }))) return false;
        endWithToken(services, extra.socket, token);
        return true;
      },
      async onSubscribe({ connectionParams, extra }, _id, { query, operationName, variables }) {
        const caller = await services.authenticate({ token: tokenOf(connectionParams) });
        if (!caller) return [new GraphQLError('Please sign in.', { extensions: { code: 'AUTHENTICATION_ERROR' } })];
        if (caller.isBlocked) return [presentError(blockedHouseholdRefusal())];
        try {
          const { parse, validate } = graphQl.getEnveloped({});
          const document = parse(query) as DocumentNode;
          const errors = validate(schema, document) as GraphQLError[];
          if (errors.length > 0) return errors;
          if (getOperationAST(document, operationName)?.operation !== OperationTypeNode.SUBSCRIPTION) {
            return [new GraphQLError('Queries and mutations are served at /graphql.')];
          }
          const contextValue = createContext(visitOf(services, extra.request, caller), caller);
          return { schema, document, operationName, variableValues: variables, contextValue };
        } catch (error) {
          return [presentError(error)];
        }
      },
      onNext: (_context, _id, _payload, _args, { data, errors }) =>
        errors && { data, errors: errors.map((error) => presentError(error).toJSON()) },
    },
    server,
  );
  return server;
}

/** The API's WebSockets: GraphQL subscriptions and those of the features. */
export function createSockets(services: Services, schema: GraphQLSchema, graphQl: GraphQlServer) {
  const subscriptions = createSubscriptionServer(services, schema, graphQl);
  const featureSockets = createSocketServer();
  const handlers = new Map(services.features.flatMap((feature) => Object.entries(feature.sockets ?? {})));

  /** False when the path isn't one of the API's. */
  return function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
    const url = URL.parse(`http://localhost${request.url}`);
    const handle = handlers.get(url?.pathname ?? '');
    if (url && handle) {
      featureSockets.handleUpgrade(request, socket, head, (client) => {
        featureSockets.emit('connection', client, request);
        handle(client, visitOf(services, request), url);
      });
    } else if (url?.pathname === '/subscriptions') {
      subscriptions.handleUpgrade(request, socket, head, (client) => subscriptions.emit('connection', client, request));
    } else {
      return false;
    }
    return true;
  };
}
