import { TOO_MANY_REQUESTS_MESSAGE } from '../../common/rules/signals.ts';
import { BLOCKED_HOUSEHOLD_MESSAGE } from '../../common/rules/texts.ts';

interface RefusalOptions {
  /** The form field that the message belongs under. */
  field?: string;
  /** A member of the schema's `ErrorCode`. */
  code?: string;
  /** Reach the caller as a GraphQL error even where the document selects the payload's `errors`. */
  asGraphQlError?: boolean;
  /** The HTTP status of a route's answer, where it isn't 400. */
  status?: number;
}

/**
 * A request that the server won't carry out, in words for the person who made it. Throwing one undoes the writes of
 * the mutation or route; the frame turns it into the payload's `errors`, a GraphQL error or a 400 answer.
 */
export class Refusal extends Error {
  readonly options: RefusalOptions;

  constructor(message: string, options: RefusalOptions = {}) {
    super(message);
    this.options = options;
  }
}

/** `found(await query.executeTakeFirst(), 'tag')` gives the row or refuses. */
export function found<T>(record: T | null | undefined, what: string): T {
  if (record === null || record === undefined) throw new Refusal(`This ${what} could not be found.`);
  return record;
}

export const tooManyRequests = ({ asGraphQlError = true } = {}) =>
  new Refusal(TOO_MANY_REQUESTS_MESSAGE, { code: 'TOO_MANY_REQUESTS', asGraphQlError });

/** The one status of a refusal that may not hold a moment later. */
export const TOOK_TOO_LONG = 503;

export const tookTooLong = () =>
  new Refusal('This took too long, and nothing was changed. Please try again.', { status: TOOK_TOO_LONG });

export const demoHouseholdRefusal = () =>
  new Refusal("This can't be changed in the demo household.", {
    code: 'DEMO_HOUSEHOLD_ACTION_BLOCKED',
    asGraphQlError: true,
  });

export const blockedHouseholdRefusal = () =>
  new Refusal(BLOCKED_HOUSEHOLD_MESSAGE, {
    code: 'SUSPICIOUS_HOUSEHOLD_BLOCKED',
    asGraphQlError: true,
  });

export const shutOutRefusal = () =>
  new Refusal("This user doesn't let you act as them, or no longer does.", {
    code: 'ACT_AS_USER_REFUSED',
    asGraphQlError: true,
  });

/** The refusal that an error stands for, if any. A broken reference means an id that this household doesn't have. */
export function asRefusal(error: unknown) {
  if (error instanceof Refusal) return error;
  return String(error).includes('FOREIGN KEY constraint failed')
    ? new Refusal('Something that this refers to could not be found.')
    : undefined;
}
