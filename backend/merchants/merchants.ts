import { sql } from 'kysely';
import { toNameKey } from '../../common/rules/names.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { cutText, requiredText } from '../frame/input.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { moveReferences } from '../frame/references.ts';
import { isAmong } from '../frame/search.ts';
import { withoutShopNumber } from './shopNumbers.ts';

export const loadMerchant = defineRowLoader(({ db }, ids) =>
  db.selectFrom('merchant').selectAll().where('id', 'in', ids).execute(),
);

export const findMerchant = ({ db }: Scope, nameKey: string) =>
  db.selectFrom('merchant').selectAll().where('nameKey', '=', nameKey).executeTakeFirst();

/** Makes a name lead to this merchant, whichever it led to before. */
export const keepName = ({ db }: Scope, nameKey: string, merchantId: string) =>
  db
    .insertInto('merchantAlias')
    .values({ nameKey, merchantId })
    .onConflict((conflict) => conflict.columns(['householdId', 'nameKey']).doUpdateSet({ merchantId, shownBy: null }))
    .execute();

/** Makes names lead to merchants, unless they lead to one already. A name that an imported file showed is forgotten with that file. */
export const keepOtherNames = (
  { db }: Scope,
  names: readonly { nameKey: string; merchantId: string }[],
  shownBy: string | null = null,
) =>
  inBatches(names, (batch) =>
    db
      .insertInto('merchantAlias')
      .values(batch.map(({ nameKey, merchantId }) => ({ nameKey, merchantId, shownBy })))
      .onConflict((conflict) => conflict.doNothing())
      .execute(),
  );

/** Forgets the names that only this file has shown, unless other payments have come under them since. */
export const forgetShownNames = ({ db }: Scope, fileId: string) =>
  db
    .deleteFrom('merchantAlias')
    .where('shownBy', '=', fileId)
    .where(({ not, exists, selectFrom }) =>
      not(
        exists(
          selectFrom('transaction')
            .select('id')
            .whereRef('transaction.merchantId', '=', 'merchantAlias.merchantId')
            .whereRef('givenNameKey', '=', 'merchantAlias.nameKey')
            .where('arrivalId', '!=', fileId),
        ),
      ),
    )
    .execute();

/** Makes all names of a merchant lead to its successor, which gets what banks and files will still bring for it. */
export const handOnNames = ({ db }: Scope, id: string, successorId: string) =>
  db.updateTable('merchantAlias').set({ merchantId: successorId }).where('merchantId', '=', id).execute();

/** Hands all that refers to a merchant to its successor, also what banks and files will still bring for it. */
export async function handOnMerchant(scope: Scope, id: string, successorId: string) {
  await moveReferences(scope, 'merchant', id, successorId);
  await handOnNames(scope, id, successorId);
}

async function addMerchant(scope: Scope, name: string) {
  const [id, nameKey] = [newId(), toNameKey(name)];
  await scope.db.insertInto('merchant').values({ id, name, nameKey, createdAt: scope.now().toISOString() }).execute();
  await keepName(scope, nameKey, id);
  return id;
}

export const restoreMerchant = ({ db }: Scope, id: string) =>
  db.updateTable('merchant').set({ deletedAt: null }).where('id', '=', id).where('deletedAt', 'is not', null).execute();

/**
 * The id of the household's merchant that has this name now, in any spelling of its case. A name that a person types and
 * that none has makes a new one, even if another had it formerly.
 */
export async function findOrAddMerchant(scope: Scope, typedName: string | null | undefined, field: string) {
  const name = requiredText(typedName, field);
  const known = await findMerchant(scope, toNameKey(name));
  if (!known) return addMerchant(scope, name);
  await restoreMerchant(scope, known.id);
  await keepName(scope, known.nameKey, known.id);
  return known.id;
}

/**
 * The merchant to which a name leads that nobody has typed: the one that has it, had it or took over from one that did, or
 * else the only one whose name differs from it in a shop's number alone.
 */
export async function recognizeMerchant(scope: Scope, givenName: string) {
  const nameKey = toNameKey(givenName);
  for (const wanted of [nameKey, ...withoutShopNumber(nameKey)]) {
    // The name itself and those that go on after a blank, in one stretch of the key.
    const names = await scope.db
      .selectFrom('merchantAlias')
      .select(['nameKey', 'merchantId'])
      .where('nameKey', '>=', wanted)
      .where('nameKey', '<', `${wanted}!`)
      .execute();
    const same = names.find((name) => name.nameKey === wanted);
    const shops = names.filter((name) => withoutShopNumber(name.nameKey)[0] === wanted);
    const [found, ...others] = new Set((same ? [same] : shops).map(({ merchantId }) => merchantId));
    if (found && others.length === 0) return loadMerchant(scope, found);
  }
  return null;
}

/** Gives the merchant for a name from a bank or a file, and that name unless the merchant is called so. */
export async function toGivenMerchant(scope: Scope, givenName: string) {
  const name = requiredText(cutText(givenName), 'name');
  const known = await recognizeMerchant(scope, name);
  if (!known) return { merchantId: await addMerchant(scope, name), givenNameKey: null };
  await restoreMerchant(scope, known.id);
  const nameKey = toNameKey(name);
  return { merchantId: known.id, givenNameKey: nameKey === known.nameKey ? null : nameKey };
}

/** The merchants to which some of these keys of names lead, for a great many at once. */
export async function listMerchantsByName({ db }: Scope, nameKeys: readonly string[]) {
  const merchants = await db
    .selectFrom('merchantAlias')
    // SQLite would go through every merchant that there is. The plus has it begin with the names.
    .innerJoin('merchant', (join) => join.on('merchant.id', '=', sql<string>`+merchantId`))
    .select(['merchantAlias.nameKey as givenNameKey', 'merchant.id', 'merchant.nameKey'])
    .where(isAmong('merchantAlias.nameKey', nameKeys))
    .execute();
  return new Map(merchants.map(({ givenNameKey, ...merchant }) => [givenNameKey, merchant]));
}

/** Takes over a name that differs in case or blanks alone from that of a merchant that some of these transactions have. */
export const respellMerchant = ({ db }: Scope, transactionIds: readonly string[], name: string) =>
  db
    .updateTable('merchant')
    .set({ name: name.trim() })
    .where('nameKey', '=', toNameKey(name))
    .where('id', 'in', db.selectFrom('transaction').select('merchantId').where(isAmong('id', transactionIds)))
    .execute();
