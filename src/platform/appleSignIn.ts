import * as Apple from 'expo-apple-authentication';

export type AppleName = { givenName?: string | null; familyName?: string | null; nickname?: string | null };

interface AppleAnswer {
  identityToken: string;
  /** Apple tells it at a person's first sign-in only. */
  name?: AppleName;
}

/** What Apple's web sign-in needs. The system's own prompt needs none of it. */
type AppleWebRequest = { serviceId: string; redirectUrl: string; nonce: string };

export interface AppleSignIn {
  isSupported(): Promise<boolean>;
  /** Gives nothing when the person cancels. */
  signIn(request: AppleWebRequest): Promise<AppleAnswer | undefined>;
}

export const appleSignIn: AppleSignIn = {
  isSupported: () => Apple.isAvailableAsync(),
  async signIn() {
    try {
      const { user, identityToken, fullName } = await Apple.signInAsync({
        requestedScopes: [Apple.AppleAuthenticationScope.FULL_NAME, Apple.AppleAuthenticationScope.EMAIL],
      });
      const state = await Apple.getCredentialStateAsync(user);
      if (state !== Apple.AppleAuthenticationCredentialState.AUTHORIZED)
        throw new Error('The Apple ID is not authorized.');
      return { identityToken: identityToken ?? '', name: fullName ?? undefined };
    } catch (error) {
      if (error instanceof Error && 'code' in error && error.code === 'ERR_REQUEST_CANCELED') return undefined;
      throw error;
    }
  },
};
