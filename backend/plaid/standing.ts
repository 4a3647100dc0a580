import { mapValues } from 'es-toolkit';
import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { DAY_MS } from '../frame/dates.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { ENDED_BY_PROVIDER, loadCredential, NEEDS_NEW_CONNECTION, needOf } from '../institutions/institutions.ts';
import type { ConnectionPart, Trouble } from '../institutions/tables.ts';
import { settleRefreshes } from '../refresh/refreshes.ts';
import { ENDED, type PlaidFailure } from './client.ts';
import { listOwn } from './linkedAccounts.ts';
import type { News } from './news.ts';

/** A fault of the connection, but none that a new login mends: closed accounts stay closed. */
const LOGIN_WONT_HELP = new Set(['PRODUCT_NOT_READY', 'NO_ACCOUNTS']);

/** A member has so long to renew a consent before it ends. */
const WARN_BEFORE_MS = 7 * DAY_MS;

type Credential = Row<'credential'>;
type Fault = Pick<PlaidFailure, 'code' | 'type'>;
/** Plaid's own, by what can't be read. */
type Codes = Partial<Record<ConnectionPart, string>>;

/** Keeps how a connection is, and tells of it once it needs something else of its members. */
async function note(
  scope: Scope,
  credentialId: string,
  describe: (before: Credential) => Updateable<Tables['credential']>,
) {
  const before = await loadCredential(scope, credentialId);
  if (!before) return;
  await scope.db.updateTable('credential').set(describe(before)).where('id', '=', credentialId).execute();
  const after = await loadCredential(scope, credentialId);
  const need = after && needOf(after);
  if (need !== needOf(before)) await tellOfConnection(scope, credentialId, need ? 'broken' : 'repaired');
}

async function endConnection(scope: Scope, credentialId: string) {
  const endedAt = scope.now().toISOString();
  await scope.db
    .updateTable('credential')
    .set({
      updateRequired: false,
      disconnectedFromDataProviderAt: endedAt,
      syncDisabledAt: endedAt,
      syncDisabledReason: ENDED_BY_PROVIDER,
    })
    .where('id', '=', credentialId)
    .execute();
  await tellOfConnection(scope, credentialId, 'disabled');
}

export async function failRefreshes(scope: Scope, credentialId: string) {
  for (const { id } of await listOwn(scope, [credentialId])) await settleRefreshes(scope, id, { outcome: 'errored' });
}

/** What can't be read, and since when. */
function toTrouble({ now }: Scope, before: Trouble | null, codes: Codes, consentEndsOn?: string) {
  const parts = Object.entries(codes).map(([part, code]) => {
    return [part, { code, since: before?.[part as ConnectionPart]?.since ?? now().toISOString() }] as const;
  });
  const trouble: Trouble = { ...Object.fromEntries(parts), consentEndsOn };
  return parts.length > 0 || consentEndsOn ? JSON.stringify(trouble) : null;
}

/** Notes what can't be read of a connection, whatever else it needs. */
export const noteTrouble = (scope: Scope, credentialId: string, codes: Codes) =>
  note(scope, credentialId, ({ trouble }) => ({
    trouble: toTrouble(scope, trouble, codes, trouble?.consentEndsOn),
  }));

/** Whether it is worth trying again. */
const isPassing = ({ code, type }: Fault) =>
  !ENDED.has(code) && !NEEDS_NEW_CONNECTION.has(code) && (type !== 'ITEM_ERROR' || LOGIN_WONT_HELP.has(code));

/** What Plaid's failure means for a connection. Gives whether it is worth trying again. */
export async function heed(scope: Scope, credentialId: string, fault: Fault) {
  if (ENDED.has(fault.code)) await endConnection(scope, credentialId);
  else if (isPassing(fault) || NEEDS_NEW_CONNECTION.has(fault.code))
    await noteTrouble(scope, credentialId, { all: fault.code });
  // Whatever was left of an earlier consent has ended with it.
  else await note(scope, credentialId, () => ({ updateRequired: true, trouble: null }));
  if (isPassing(fault)) return true;
  await failRefreshes(scope, credentialId);
  return false;
}

/** Notes how a connection is after all news of it. Gives whether it goes on as it is. */
export async function noteStanding(scope: Scope, credentialId: string, { endsAt, error, failures }: News) {
  const fault = error && error.error_code !== 'NO_ACCOUNTS' && { code: error.error_code, type: error.error_type };
  if (fault && !isPassing(fault)) return heed(scope, credentialId, fault);
  const codes = { ...mapValues(failures, (failure) => failure?.code), ...(fault ? { all: fault.code } : {}) };
  const endsSoon = endsAt !== null && Date.parse(endsAt) < scope.now().getTime() + WARN_BEFORE_MS;
  await note(scope, credentialId, ({ trouble }) => ({
    trouble: toTrouble(scope, trouble, codes, endsSoon ? scope.dayOf(endsAt) : undefined),
    updateRequired: endsSoon,
  }));
  return true;
}
