/*
 * Reports Apple sign-in as unsupported in a browser and rejects any attempt.
 */
import type { AppleSignIn } from './appleSignIn';

export const appleSignIn: AppleSignIn = {
  isSupported: () => Promise.resolve(false),
  signIn: () => Promise.reject(new Error('Platform does not support Apple authentication: web')),
};
