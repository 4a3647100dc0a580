import { ValidationError, type Schema } from 'yup';
import { MAX_BODY_BYTES } from './bodies.ts';
import { createContext, type Caller, type Context, type Transact, type Visit } from './context.ts';
import { parseForm } from './form.ts';
import { blockedHouseholdRefusal, demoHouseholdRefusal, Refusal, shutOutRefusal } from './refusal.ts';

type Method = 'GET' | 'POST' | 'PATCH' | 'DELETE';

/** What is known of a request before its body arrives. */
export interface RequestHead {
  /** The values of the path's `:name` segments. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: Headers;
  /** Absent while signed out. */
  caller?: Caller;
  /** The address that the request came from. Behind a proxy everybody has the proxy's. */
  peer: string;
}

export interface RestRequest extends RequestHead {
  body: Buffer<ArrayBuffer>;
}

/**
 * Refuses whoever may not send the request, before a byte of its body is taken. Gives a name for the sender, under which
 * all that they send at once is counted.
 */
export type Admit = (transact: Transact<Visit>, head: RequestHead) => string | Promise<string>;

/**
 * Gives a `Response`, a value to be sent as JSON, or nothing for 204. What it wrote is kept whatever it returns, and
 * undone when it throws.
 */
export type Handler<Given> = (given: Given, request: RestRequest) => unknown;

interface RouteOptions {
  maxBodyBytes?: number;
  /** Unless it says otherwise, anybody may send to the route. */
  admit?: Admit;
  /** Other machines are told that there is no such path, unless the route has an answer for them. */
  thisMachineOnly?: boolean;
  answerElsewhere?: () => Response;
}

export interface Route extends RouteOptions {
  maxBodyBytes: number;
  admit: Admit;
  method: Method;
  path: string;
  handle: Handler<Transact<Visit>>;
}

export const json = (body: unknown, status = 200) =>
  new Response(JSON.stringify(body), { status, headers: { 'content-type': 'application/json' } });

export function refusalResponse({ message, options: { field, code, status = 400 } }: Refusal) {
  if (field) return json({ [field]: [message] }, status);
  return json({ detail: message, error_code: code }, code === 'TOO_MANY_REQUESTS' ? 429 : status);
}

export function requireCaller({ caller }: Pick<RequestHead, 'caller'>) {
  if (!caller) throw new Refusal('Please sign in.', { status: 401 });
  return caller;
}

interface Allowances {
  allowDemo?: boolean;
  allowBlocked?: boolean;
}

const inOneTransaction =
  <Given>(handle: Handler<Given>): Handler<Transact<Given>> =>
  (transact, request) =>
    transact((given) => handle(given, request));

/**
 * A route that waits for something slow, such as the hash of a password. Everybody would wait along with a transaction,
 * so it opens short ones before and after. Whatever it read in one may have changed by the next.
 */
export function slowRoute(
  method: Method,
  path: string,
  handle: Handler<Transact<Visit>>,
  options?: RouteOptions,
): Route {
  return { method, path, handle, maxBodyBytes: MAX_BODY_BYTES, admit: (_, { peer }) => peer, ...options };
}

/** A slow route for signed-in members, with the same rules as `memberRoute`. */
export function slowMemberRoute(
  method: Method,
  path: string,
  handle: Handler<Transact<Context>>,
  { allowDemo = method === 'GET', allowBlocked = false, ...options }: RouteOptions & Allowances = {},
): Route {
  function requireMember(head: RequestHead) {
    const caller = requireCaller(head);
    if (caller.isShutOut) throw shutOutRefusal();
    if (caller.isBlocked && !allowBlocked) throw blockedHouseholdRefusal();
    if (caller.isDemo && !allowDemo) throw demoHouseholdRefusal();
    return caller;
  }
  const handleMember: Handler<Transact<Visit>> = (transact, request) => {
    const caller = requireMember(request);
    return handle((work) => transact((visit) => work(createContext(visit, caller))), request);
  };
  const admit: Admit = (_, head) => requireMember(head).userId;
  return slowRoute(method, path, handleMember, { admit, ...options });
}

/** A route that anybody may call. */
export const publicRoute = (method: Method, path: string, handle: Handler<Visit>, options?: RouteOptions) =>
  slowRoute(method, path, inOneTransaction(handle), options);

/** A route for signed-in members. Demo households may only read, and blocked ones nothing, unless it says otherwise. */
export const memberRoute = (
  method: Method,
  path: string,
  handle: Handler<Context>,
  options?: RouteOptions & Allowances,
) => slowMemberRoute(method, path, inOneTransaction(handle), options);

/** The request's JSON body in the shape of the schema; anything else is refused under the name of its field. */
export function readBody<Body>({ body }: RestRequest, schema: Schema<Body>): Body {
  try {
    return schema.validateSync(body.length > 0 ? JSON.parse(body.toString()) : {}, { stripUnknown: true });
  } catch (error) {
    if (!(error instanceof ValidationError) || !error.path) throw new Refusal('The request could not be read.');
    // Yup's own words for a wrong type repeat the value, which may be a secret.
    throw new Refusal(error.type === 'typeError' ? 'This value is not valid.' : error.message, { field: error.path });
  }
}

/** The request's fields and files. */
export const readForm = ({ body, headers }: RestRequest) => parseForm(body, headers.get('content-type') ?? '');

export const toSegments = (path: string) => path.split('/').filter(Boolean);

/** Finds the route of a request. A closing slash makes no difference. */
export function createRouter(routes: Route[]) {
  const patterns = routes.map((route) => ({ route, pattern: toSegments(route.path) }));
  return (method: string | undefined, path: string) => {
    const segments = toSegments(path);
    const match = patterns.find(
      ({ route, pattern }) =>
        route.method === method &&
        pattern.length === segments.length &&
        pattern.every((part, index) => part.startsWith(':') || part === segments[index]),
    );
    if (!match) return undefined;
    const params = match.pattern.flatMap((part, index) =>
      part.startsWith(':') ? [[part.slice(1), segments[index] ?? ''] as const] : [],
    );
    return { route: match.route, params: Object.fromEntries(params) };
  };
}
