/*
 * Importing this module is what registers the listener; it exports nothing.
 */
import { revokeGoogleUserSessionIfNecessary } from '@/lib/auth/google';
import { onLogout } from '@/state/listeners';

onLogout(revokeGoogleUserSessionIfNecessary);
