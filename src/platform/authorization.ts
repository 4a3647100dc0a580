import { AuthRequest, CodeChallengeMethod, type AuthSessionResult } from 'expo-auth-session';

interface AuthorizationRequest {
  authorizationEndpoint: string;
  clientId: string;
  redirectUri: string;
  scopes: string[];
  extraParams?: Record<string, string>;
}

export interface Authorization {
  code: string;
  codeVerifier: string;
}

/** An OAuth request for a code, protected by PKCE and a `state`. Both ways to an answer give nothing for a refusal. */
export async function createAuthorization({ authorizationEndpoint, ...config }: AuthorizationRequest) {
  const request = new AuthRequest({ ...config, codeChallengeMethod: CodeChallengeMethod.S256 });
  const url = await request.makeAuthUrlAsync({ authorizationEndpoint });

  function read(result: AuthSessionResult): Authorization | undefined {
    if (result.type === 'cancel' || result.type === 'dismiss') return undefined;
    const { code } = result.type === 'success' ? result.params : {};
    if (code && request.codeVerifier) return { code, codeVerifier: request.codeVerifier };
    if (result.type === 'error' && result.error?.code === 'access_denied') return undefined;
    // Without the answer, which may hold a code.
    throw new Error('The authorization failed.');
  }

  return {
    url,
    /** Shows the page in a browser session of the system. */
    prompt: async () => read(await request.promptAsync({ authorizationEndpoint })),
    /** Reads the address to which a page that the app shows itself would have returned. */
    readReturnUrl: (returnUrl: string) => read(request.parseReturnUrl(returnUrl)),
  };
}
