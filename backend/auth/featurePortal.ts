import { SignJWT } from 'jose';
import type { Context } from '../frame/context.ts';
import { displayNameOf, readMe } from '../household/members.ts';
import { requireSelf } from './sessions.ts';

/** Signs the member in to the portal for feature requests, or is null where the server's settings name none. */
export async function createPortalToken(context: Context) {
  const { featurePortalKey } = context.services.settings;
  if (!featurePortalKey) return null;
  await requireSelf(context);
  const me = await readMe(context);
  return new SignJWT({ email: me.email, name: displayNameOf(me) })
    .setProtectedHeader({ alg: 'HS256', typ: 'JWT' })
    .setSubject(me.externalId)
    .setIssuedAt()
    .setExpirationTime('2h')
    .sign(new TextEncoder().encode(featurePortalKey));
}
