import { chunk, countBy, groupBy, partition, sortBy, uniqBy } from 'es-toolkit';
import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { cutText } from '../frame/input.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { canBeDeleted, deleteMerchant, renameMerchant } from '../merchants/editing.ts';
import { keepName, keepOtherNames, listMerchantsByName, toGivenMerchant } from '../merchants/merchants.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { toMerchantName } from './merchantNames.ts';
import { readAll } from './steps.ts';

const CHANGED_AT_ONCE = 500;

/** A transaction with its bank's text, and who was paid by that. */
interface Told {
  id: string;
  merchantId: string;
  textKey: string;
  name: string;
  nameKey: string;
  isNobody: boolean;
}

const readTold = (transact: Transact<JobScope>) =>
  readAll(transact, async ({ db }: Scope, limit, last?: Told) => {
    const rows = await db
      .selectFrom('transaction')
      .select(['id', 'merchantId', (eb) => eb.ref('statement').$notNull().as('statement')])
      .where('statement', 'is not', null)
      .where('id', '>', last?.id ?? '')
      .orderBy('id')
      .limit(limit)
      .execute();
    return rows.map(({ id, merchantId, statement }): Told => {
      const name = cutText(toMerchantName('', statement));
      const { isNobody } = readName(statement);
      return { id, merchantId, textKey: toNameKey(statement), name, nameKey: toNameKey(name), isNobody };
    });
  });

/**
 * Makes one of the merchants that only a reference in their bank's text told apart, and takes that from its name. Gives those that
 * are gone, with the one that has what was theirs.
 */
async function joinMerchants(transact: Transact<JobScope>, told: readonly Told[]) {
  const textsOf = groupBy(told, ({ merchantId }) => merchantId);
  const merchants = await transact(({ db }) => db.selectFrom('merchant').select(['id', 'name', 'nameKey']).execute());
  const numbered = merchants.flatMap(({ id, name, nameKey }) => {
    const { name: plain, isNobody, hasReference } = readName(name);
    const isOfBank = hasReference && !isNobody && textsOf[id]?.some(({ textKey }) => textKey.includes(nameKey));
    return isOfBank ? { id, plain, plainKey: toNameKey(plain) } : [];
  });
  const heirs = new Map<string, string>();
  for (const [plainKey, same] of Object.entries(groupBy(numbered, (merchant) => merchant.plainKey))) {
    const [first] = sortBy(same, [({ id }) => -textsOf[id]!.length]);
    const heir = await transact(async (scope) => {
      const known = (await listMerchantsByName(scope, [plainKey])).get(plainKey);
      if (!known) await renameMerchant(scope, first!.id, first!.plain);
      return known?.id ?? first!.id;
    });
    for (const { id } of same) {
      if (id === heir) continue;
      await transact((scope) => deleteMerchant(scope, id, heir));
      heirs.set(id, heir);
    }
  }
  return heirs;
}

/** Gives what a merchant had by the bank's words alone to whoever was paid. Nobody has chosen the categories of these. */
async function takeApart(transact: Transact<JobScope>, merchantId: string, nameKey: string, told: readonly Told[]) {
  // What would lead here is nobody's name, and must not go along.
  await transact(({ db }) => db.deleteFrom('merchantAlias').where('merchantId', '=', merchantId).execute());
  for (const same of Object.values(groupBy(told, (each) => each.nameKey))) {
    for (const some of chunk(same, CHANGED_AT_ONCE)) {
      await transact(async (scope) => {
        const ids = some.map(({ id }) => id);
        const merchant = await toGivenMerchant(scope, some[0]!.name);
        await changeTransactions(scope, ids, { ...merchant, categoryOverriddenAt: null }, 'refresh');
      });
    }
  }
  await transact(async (scope) =>
    (await canBeDeleted(scope, merchantId))
      ? deleteMerchant(scope, merchantId, null)
      : keepName(scope, nameKey, merchantId),
  );
}

/**
 * Reads banks' texts anew that came before they were read word by word. Merchants keep their names, and what their banks will
 * bring goes on to them. But one that was called by the bank's words alone, such as "Debit", has had what many were paid.
 */
export const readNamesAnew = defineJob({
  name: 'imports.readNamesAnew',
  async run({ transact }) {
    const before = await readTold(transact);
    const heirs = await joinMerchants(transact, before);
    const told = before.map((each) => ({ ...each, merchantId: heirs.get(each.merchantId) ?? each.merchantId }));
    const names = await transact(({ db }) =>
      db
        .selectFrom('merchantAlias')
        .innerJoin('merchant', 'merchant.id', 'merchantId')
        .select(['merchantId', 'merchantAlias.nameKey', 'merchant.nameKey as ownKey'])
        .execute(),
    );
    const namesOf = groupBy(
      names.map((name) => ({ ...name, isNobody: readName(name.nameKey).isNobody })),
      ({ merchantId }) => merchantId,
    );
    const [astray, right] = partition(told, ({ merchantId, textKey, isNobody }) => {
      const leading = (namesOf[merchantId] ?? []).filter(({ nameKey }) => textKey.includes(nameKey));
      return !isNobody && leading.length > 0 && leading.every((name) => name.isNobody);
    });

    const owned = uniqBy(right, ({ nameKey, merchantId }) => `${merchantId} ${nameKey}`);
    const owners = countBy(owned, ({ nameKey }) => nameKey);
    const plain = owned.flatMap(({ nameKey, merchantId }) => (owners[nameKey] === 1 ? { nameKey, merchantId } : []));
    await transact((scope) => keepOtherNames(scope, plain));

    for (const [merchantId, some] of Object.entries(groupBy(astray, (each) => each.merchantId))) {
      const { ownKey = '' } = namesOf[merchantId]?.[0] ?? {};
      if (readName(ownKey).isNobody) await takeApart(transact, merchantId, ownKey, some);
    }
  },
});
