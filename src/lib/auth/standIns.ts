import { isWeb } from '@/platform/device';

import { api } from '../rest/api';

let answer: Promise<boolean> | undefined;

/**
 * Whether plain questions stand in for biometrics, Apple and Google, as a server that is set up for trying the app
 * allows. A phone never asks, so no server can open its lock. No answer counts as no, and is asked for again.
 */
export function areStandInsOn(): Promise<boolean> {
  if (!isWeb) return Promise.resolve(false);
  answer ??= api.get<{ enabled?: unknown } | undefined>('/auth/stand-ins/', { skipAuth: true }).then(
    (body) => body?.enabled === true,
    () => {
      answer = undefined;
      return false;
    },
  );
  return answer;
}

/** The identity token that such a server takes for an address. */
export const makeStandInToken = (email: string) => `stand-in:${email.toLowerCase()}`;
