import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Scope, Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import { inSteps } from '../frame/turns.ts';
import { keepOtherNames } from '../merchants/merchants.ts';
import { isBetweenPeople } from '../transactions/kinds.ts';
import { createMemberTest } from '../transactions/memberNames.ts';
import { nameOf, noteSorted, type SortedAlike } from '../transactions/sorting.ts';
import { readKnownRows, type KnownRow } from './knownRows.ts';
import type { MarkEntry } from './references.ts';

/** A known row with the name that it gives whoever was paid. */
type Named = KnownRow & { nameKey: string };

function* read(rows: readonly KnownRow[], mark: MarkEntry) {
  const named: Named[] = [];
  const alike: SortedAlike = new Map();
  for (const row of rows) {
    yield;
    const marked = mark(row.entry);
    named.push({ ...row, nameKey: toNameKey(nameOf(marked, false)) });
    if (!row.sorting) continue;
    noteSorted(alike, marked, row, row.sorting);
    // Whichever came first, the next one may have the name of either.
    const { cents, statement } = row.entry;
    if (row.statement && row.statement !== statement) {
      noteSorted(alike, mark({ merchant: '', statement: row.statement, method: '', cents }), row, row.sorting);
    }
  }
  return { named, alike };
}

/** The names that lead to merchants, by the ids of these. */
async function readNames({ db }: Scope, merchantIds: readonly string[]) {
  const names = await db
    .selectFrom('merchantAlias')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .select(['merchantId', 'merchantAlias.nameKey', 'merchant.nameKey as ownKey'])
    .where(isAmong('merchantId', merchantIds))
    .execute();
  return Map.groupBy(names, ({ merchantId }) => merchantId);
}

/** Gives the test whether a row's name is the only one that its file has for the merchant. */
function createOnlyNameTest(named: readonly Named[]) {
  const keyOf = ({ importId, merchantId }: Named) => `${importId} ${merchantId}`;
  const names = Map.groupBy(named, keyOf);
  const areMany = new Set(
    [...names].flatMap(([key, [first, ...others]]) =>
      others.some(({ nameKey }) => nameKey !== first!.nameKey) ? key : [],
    ),
  );
  return (row: Named) => !areMany.has(keyOf(row));
}

/** Finds the names that lead to merchants of the account. */
async function findLeadingNames(scope: Scope, named: readonly Named[]) {
  const namesOf = await readNames(scope, [...new Set(named.map(({ merchantId }) => merchantId))]);
  const isMember = await createMemberTest(scope);
  /** "Check", "Venmo" and the holder's own name say nothing of the next payment. */
  const isNobody = (name: string) => readName(name).isNobody || isBetweenPeople(name) || isMember(name);
  const isOnlyName = createOnlyNameTest(named);

  return [...Map.groupBy(named, ({ nameKey }) => nameKey)].flatMap(([nameKey, rows]) => {
    const { id: firstId, merchantId } = rows[0]!;
    const names = namesOf.get(merchantId) ?? [];
    if (rows.some((row) => row.merchantId !== merchantId) || names.some((name) => name.nameKey === nameKey)) return [];
    const isLonger = names.some((name) => nameKey.startsWith(`${name.nameKey} `) && !isNobody(name.nameKey));
    const isSure = rows.some(({ id, paysBill }) => paysBill || id !== firstId);
    // A bank's "Internet" may be anybody's, but who wrote that down means the bill.
    const isSomebody = rows.every(({ isInOwnWords }) => isInOwnWords) || !names.some(({ ownKey }) => isNobody(ownKey));
    const isMeant = isSure && isSomebody && rows.every(isOnlyName);
    return (isLonger || isMeant) && !isNobody(nameKey) ? { nameKey, merchantId } : [];
  });
}

/**
 * Learns from the rows that are known what the names in a file mean. If all that it calls "Maple Court" is Rent in the
 * account, and no other name of it is, the name leads to Rent, until the file is taken back. That takes two payments,
 * or one that pays a bill: any other may have been "Dinner with friends". A name that only goes on after the
 * merchant's, as "Tunebox Portland Me" does, leads there in any case. Gives how the payments with each name are sorted.
 */
export async function learnMeanings(
  transact: Transact<JobScope>,
  importId: string,
  rows: readonly KnownRow[],
  mark: MarkEntry,
): Promise<SortedAlike> {
  const { named, alike } = await inSteps(read(rows, mark));
  if (named.length > 0)
    await transact(async (scope) => keepOtherNames(scope, await findLeadingNames(scope, named), importId));
  return alike;
}

/** Finds how the payments with the names of these rows are sorted, while nothing of their file is there yet. */
export async function previewMeanings(scope: Scope, entries: readonly KnownRow['entry'][]): Promise<SortedAlike> {
  const names = entries.map((entry) => toNameKey(nameOf(entry, false))).filter(Boolean);
  const rows = await readKnownRows(async (work) => work(scope), { names });
  return (await inSteps(read(rows, (entry) => entry))).alike;
}
