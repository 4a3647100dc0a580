/*
 * Signs in with Apple on Android through Apple's web flow, which is why it needs the service id,
 * redirect address and nonce that the system prompt on iOS ignores.
 */
import { appleAuthAndroid } from '@invertase/react-native-apple-authentication';

import type { AppleSignIn } from './appleSignIn';

export const appleSignIn: AppleSignIn = {
  isSupported: () => Promise.resolve(appleAuthAndroid.isSupported),
  async signIn({ serviceId, redirectUrl, nonce }) {
    // Has to come before `signIn`, which takes no arguments and uses this configuration.
    appleAuthAndroid.configure({
      clientId: serviceId,
      redirectUri: redirectUrl,
      responseType: appleAuthAndroid.ResponseType.ALL,
      scope: appleAuthAndroid.Scope.ALL,
      nonce,
    });
    try {
      const { id_token = '', user } = await appleAuthAndroid.signIn();
      return {
        identityToken: id_token,
        name: user && { givenName: user.name?.firstName, familyName: user.name?.lastName },
      };
    } catch (error) {
      // Cancelling is an ordinary outcome, told apart by its message; other errors reach the
      // caller.
      if (error instanceof Error && error.message === appleAuthAndroid.Error.SIGNIN_CANCELLED) return undefined;
      throw error;
    }
  },
};
