import { chunk, countBy, groupBy, partition, uniqBy } from 'es-toolkit';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import { findMeaning } from '../../common/rules/statements/bankWords.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { canBeDeleted, deleteMerchant } from '../merchants/editing.ts';
import { groupByPayee, joinInSteps, readPayments, type Payment } from '../merchants/joining.ts';
import { keepName, keepOtherNames, toGivenMerchant } from '../merchants/merchants.ts';
import { findReferences } from '../merchants/references.ts';
import { changeTransactions, NOT_CHOSEN } from '../transactions/writes.ts';
import { readAll } from './steps.ts';

const CHANGED_AT_ONCE = 500;

const selectRows = ({ db }: Scope) =>
  db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['transaction.id', 'accountId', 'parentId', 'merchantId', 'merchant.nameKey as merchantKey'])
    .select((eb) => ['date', 'givenNameKey', 'categoryOverriddenAt', eb.ref('statement').$notNull().as('statement')])
    .where('statement', 'is not', null);

type Row = Awaited<ReturnType<ReturnType<typeof selectRows>['execute']>>[number];
type EarlierPayment = Payment & Row;

const readRows = (transact: Transact<JobScope>) =>
  readAll(transact, (scope, limit, last?: Row) =>
    selectRows(scope)
      .where('transaction.id', '>', last?.id ?? '')
      .orderBy('transaction.id')
      .limit(limit)
      .execute(),
  );

/** Reads who was paid by each text, without the references in it. */
async function readEarlierPayments(transact: Transact<JobScope>) {
  let all: EarlierPayment[] = [];
  for (const rows of Map.groupBy(await readRows(transact), ({ accountId }) => accountId).values()) {
    const whole = rows.filter(({ parentId }) => parentId === null);
    const mark = await findReferences(whole.map(({ statement }) => statement));
    all = all.concat(await readPayments(rows, mark));
  }
  return all;
}

/**
 * Whether a name only says how money moved. "Venmo" counts as a name, since its texts often name the account's holder
 * instead.
 */
const namesNobody = (nameKey: string) =>
  readName(nameKey).isNobody && findMeaning(nameKey.split(' ', 1)[0]!) !== 'service';

/** The names that lead to each merchant, its own among them. */
async function readNames({ db }: Scope) {
  const names = await db
    .selectFrom('merchantAlias')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['merchantId', 'merchantAlias.nameKey', 'merchant.nameKey as ownKey'])
    .execute();
  return Map.groupBy(
    names.map((name) => ({ ...name, isNobody: namesNobody(name.nameKey) })),
    ({ merchantId }) => merchantId,
  );
}

/** Whether a payment's merchant was called by the bank's words alone, though its text names whoever was paid. */
function isAstray({ merchantId, textKey, isNobody }: EarlierPayment, namesOf: Awaited<ReturnType<typeof readNames>>) {
  const leading = (namesOf.get(merchantId) ?? []).filter(({ nameKey }) => textKey.includes(nameKey));
  return !isNobody && leading.length > 0 && leading.every((name) => name.isNobody);
}

/** Tells the features that look for merchants by name, such as rules, which names will lead to no payment any more. */
async function tellOfNames(transact: Transact<JobScope>, told: readonly EarlierPayment[]) {
  const namesOf = await transact(readNames);
  const changes = told.flatMap((each) => {
    const { merchantKey, givenNameKey, name, nameKey, textKey } = each;
    const isLeft = each.isNumbered || isAstray(each, namesOf);
    const before = [...(isLeft ? [merchantKey] : []), ...(givenNameKey ? [givenNameKey] : [])];
    const former = before.filter((key) => key !== nameKey && textKey.includes(key));
    return former.length > 0 ? { before: former, after: isLeft ? [name] : [name, merchantKey], textKey } : [];
  });
  if (changes.length === 0) return;
  await transact(async (scope) => {
    for (const feature of scope.features) await feature.beforeNamesChange?.(scope, changes);
  });
}

/** Joins merchants that only a reference told apart. Gives the successor of each that is gone. */
async function joinNumbered(transact: Transact<JobScope>, told: readonly EarlierPayment[]) {
  const successors = new Map<string, string>();
  for (const payments of groupByPayee(told.filter(({ parentId }) => parentId === null))) {
    const { goneIds, successorId } = await joinInSteps(transact, payments);
    for (const id of goneIds) successors.set(id, successorId);
  }
  return successors;
}

/** Has the names that are read now lead to the merchants that have these payments, where that is only one. */
async function keepNames(transact: Transact<JobScope>, told: readonly EarlierPayment[]) {
  const owned = uniqBy(
    told.map(({ nameKey, merchantId }) => ({ nameKey, merchantId })),
    ({ nameKey, merchantId }) => `${merchantId} ${nameKey}`,
  );
  const owners = countBy(owned, ({ nameKey }) => nameKey);
  const unique = owned.filter(({ nameKey }) => owners[nameKey] === 1);
  await transact((scope) => keepOtherNames(scope, unique));
}

/** Splits up a merchant that was called by the bank's words alone: each payment goes to whoever its text names. */
async function takeApart(
  transact: Transact<JobScope>,
  merchantId: string,
  nameKey: string,
  told: readonly EarlierPayment[],
) {
  // What would lead here is nobody's name, and must not go along.
  await transact(({ db }) => db.deleteFrom('merchantAlias').where('merchantId', '=', merchantId).execute());
  // An earlier update marked all categories as chosen, at noon of the transaction's day.
  const isChosen = ({ date, categoryOverriddenAt }: EarlierPayment) =>
    categoryOverriddenAt !== null && categoryOverriddenAt !== `${date}T12:00:00.000Z`;
  for (const same of Object.values(groupBy(told, (each) => `${isChosen(each)} ${each.nameKey}`))) {
    const category = isChosen(same[0]!) ? {} : NOT_CHOSEN;
    for (const some of chunk(same, CHANGED_AT_ONCE)) {
      await transact(async (scope) => {
        const ids = some.map(({ id }) => id);
        const merchant = await toGivenMerchant(scope, some[0]!.name);
        await changeTransactions(scope, ids, { ...merchant, ...category }, 'refresh');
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
 * Reads again from the banks' texts who was paid, since these are read better now than when they came. Merchants keep
 * their names, and what their banks will bring goes on to them. But merchants that only a reference told apart become
 * one, and one that was called by the bank's words alone, such as "Debit" or "Zelle", is split into those who were
 * paid.
 */
export const readNamesAnew = defineJob({
  name: 'imports.readNamesAnew',
  async run({ transact }) {
    const before = await readEarlierPayments(transact);
    await tellOfNames(transact, before);
    const successors = await joinNumbered(transact, before);
    const told = before.map((each) => ({ ...each, merchantId: successors.get(each.merchantId) ?? each.merchantId }));
    const namesOf = await transact(readNames);
    const [astray, right] = partition(told, (each) => isAstray(each, namesOf));
    await keepNames(transact, right);
    for (const [merchantId, some] of Map.groupBy(astray, (each) => each.merchantId)) {
      const { ownKey = '' } = namesOf.get(merchantId)?.[0] ?? {};
      if (namesNobody(ownKey)) await takeApart(transact, merchantId, ownKey, some);
    }
  },
});
