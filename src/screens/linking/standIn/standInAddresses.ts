import { getSession } from '@/lib/rest/session';
import { isWeb } from '@/platform/device';
import { PLAID_STAND_IN_PREFIX } from '@common/rules/signals';

const PAGE = /^https?:\/\/[^/]+\/stand-in-bank\//;

/** The address of Plaid's stand-in for a link token, unless the token is a real one. */
export const getStandInForPlaid = (token: string) =>
  token.startsWith(PLAID_STAND_IN_PREFIX)
    ? `${getSession().apiUrl}/stand-in-bank/plaid?token=${encodeURIComponent(token)}`
    : undefined;

/** Whether an address leads to the household server's page that takes a provider's place. */
export const isStandIn = (url: string) => PAGE.test(url);

/** A browser has none of the providers' own components. */
export function checkReachable(url: string) {
  if (isWeb && !isStandIn(url)) throw new Error('This provider can be reached from a phone only.');
  return url;
}
