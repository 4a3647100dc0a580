import { CombinedGraphQLErrors } from '@apollo/client';
import { GraphQlMutationError } from '@/lib/errors/errors';

export interface RefreshFailure {
  code: string | null;
  /** The server's own words, when it refused in the payload. */
  message?: string;
}

/** Why a request for a refresh came to nothing. */
export function getRefreshFailure(error: unknown): RefreshFailure {
  if (error instanceof GraphQlMutationError) {
    return { code: error.code ?? null, message: error.errors.message ?? undefined };
  }
  const code = CombinedGraphQLErrors.is(error) ? error.errors[0]?.extensions?.code : undefined;
  return { code: typeof code === 'string' ? code : null };
}
