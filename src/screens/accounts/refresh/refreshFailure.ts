import { CombinedGraphQLErrors } from '@apollo/client';
import type { Maybe } from '@common/lib/guards';

export interface RefreshFailure {
  code: string | null;
  /** The server's own words, when it refused in the payload. */
  message?: string;
}

type Payload = { success: boolean; errors?: Maybe<{ code?: Maybe<string>; message?: Maybe<string> }> };

/** Why a request for a refresh came to nothing, or nothing when the server accepted it. */
export function getRefreshFailure(payload: Maybe<Payload>, error: unknown): RefreshFailure | undefined {
  if (payload?.errors) return { code: payload.errors.code ?? null, message: payload.errors.message ?? undefined };
  if (payload?.success) return undefined;
  const code = CombinedGraphQLErrors.is(error) ? error.errors[0]?.extensions?.code : undefined;
  return { code: typeof code === 'string' ? code : null };
}
