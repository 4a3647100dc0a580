import type { ConnectionStatuscode } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { SyncDisabledReason } from '@/screens/institutions/credentials';

type Copy = Maybe<Partial<Pick<ConnectionStatuscode, 'copyTitle' | 'inAppCopy' | 'inAppSmallCopy'>>>;
export type ConnectionStatus = Maybe<
  Pick<ConnectionStatuscode, 'connectionStatusCode' | 'copyTitle' | 'inAppSmallCopy'>
>;
interface Account {
  institution?: Maybe<{ name: string }>;
}

// A function, since in a plain replacement a "$&" of the name would mean something.
const fillIn = (template: Maybe<string>, { institution }: Account) =>
  (template ?? '').replace('{{institution_name}}', () => institution?.name ?? '');

/** What the server says of a broken connection, each empty where it says nothing. */
export const getCopyTitle = (status: Copy, account: Account) => fillIn(status?.copyTitle, account);
export const getInAppCopy = (status: Copy, account: Account) => fillIn(status?.inAppCopy, account);
export const getInAppSmallCopy = (status: Copy, account: Account) => fillIn(status?.inAppSmallCopy, account);

export const getSyncDisabledReasonCopy = (reason: string, subject = 'This account') =>
  `${subject} has become disconnected from Quorvan ${
    reason === SyncDisabledReason.InactiveUser ? 'due to inactivity' : 'permanently'
  }. You will need to add a new account to replace this one.`;
