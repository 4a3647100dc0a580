import { CombinedGraphQLErrors, LinkError, ServerError } from '@apollo/client/errors';
import { isString } from 'es-toolkit';
import type { GraphQLFormattedError } from 'graphql';

import type { ErrorCode } from '@common/generated/graphql';

export const NETWORK_FAILURE_MESSAGE = 'Network request failed';

/** No answer came: the connection is down or the time ran out. Every platform words this differently. */
export class NetworkError extends Error {
  override name = 'NetworkError';

  constructor(cause?: unknown) {
    super(NETWORK_FAILURE_MESSAGE, { cause });
  }
}

/** A refusal's body: a message, a code, or lists of messages by field name. */
type APIErrorData = { detail?: string; error_code?: string; [field: string]: unknown };

/** A failed REST call. `status` is absent, and `data` empty, when no answer came. */
export class APIError extends Error {
  override name = 'APIError';
  readonly status?: number;
  readonly data: APIErrorData;

  constructor({ status, data }: { status?: number; data?: unknown } = {}) {
    const body: APIErrorData = typeof data === 'object' ? { ...data } : {};
    const fallback = status ? `Request failed with status ${status}` : NETWORK_FAILURE_MESSAGE;
    super(typeof body.detail === 'string' ? body.detail : fallback);
    this.status = status;
    this.data = body;
  }
}

type GraphQlErrorResponse = {
  graphQLErrors?: readonly GraphQLFormattedError[];
  networkError?: { message: string };
};

/** A failed GraphQL operation, as it is reported. */
export class GraphQlError extends Error {
  override name = 'GraphQlError';
  readonly operationName?: string;
  readonly errorResponse: GraphQlErrorResponse;

  constructor(operationName: string | undefined, errorResponse: GraphQlErrorResponse) {
    const reason = errorResponse.graphQLErrors?.[0] ?? errorResponse.networkError;
    super(`${operationName ?? 'Operation'} failed: ${reason?.message ?? 'no reason given'}`);
    this.operationName = operationName;
    this.errorResponse = errorResponse;
  }
}

/** The `errors` record of a mutation's payload, with whichever fields the document selects. */
export type PayloadErrors = {
  message?: string | null;
  code?: string | null;
  fieldErrors?: readonly { field?: string | null; messages?: readonly string[] | null }[] | null;
};

/** A write that the server refused in its payload. The message is fit to show. */
export class GraphQlMutationError extends Error {
  override name = 'GraphQlMutationError';
  readonly errors: PayloadErrors;
  readonly code?: string;
  /** The server's own words, if it gave any. */
  readonly reason?: string;

  constructor(errors: PayloadErrors) {
    const fieldMessages = errors.fieldErrors?.flatMap(({ messages }) => messages ?? []);
    const reason = errors.message || fieldMessages?.join('\n') || undefined;
    super(reason ?? 'The change could not be saved.');
    this.errors = errors;
    this.reason = reason;
    this.code = errors.code ?? undefined;
  }
}

/** Input that the app itself refuses; forms show `errorMessage`. */
export class ValidationError extends Error {
  override name = 'ValidationError';
  readonly data: { errorMessage: string };

  constructor(data: { errorMessage: string }) {
    super(data.errorMessage);
    this.data = data;
  }
}

export function firstErrorWithCode(graphQLErrors: readonly GraphQLFormattedError[] | undefined, code: ErrorCode) {
  return graphQLErrors?.find((error) => error.extensions?.code === code);
}

/** Whether a failed request brought no verdict. For the links of the GraphQL client, which hear of nothing else. */
export const isAnswerLost = (error: unknown) => !ServerError.is(error) || error.statusCode >= 500;

/** After a request that was cut, or that broke the server, nobody knows whether the write was done. */
export function isOutcomeUnknown(error: unknown) {
  if (error instanceof APIError) return !error.status || error.status >= 500;
  const isFailedRequest = error instanceof NetworkError || LinkError.is(error);
  return isFailedRequest && !CombinedGraphQLErrors.is(error) && isAnswerLost(error);
}

/** The message of whatever was thrown, when it has one. */
export function getErrorMessage(error: unknown) {
  if (typeof error === 'string') return error || undefined;
  const message = typeof error === 'object' && error && 'message' in error && error.message;
  return message && typeof message === 'string' ? message : undefined;
}

/** What the server said against a request, in words fit to show. Nothing for any other failure. */
export function getRefusalText(error: unknown) {
  if (error instanceof GraphQlMutationError) return error.reason;
  // So come refusals of mutations that have no room for them in their answer. Other errors speak to developers.
  if (CombinedGraphQLErrors.is(error)) return error.errors.find(({ extensions }) => extensions?.isRefusal)?.message;
  if (!(error instanceof APIError)) return undefined;
  const { detail, error_code: _, ...byField } = error.data;
  return [detail ?? Object.values(byField)].flat(2).filter(isString).join('\n') || undefined;
}
