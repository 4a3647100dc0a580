/*
 * Bundles the auth routes with the listeners that the app connects through `addListeners`.
 */
import type { Feature } from '@/app/feature';
import { revokeGoogleUserSessionIfNecessary } from '@/lib/auth/google';
import { connectNeedOfSession } from '@/lib/rest/refusedToken';
import { layer } from '@/navigation/layer/commands';
import { onLogout } from '@/state/listeners';
import * as routes from './routes';

export const auth = {
  routes,
  addListeners() {
    onLogout(revokeGoogleUserSessionIfNecessary);
    // False only while the reset-password screen is in front. With no front screen the name is
    // undefined, so the answer is true.
    connectNeedOfSession(() => layer.getFrontScreens().at(-1)?.name !== routes.ResetPasswordScreenRoute.routeName);
  },
} satisfies Feature;
