import { toNameKey } from '../../common/rules/names.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { requiredText } from '../frame/input.ts';
import { defineRowLoader } from '../frame/loaders.ts';

export const loadMerchant = defineRowLoader(({ db }, ids) =>
  db.selectFrom('merchant').selectAll().where('id', 'in', ids).execute(),
);

export const findMerchant = ({ db }: Scope, nameKey: string) =>
  db.selectFrom('merchant').selectAll().where('nameKey', '=', nameKey).executeTakeFirst();

/** The id of the household's merchant of this name, in any spelling of its case; an unknown name makes one. */
export async function findOrAddMerchant(scope: Scope, typedName: string | null | undefined, field: string) {
  const name = requiredText(typedName, field);
  const nameKey = toNameKey(name);
  const known = await findMerchant(scope, nameKey);
  if (known?.deletedAt)
    await scope.db.updateTable('merchant').set({ deletedAt: null }).where('id', '=', known.id).execute();
  if (known) return known.id;

  const id = newId();
  const createdAt = scope.now().toISOString();
  await scope.db.insertInto('merchant').values({ id, name, nameKey, createdAt }).execute();
  return id;
}

/** Takes over a name that differs from the merchant's own in case or blanks alone. */
export async function respellMerchant({ db }: Scope, id: string, name: string) {
  await db
    .updateTable('merchant')
    .set({ name: name.trim() })
    .where('id', '=', id)
    .where('nameKey', '=', toNameKey(name))
    .execute();
}
