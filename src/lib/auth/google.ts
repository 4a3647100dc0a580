/*
 * Ties Google sign-in to the settings: without the client ids it needs, it is neither available
 * nor revoked.
 */
import { isIOS } from '@/platform/device';
import { googleSignIn } from '@/platform/googleSignIn';

import { settings } from '../settings';

/**
 * The web id is needed everywhere, and iOS needs its own as well.
 */
const isSetUp = () => Boolean(settings.google.webClientId && (!isIOS || settings.google.iosClientId));

export const isGoogleSignInAvailable = async () => isSetUp() && googleSignIn.isSupported(settings.google);

/** Gives nothing when the person cancels. */
export const getGoogleIdentityToken = () => googleSignIn.signIn(settings.google);

export async function revokeGoogleUserSessionIfNecessary() {
  if (isSetUp()) await googleSignIn.revoke(settings.google);
}
