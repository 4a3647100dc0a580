import type { Feature } from '@/app/feature';
import { revokeGoogleUserSessionIfNecessary } from '@/lib/auth/google';
import { onLogout } from '@/state/listeners';
import * as routes from './routes';

export const auth = {
  routes,
  addListeners: () => onLogout(revokeGoogleUserSessionIfNecessary),
} satisfies Feature;
