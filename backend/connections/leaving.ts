import { listAccounts } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { defineJob } from '../frame/jobs.ts';
import { isSyncDisabled, listConnections, loadCredential } from '../institutions/institutions.ts';
import { notify } from '../notifications/notify.ts';
import { disableConnection } from './endings.ts';

const LIST = new Intl.ListFormat('en-US');

/**
 * Ends what a member has logged in to, or whoever isn't a member any more: they can neither see what comes from there nor
 * end it. Gives the names of the accounts of which nobody else's login tells.
 */
async function endLogins(scope: Scope, memberId: string | null) {
  const ended = (await listConnections(scope)).filter(
    (connection) => connection.userId === memberId && !isSyncDisabled(connection),
  );
  // One whose accounts have gone on with another may be gone itself by now.
  for (const { id } of ended) if (await loadCredential(scope, id)) await disableConnection(scope, id);
  const accounts = await listAccounts(scope);
  return accounts.flatMap(({ name, credentialId, closedOn }) =>
    closedOn === null && ended.some(({ id }) => id === credentialId) ? name : [],
  );
}

/** Gives what those who stay should know. */
export async function endLoginsOf(scope: Scope, memberId: string) {
  const names = await endLogins(scope, memberId);
  return names.length > 0 ? [`These accounts are no longer updated, until you link them:\n${names.join('\n')}`] : [];
}

/** Those who left under an earlier release had their logins go on. */
export const endFormerLogins = defineJob({
  name: 'connections.endFormerLogins',
  run: ({ transact }) =>
    transact(async (scope) => {
      const names = await endLogins(scope, null);
      if (names.length === 0) return;
      await notify(scope, {
        type: 'AccountSyncIssues',
        title:
          names.length === 1 ? `${names[0]} is no longer updated` : `${names.length} accounts are no longer updated`,
        body: `${LIST.format(names)} came with the login of somebody who has left your household. If that person is back, or an account is yours too, link it again: it keeps everything it has.`,
        url: 'settings/institutions',
      });
    }),
});
