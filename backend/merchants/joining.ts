import { maxBy, partition } from 'es-toolkit';
import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import { inBatches } from '../frame/batches.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { cutText } from '../frame/input.ts';
import type { JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import { inSteps } from '../frame/turns.ts';
import { deleteMerchant, renameMerchant } from './editing.ts';
import { toMerchantName } from './merchantNames.ts';
import { findMerchant, keepName, keepOtherNames, loadMerchant, restoreMerchant } from './merchants.ts';
import type { MarkReference } from './references.ts';

/** A payment as a bank or a file wrote it, with the name of its merchant. */
export interface PaymentLine {
  id: string;
  merchantId: string;
  merchantKey: string;
  date: string;
  statement: string;
}

/** What a payment's text tells of who was paid. */
interface Read {
  name: string;
  nameKey: string;
  /** Whether it names only how money moved, as that of a check does. */
  isNobody: boolean;
  textKey: string;
  /** The text with a stand-in for its reference. */
  markedKey: string;
  /** Whether its merchant's name has the reference in it, which no other payment has. */
  isNumbered: boolean;
}

export type Payment = PaymentLine & Read;

/**
 * What names nobody, whatever stands beside it: machines for cash, cashed checks, and deposits by phone or at a branch.
 * "Deposit from ACME PAYROLL" names the employer.
 */
const NOBODY = new RegExp(
  [
    String.raw`\batm\b`,
    String.raw`\bche(ck|que)\b.*\bcashed\b|\bcashed che(ck|que)\b`,
    String.raw`(?<!\bt-)\b(mobile|remote|branch)[\W\d]*((online|check)[\W\d]*)?deposit\b`,
    String.raw`\b(e-?deposit|deposit|cash withdrawal)( made)? (in|at) (a )?branch\b`,
  ].join('|'),
  'i',
);

/** The merchant's name that a bank's text gives. */
export const toToldName = (statement: string) => cutText(toMerchantName('', statement));

type Keys = Pick<Read, 'nameKey' | 'textKey' | 'markedKey'>;

/** Whether a merchant's name is from the text, with a reference beside whoever was paid. */
const hasReference = (merchantKey: string, { nameKey, textKey, markedKey }: Keys) =>
  textKey.includes(merchantKey) &&
  merchantKey.includes(nameKey) &&
  (!markedKey.includes(merchantKey) || readName(merchantKey).hasReference);

function* read<Row extends PaymentLine>(told: readonly Row[], mark: MarkReference) {
  const payments: (Row & Read)[] = [];
  for (const row of told) {
    const marked = mark(row.statement);
    const name = toToldName(marked);
    const keys = { nameKey: toNameKey(name), textKey: toNameKey(row.statement), markedKey: toNameKey(marked) };
    const isNumbered = hasReference(row.merchantKey, keys);
    payments.push({ ...row, ...keys, name, isNobody: NOBODY.test(marked) || readName(marked).isNobody, isNumbered });
    yield;
  }
  return payments;
}

/** Reads from the texts of payments who was paid, without the references that `mark` finds. */
export const readPayments = <Row extends PaymentLine>(told: readonly Row[], mark: MarkReference) =>
  inSteps(read(told, mark));

/** Groups payments by who was paid, as their texts tell it, but only those whose merchants a reference may have told apart. */
export const groupByPayee = (payments: readonly Payment[]) =>
  [...Map.groupBy(payments, ({ nameKey }) => nameKey).values()].filter((same) =>
    same.some(({ textKey, markedKey, isNumbered }) => isNumbered || textKey !== markedKey),
  );

async function readMerchants({ db }: Scope, payments: readonly Payment[]) {
  const ofMerchants = Map.groupBy(payments, ({ merchantId }) => merchantId);
  const names = await db
    .selectFrom('merchant')
    .leftJoin('merchantAlias', 'merchantId', 'merchant.id')
    .select(['merchant.id', 'merchant.nameKey', 'logoId', 'merchantAlias.nameKey as formerKey'])
    .where(isAmong('merchant.id', [...ofMerchants.keys()]))
    .execute();
  return [...Map.groupBy(names, ({ id }) => id)].map(([id, own]) => {
    const paid = ofMerchants.get(id)!;
    return {
      ...{ id, nameKey: own[0]!.nameKey, logoId: own[0]!.logoId, payments: paid },
      isNumbered: paid.some(({ isNumbered }) => isNumbered),
      wasNumbered: own.some(({ formerKey }) => formerKey && paid.some((payment) => hasReference(formerKey, payment))),
      lastPaidAt: Date.parse(maxBy(paid, ({ date }) => Date.parse(date))!.date),
    };
  });
}

type Joined = Awaited<ReturnType<typeof readMerchants>>[number];

/** Hands on the logo that somebody chose last for one of these, unless the successor has its own. */
async function keepLogo(scope: Scope, taken: readonly Joined[], successorId: string) {
  const last = maxBy(
    taken.filter(({ logoId }) => logoId !== null),
    ({ lastPaidAt }) => lastPaidAt,
  );
  if (!last || (await loadMerchant(scope, successorId))?.logoId) return;
  const logoOf = (id: string, logoId: string | null) =>
    scope.db.updateTable('merchant').set({ logoId }).where('id', '=', id).execute();
  await logoOf(last.id, null);
  await logoOf(successorId, last.logoId);
}

/** Whether a merchant is who these payments went to, maybe under a name that somebody gave it. */
function isPayee({ nameKey, payments }: Joined, payee: Read) {
  if (nameKey === payee.nameKey) return true;
  // "Zelle" stands beside the name of whoever was paid.
  const isBeside = !payee.nameKey.includes(nameKey) && payments[0]!.textKey.includes(nameKey);
  return !payee.isNobody && !isBeside;
}

/** Hands all that some merchants have on to the successor, which may be one of them. Gives the ids of those that are gone. */
async function handOn(scope: Scope, merchants: readonly Joined[], successorId: string) {
  await keepLogo(scope, merchants, successorId);
  const goneIds = merchants.flatMap(({ id }) => (id === successorId ? [] : id));
  for (const id of goneIds) await deleteMerchant(scope, id, successorId);
  return goneIds;
}

/** How many merchants are joined at once, since the household can write nothing else meanwhile. It may have one for each check. */
const JOINED_AT_ONCE = 50;

/**
 * Joins merchants that only a reference tells apart, up to `JOINED_AT_ONCE` of them. The name in the texts of their payments leads
 * to the successor from then on. If somebody has renamed some, the one that was paid last takes over, but not where the text names
 * nobody: a renamed check says nothing of the next one. Gives the successor, with the ids of the merchants that are gone.
 */
export async function joinMerchants(scope: Scope, payments: readonly Payment[]) {
  const payee = payments[0]!;
  const { name, nameKey } = payee;
  const [numbered, unnumbered] = partition(await readMerchants(scope, payments), (merchant) => merchant.isNumbered);
  const named = unnumbered.filter((merchant) => isPayee(merchant, payee));
  const lastPaid = maxBy(named, ({ lastPaidAt }) => lastPaidAt);
  if (numbered.length === 0) {
    if (lastPaid) await keepOtherNames(scope, [{ nameKey, merchantId: lastPaid.id }]);
    return { goneIds: [], successorId: lastPaid?.id ?? '' };
  }

  const successorId =
    lastPaid?.id ?? (await findMerchant(scope, nameKey))?.id ?? maxBy(numbered, (each) => each.payments.length)!.id;
  const all = [...numbered, ...named.filter((each) => each.nameKey === nameKey && each.wasNumbered)];
  const [own, others] = partition(all, ({ id }) => id === successorId);
  const taken = [...own, ...others.slice(0, JOINED_AT_ONCE)];
  const goneIds = await handOn(scope, taken, successorId);
  if (numbered.some(({ id }) => id === successorId)) await renameMerchant(scope, successorId, name);
  await restoreMerchant(scope, successorId);
  await keepName(scope, nameKey, successorId);
  const isRenamed = lastPaid !== undefined && lastPaid.nameKey !== nameKey;
  await inBatches(
    taken.flatMap((each) => each.payments),
    (batch) =>
      scope.db
        .updateTable('transaction')
        .set({ givenNameKey: isRenamed ? nameKey : null })
        .where(isAmong('id', batch))
        .execute(),
  );
  return { goneIds, successorId };
}

/** Joins all merchants of these payments, as `joinMerchants` does, in several transactions. */
export async function joinInSteps(transact: Transact<JobScope>, payments: readonly Payment[]) {
  const gone = new Set<string>();
  for (let left = payments; ;) {
    const { goneIds, successorId } = await transact((scope) => joinMerchants(scope, left));
    for (const id of goneIds) gone.add(id);
    if (goneIds.length < JOINED_AT_ONCE) return { goneIds: [...gone], successorId };
    left = left.map((each) =>
      gone.has(each.merchantId) || each.merchantId === successorId
        ? { ...each, merchantId: successorId, isNumbered: false }
        : each,
    );
  }
}
