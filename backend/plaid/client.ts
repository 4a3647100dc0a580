import { Agent as HttpAgent } from 'node:http';
import { Agent as HttpsAgent } from 'node:https';
import type { PlaidApi } from 'plaid';
import { Refusal } from '../frame/refusal.ts';
import type { PlaidSettings } from '../settings.ts';

const TIMEOUT_MS = 30_000;

/** An error that Plaid answers. */
interface Fault {
  error_code?: string;
  error_type?: string;
  request_id?: string;
}

/** A failed request to Plaid. It holds nothing but Plaid's own codes. */
export class PlaidFailure extends Error {
  /** "NO_ANSWER" where Plaid gave none of its own. */
  readonly code: string;
  readonly type?: string;

  constructor({ error_code: code = 'NO_ANSWER', error_type: type, request_id: requestId }: Fault = {}) {
    super(`Plaid: ${code}${requestId ? ` (request ${requestId})` : ''}`);
    this.name = 'PlaidFailure';
    this.code = code;
    this.type = type;
  }
}

const isCode = (value: unknown) => typeof value === 'string' && /^[\w-]{1,80}$/.test(value);

/** Keeps what looks like a code. Whatever else an answer holds may repeat what was sent. */
function readFault(error: unknown): Fault {
  const data = (error as { response?: { data?: Record<string, unknown> } } | undefined)?.response?.data;
  return Object.fromEntries(
    ['error_code', 'error_type', 'request_id'].flatMap((name) => (isCode(data?.[name]) ? [[name, data?.[name]]] : [])),
  );
}

/** Opens a connection for each request. A kept one may be closed at the other end just when a request goes out. */
const AGENTS = { httpAgent: new HttpAgent({ keepAlive: false }), httpsAgent: new HttpsAgent({ keepAlive: false }) };

/** The client is large, so only a server with keys ever reads it. */
export const loadClient = () => import('plaid');

export type Ask = <Answer>(
  call: (api: PlaidApi, options: { signal?: AbortSignal }) => Promise<{ data: Answer }>,
) => Promise<Answer>;

/**
 * The one way to Plaid. The errors of its client hold the keys and tokens that were sent, so none of them gets any further.
 */
export const createAsk =
  ({ clientId, secret, url }: PlaidSettings, signal?: AbortSignal): Ask =>
  async (call) => {
    const { Configuration, PlaidApi } = await loadClient();
    const headers = { 'PLAID-CLIENT-ID': clientId, 'PLAID-SECRET': secret };
    const baseOptions = { ...AGENTS, headers, timeout: TIMEOUT_MS };
    const api = new PlaidApi(new Configuration({ basePath: url, baseOptions }));
    const fault = await call(api, { signal }).then(
      ({ data }) => ({ data }),
      (error: unknown) => readFault(error),
    );
    if ('data' in fault) return fault.data;
    signal?.throwIfAborted();
    throw new PlaidFailure(fault);
  };

/**
 * Plaid's codes for a consent that a member has withdrawn, at Plaid or at the institution. Nothing brings such a
 * connection back.
 */
export const ENDED = new Set(['ITEM_NOT_FOUND', 'USER_PERMISSION_REVOKED']);

/** What to say to whoever waits, by Plaid's code. */
const WORDS: Record<string, string> = {
  NO_ANSWER: "Plaid doesn't answer at the moment. Please try again later.",
  RATE_LIMIT_EXCEEDED: 'Plaid is asked too much at the moment. Please try again in a minute.',
  INVALID_API_KEYS: "Plaid doesn't accept the keys of this server.",
  INVALID_PRODUCT: 'The keys of this server are not for such accounts. Plaid has to grant access to them first.',
  INVALID_ACCESS_TOKEN: 'This connection was made with other keys for Plaid. Delete it, and add the institution again.',
  INVALID_PUBLIC_TOKEN: 'This connection could not be confirmed. Please connect the institution again.',
  INVALID_LINK_TOKEN: 'Plaid’s page has been open for too long. Please connect the institution again.',
  INSTITUTION_DOWN: "This institution doesn't answer at the moment. Please try again later.",
  INSTITUTION_NOT_RESPONDING: "This institution doesn't answer at the moment. Please try again later.",
};

/** Turns Plaid's failure into a refusal for whoever waits. */
export async function orRefuse<Answer>(asked: Promise<Answer>): Promise<Answer> {
  try {
    return await asked;
  } catch (error) {
    if (!(error instanceof PlaidFailure)) throw error;
    console.error(error.message);
    // A limit has the name of what was asked for, and its own type.
    throw new Refusal(WORDS[error.code] ?? WORDS[error.type ?? ''] ?? `Plaid refused this (${error.code}).`);
  }
}
