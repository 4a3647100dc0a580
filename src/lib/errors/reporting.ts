import { CombinedGraphQLErrors, LinkError } from '@apollo/client/errors';

import { APIError, type GraphQlError, NETWORK_FAILURE_MESSAGE } from './errors';
import { addBreadcrumb, captureException } from './errorService';

/** Reports an error; a refused REST call counts as a warning only. */
export function logAPIError(error: unknown) {
  captureException(error, { level: error instanceof APIError ? 'warning' : 'error' });
}

/** Reports a failed operation, grouped by its name. A lost connection only leaves a breadcrumb. */
export function handleGraphQlError(error: GraphQlError) {
  const { operationName, errorResponse } = error;
  const { graphQLErrors, networkError } = errorResponse;

  if (!graphQLErrors?.length && networkError?.message === NETWORK_FAILURE_MESSAGE) {
    addBreadcrumb({
      message: 'Graphql network error',
      level: 'warning',
      data: { operationName, graphqlErrors: graphQLErrors, networkError: networkError.message },
    });
    return;
  }
  captureException(
    error,
    operationName ? { transaction: operationName, fingerprint: ['{{ default }}', operationName] } : undefined,
  );
}

/** Reports what a mutation threw, except the client's own failures: its error link saw those. */
export function captureGraphQlMutationError(error: unknown) {
  if (!CombinedGraphQLErrors.is(error) && !LinkError.is(error)) captureException(error);
}
