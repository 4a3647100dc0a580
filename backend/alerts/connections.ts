import type { Scope } from '../frame/context.ts';
import type { ConnectionEvent } from '../institutions/connectionEvents.ts';
import { loadInstitution, logoOf } from '../institutions/institutions.ts';
import { endNotification, notify, type News } from '../notifications/notify.ts';

const keyOf = (credentialId: string) => `connection ${credentialId}`;

async function tellOfBroken(scope: Scope, credentialId: string, more?: Pick<News, 'happenedAt'>) {
  const institution = await loadInstitution(scope, credentialId);
  const name = institution?.name ?? 'One of your institutions';
  await notify(scope, {
    type: 'AccountSyncIssues',
    title: `${name} needs to be reconnected`,
    body: 'Until then, its accounts aren’t updated.',
    url: 'settings/institutions',
    actionLabel: 'Reconnect',
    logo: (institution && logoOf(institution)) ?? undefined,
    key: keyOf(credentialId),
    ...more,
  });
}

/** A connection that needs an update is told of until it is repaired or at its end. */
export const followConnection = (scope: Scope, credentialId: string, event: ConnectionEvent) =>
  event === 'broken' ? tellOfBroken(scope, credentialId) : endNotification(scope, keyOf(credentialId));

export async function recallBroken(scope: Scope) {
  const broken = await scope.db
    .selectFrom('credential')
    .select('id')
    .where('updateRequired', '=', true)
    .where('syncDisabledAt', 'is', null)
    .execute();
  for (const { id } of broken) await tellOfBroken(scope, id, { happenedAt: scope.now().toISOString() });
}
