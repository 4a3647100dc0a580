import { appleSignIn, type AppleName } from '@/platform/appleSignIn';
import { isAndroid } from '@/platform/device';
import { sha256 } from '@/platform/sha256';
import { randomUUID } from '@/platform/uuid';

import { captureException } from '../errors/errorService';
import { settings } from '../settings';

const isSetUp = () => settings.apple.isEnabled && (!isAndroid || Boolean(settings.apple.serviceId));

export const isAppleSignInAvailable = async () => isSetUp() && appleSignIn.isSupported();

export function getNameFromResponse({ givenName, familyName, nickname }: AppleName) {
  const parts = givenName || familyName ? [givenName, familyName] : [nickname];
  return parts.filter(Boolean).join(' ').trim();
}

/** The signature is the server's to check. */
function readNonce(identityToken: string) {
  const payload = identityToken.split('.')[1] ?? '';
  return (JSON.parse(atob(payload.replaceAll('-', '+').replaceAll('_', '/'))) as { nonce?: unknown }).nonce;
}

/** A web sign-in could be handed the token of another one; its nonce, plain or hashed, shows that it is ours. */
async function checkNonce(identityToken: string, nonce: string) {
  const claim = readNonce(identityToken);
  if (claim !== nonce && claim !== (await sha256(nonce))) throw new Error('The Apple token answers another request.');
}

/** Asks Apple who the person is. The token is empty when they cancel; a failure is reported here. */
export async function getAuthenticationDetailsFromPlatform(): Promise<{
  identityToken: string;
  user: { name?: string };
}> {
  const { serviceId, redirectUrl } = settings.apple;
  const nonce = randomUUID();
  try {
    const { identityToken = '', name } = (await appleSignIn.signIn({ serviceId, redirectUrl, nonce })) ?? {};
    if (identityToken && isAndroid) await checkNonce(identityToken, nonce);
    return { identityToken, user: { name: name && getNameFromResponse(name) } };
  } catch (cause) {
    captureException(cause);
    throw new Error('Something went wrong during authentication.', { cause });
  }
}
