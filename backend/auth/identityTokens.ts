import { createLocalJWKSet, createRemoteJWKSet, jwtVerify, type JSONWebKeySet, type JWTVerifyGetKey } from 'jose';
import { Refusal } from '../frame/refusal.ts';
import type { ProviderName, ProviderSettings, Settings } from '../settings.ts';

const STAND_IN_PREFIX = 'stand-in:';

const ISSUERS: Record<ProviderName, string[]> = {
  apple: ['https://appleid.apple.com'],
  google: ['https://accounts.google.com', 'accounts.google.com'],
};

export interface ProviderIdentity {
  subject: string;
  /** Verified by the provider, in lower case. */
  email: string;
  name?: string;
}

const keySets = new WeakMap<ProviderSettings, JWTVerifyGetKey>();

function keySetOf(provider: ProviderSettings) {
  const keySet =
    keySets.get(provider) ??
    (provider.keys.startsWith('https://')
      ? createRemoteJWKSet(new URL(provider.keys))
      : createLocalJWKSet(JSON.parse(provider.keys) as JSONWebKeySet));
  keySets.set(provider, keySet);
  return keySet;
}

/** Whom an identity token names, once its signature, issuer, audience and expiry hold. */
export async function verifyIdentityToken(
  settings: Settings,
  name: ProviderName,
  token: string,
  now: Date,
): Promise<ProviderIdentity> {
  if (settings.standIns && token.startsWith(STAND_IN_PREFIX)) {
    return { subject: token, email: token.slice(STAND_IN_PREFIX.length).toLowerCase() };
  }
  const provider = settings.providers[name];
  if (!provider) throw new Refusal("This way of signing in isn't set up on this server.");

  const verified = await jwtVerify(token, keySetOf(provider), {
    issuer: ISSUERS[name],
    audience: provider.audiences,
    algorithms: ['RS256', 'ES256'],
    requiredClaims: ['exp'],
    currentDate: now,
  }).catch(() => undefined);
  const { sub, email, email_verified, name: personName } = verified?.payload ?? {};
  // Apple sends `email_verified` as a text.
  if (!sub || typeof email !== 'string' || String(email_verified) !== 'true') {
    throw new Refusal("We couldn't confirm who you are. Please try again.");
  }
  return { subject: sub, email: email.toLowerCase(), name: typeof personName === 'string' ? personName : undefined };
}
