import type { EventEmitter } from 'node:events';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import {
  getOperationAST,
  GraphQLError,
  OperationTypeNode,
  visit,
  type DocumentNode,
  type GraphQLSchema,
} from 'graphql';
import { useServer as serveGraphQl } from 'graphql-ws/use/ws';
import { WebSocketServer, type WebSocket } from 'ws';
import { createContext, createVisit, type Caller, type Credentials, type Services, type Visit } from './context.ts';
import { MINUTE_MS } from './dates.ts';
import { presentError, type GraphQlServer } from './graphql.ts';
import type { SubscriptionContext } from './householdChanges.ts';
import { baseUrlOf } from './origins.ts';
import { blockedHouseholdRefusal, shutOutRefusal } from './refusal.ts';
import { inTurnOf } from './turns.ts';

/** Far more than a subscription of the app, and few enough to be checked in a moment. */
const MAX_MESSAGE_BYTES = 3000;
/** A tab of the app has three. */
const MAX_SUBSCRIPTIONS = 5;
const MAX_MESSAGES_PER_MINUTE = 200;
/** The tabs of one browser share a session. */
const MAX_SOCKETS_OF_SESSION = 50;
/** Behind a proxy, all members are one peer. */
const MAX_SOCKETS_OF_PEER = 500;
/** Tokens also end without anybody ending them: by age, with their member, or when a household is blocked. */
const CHECK_TOKEN_EVERY_MS = 10_000;
/** Closes a socket whose caller may not have it, as the protocol of the subscriptions has it. */
const FORBIDDEN = 4403;
const TOO_MANY_REQUESTS = 4429;

/** Emitted when a log-out or the like is on disk. */
export const SESSIONS_ENDED = 'sessionsEnded';

/**
 * Serves a feature's socket, to whoever opens it. It lasts too long to hold a transaction, so each query of the visit
 * stands for itself.
 */
export type SocketHandler = (socket: WebSocket, visit: Visit, url: URL) => void;

/** The peer may take its time to close its side, and go on sending. */
function end(socket: WebSocket, code: number, reason?: string) {
  socket.removeAllListeners('message');
  socket.close(code, reason);
}

function limitMessages(socket: WebSocket) {
  let count = 0;
  const timer = setInterval(() => (count = 0), MINUTE_MS);
  socket.once('close', () => clearInterval(timer));
  socket.on('message', () => {
    if (++count > MAX_MESSAGES_PER_MINUTE) end(socket, TOO_MANY_REQUESTS, 'Too many messages');
  });
}

function createSocketServer() {
  const server = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE_BYTES });
  return server.on('connection', (socket) => {
    socket.on('error', () => socket.terminate());
    limitMessages(socket);
  });
}

/** Counts what is open, and says whether there may be one more. */
function createCounter(max: number) {
  const counts = new Map<string, number>();
  return function open(owner: string, socket: EventEmitter) {
    const count = counts.get(owner) ?? 0;
    if (count >= max) return false;
    counts.set(owner, count + 1);
    socket.once('close', () => {
      const left = (counts.get(owner) ?? 0) - 1;
      if (left > 0) counts.set(owner, left);
      else counts.delete(owner);
    });
    return true;
  };
}

/** Closes the socket once its caller may not have it any more. */
function endWithAccess(services: Services, socket: WebSocket, credentials: Credentials) {
  const check = () => {
    services.authenticate(credentials).then(
      (caller) => (!caller || caller.isBlocked || caller.isShutOut) && end(socket, FORBIDDEN),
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

/** Each event is answered without a price, so a subscription takes the record that it tells of and no list of others. */
function isModest(document: DocumentNode) {
  let result = true;
  visit(document, {
    Field({ alias, name }) {
      if (alias || name.value === 'messages') result = false;
    },
  });
  return result;
}

function createSubscriptionServer(services: Services, schema: GraphQLSchema, graphQl: GraphQlServer) {
  const server = createSocketServer();
  const openForSession = createCounter(MAX_SOCKETS_OF_SESSION);

  const readParams = ({ token, actAsUserId, heardUntil }: Record<string, unknown> = {}) => ({
    credentials: {
      token: typeof token === 'string' ? token : '',
      actAsUserId: typeof actAsUserId === 'string' ? actAsUserId : undefined,
    },
    heardUntil: typeof heardUntil === 'number' ? heardUntil : undefined,
  });

  function check(query: string) {
    const { parse, validate } = graphQl.getEnveloped({});
    const document = parse(query) as DocumentNode;
    if (!isModest(document)) return { document, errors: [new GraphQLError('This subscription asks for too much.')] };
    return { document, errors: validate(schema, document) as GraphQLError[] };
  }

  serveGraphQl(
    {
      async onConnect({ connectionParams, extra }) {
        const { credentials } = readParams(connectionParams);
        const caller = await services.authenticate(credentials);
        if (!caller || caller.isShutOut || extra.socket.readyState !== extra.socket.OPEN) return false;
        if (!openForSession(caller.sessionId, extra.socket)) {
          extra.socket.close(TOO_MANY_REQUESTS, 'Too many sockets');
          return false;
        }
        endWithAccess(services, extra.socket, credentials);
        return true;
      },
      async onSubscribe({ connectionParams, extra, subscriptions }, _id, { query, operationName, variables }) {
        if (Object.keys(subscriptions).length > MAX_SUBSCRIPTIONS) {
          return [new GraphQLError(`A socket can have ${MAX_SUBSCRIPTIONS} subscriptions at most.`)];
        }
        const { credentials, heardUntil } = readParams(connectionParams);
        const caller = await services.authenticate(credentials);
        if (!caller) return [new GraphQLError('Please sign in.', { extensions: { code: 'AUTHENTICATION_ERROR' } })];
        if (caller.isShutOut) return [presentError(shutOutRefusal())];
        if (caller.isBlocked) return [presentError(blockedHouseholdRefusal())];
        try {
          const { document, errors } = await inTurnOf(caller.householdId, () => check(query));
          if (errors.length > 0) return errors;
          if (getOperationAST(document, operationName)?.operation !== OperationTypeNode.SUBSCRIPTION) {
            return [new GraphQLError('Queries and mutations are served at /graphql.')];
          }
          const contextValue: SubscriptionContext = {
            ...createContext(visitOf(services, extra.request, caller), caller),
            heardUntil,
          };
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
  const openForPeer = createCounter(MAX_SOCKETS_OF_PEER);
  const handlers = new Map(services.features.flatMap((feature) => Object.entries(feature.sockets ?? {})));

  /** False when the path isn't one of the API's. */
  return function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
    const url = URL.parse(`http://localhost${request.url}`);
    const handle = handlers.get(url?.pathname ?? '');
    if (!handle && url?.pathname !== '/subscriptions') return false;
    if (!openForPeer(request.socket.remoteAddress ?? '', socket)) {
      socket.end('HTTP/1.1 429 Too Many Requests\r\nConnection: close\r\n\r\n');
    } else if (url && handle) {
      featureSockets.handleUpgrade(request, socket, head, (client) => {
        featureSockets.emit('connection', client, request);
        handle(client, visitOf(services, request), url);
      });
    } else {
      subscriptions.handleUpgrade(request, socket, head, (client) => subscriptions.emit('connection', client, request));
    }
    return true;
  };
}
