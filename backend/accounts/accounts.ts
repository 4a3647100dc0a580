import type { Scope } from '../frame/context.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';

export type Account = Row<'account'>;

/** An account as the schema's `Account`, deleted or not. */
export const loadAccount = defineRowLoader(({ db }, ids) =>
  db.selectFrom('account').selectAll().where('id', 'in', ids).execute(),
);

/** Refuses an unknown or deleted account. */
export async function requireAccount(scope: Scope, id: string | null | undefined) {
  const account = await loadAccount(scope, id);
  return found(account?.deletedAt ? null : account, 'account');
}
