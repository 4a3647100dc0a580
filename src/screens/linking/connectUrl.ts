import type { Maybe } from '@common/lib/guards';
import { checkReachable } from './standIn/standInAddresses';

/** The address of a connect session that a payload brought. It is opened unchanged, so it must be there. */
export function readConnectUrl({ url }: { url?: Maybe<string> }) {
  if (!url) throw new Error('The server gave no address to connect at.');
  return checkReachable(url);
}
