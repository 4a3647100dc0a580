/*
 * Keeps Google sign-in off in browsers: support resolves to false, signing in rejects, revoking
 * does nothing.
 */
import type { GoogleSignIn } from './googleSignIn';

export const googleSignIn: GoogleSignIn = {
  isSupported: () => Promise.resolve(false),
  signIn: () => Promise.reject(new Error('Platform does not support Google authentication: web')),
  revoke: () => Promise.resolve(),
};
