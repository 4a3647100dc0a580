import { chunk } from 'es-toolkit';
import { isHistory } from '../../common/rules/statements/nameList.ts';
import type { Entry } from '../../common/rules/statements/reading.ts';
import { loadCategory, readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope, Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { chooseCategory, dateChoicesBack, IS_CHOICE_OF_DAY } from '../transactions/chosenCategories.ts';
import { hasOtherHalf } from '../transactions/pairs.ts';
import { changeTransactions } from '../transactions/writes.ts';
import { requireImport, type FileImport } from './imports.ts';
import { createChoiceFinder } from './knownRows.ts';
import { isAmongLines, readAll } from './steps.ts';

const CHANGED_AT_ONCE = 500;

const selectKnown = ({ db }: Scope, importId: string) =>
  db.selectFrom('fileImportRow').where('importId', '=', importId).where('knownId', 'is not', null);

/** Selects the known rows whose transactions nobody has sorted here. */
const selectUnsorted = (scope: Scope, importId: string) =>
  selectKnown(scope, importId)
    .innerJoin('transaction', 'transaction.id', 'knownId')
    .innerJoin('account', 'account.id', 'accountId')
    .where('categorizedBy', 'is', null)
    .where('categoryRuleId', 'is', null)
    .where('hasSplits', '=', false)
    .where('isTrade', '=', false)
    // What only moved between accounts was sorted by that, and so was what a loan lists.
    .where('account.type', '!=', 'loan')
    .where(({ not }) => not(hasOtherHalf));

interface Sorted {
  line: number;
  categoryId: string;
}

/**
 * Changes the transactions of known rows, some with the same category at a time, so that others can write in between.
 */
async function changeEach(
  transact: Transact<JobScope>,
  rows: readonly Sorted[],
  change: (scope: Scope, categoryId: string, lines: number[]) => Promise<void>,
) {
  for (const [categoryId, same] of Map.groupBy(rows, (row) => row.categoryId)) {
    for (const some of chunk(same, CHANGED_AT_ONCE)) {
      const lines = some.map(({ line }) => line);
      await transact((scope) => change(scope, categoryId, lines));
    }
  }
}

/** Reads the categories that a history in one's own words has for transactions which nobody has sorted here. */
async function readChoices(transact: Transact<Scope>, file: FileImport) {
  if (file.isOwn || !isHistory(file.names)) return [];
  const findChoice = await transact((scope) => createChoiceFinder(scope, file));
  const choices: Sorted[] = [];
  await readAll(transact, async (scope, limit, last?: { line: number }) => {
    const page = await selectUnsorted(scope, file.id)
      .select(['line', (eb) => eb.ref('entry').$notNull().as('entry')])
      .where('entry', 'is not', null)
      .where('line', '>', last?.line ?? 0)
      .orderBy('line')
      .limit(limit)
      .execute();
    for (const { line, entry } of page) {
      const choice = findChoice(JSON.parse(entry) as Entry);
      if (choice) choices.push({ line, categoryId: choice.categoryId });
    }
    return page.map(({ line }) => ({ line }));
  });
  return choices;
}

async function sortSome(scope: Scope, importId: string, categoryId: string, lines: readonly number[]) {
  const rows = await selectUnsorted(scope, importId)
    .where(isAmongLines(lines))
    .select(['line', 'transaction.id'])
    .execute();
  await scope.db
    .updateTable('fileImportRow')
    .set(({ selectFrom }) => ({
      formerCategoryId: selectFrom('transaction').select('categoryId').whereRef('transaction.id', '=', 'knownId'),
    }))
    .where('importId', '=', importId)
    .where(isAmongLines(rows.map(({ line }) => line)))
    .execute();
  const ids = rows.map(({ id }) => id);
  await changeTransactions(scope, ids, await chooseCategory(scope, categoryId), 'firstImport');
  await dateChoicesBack(scope, ids);
}

/**
 * Sorts transactions that were known before a history in one's own words came, by the categories that they have in it.
 * What a person or a rule has sorted here stays. People often link their bank first, and bring what they had sorted in
 * another app afterwards.
 */
export async function sortKnown(transact: Transact<JobScope>, importId: string) {
  const file = await transact((scope) => requireImport(scope, importId));
  await changeEach(transact, await readChoices(transact, file), (scope, categoryId, lines) =>
    sortSome(scope, importId, categoryId, lines),
  );
}

/** Counts the known transactions that a file sorts: those that it would, until it comes in. */
export async function countSorted(scope: Scope, file: FileImport) {
  if (file.status === 'checked') return (await readChoices(async (work) => work(scope), file)).length;
  const { count } = await selectKnown(scope, file.id)
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .where('formerCategoryId', 'is not', null)
    .executeTakeFirstOrThrow();
  return count;
}

/** Selects the known rows by which transactions are sorted, unless somebody has chosen another category since. */
const selectSorted = (scope: Scope, importId: string) =>
  selectKnown(scope, importId)
    .innerJoin('transaction', 'transaction.id', 'knownId')
    .where('formerCategoryId', 'is not', null)
    .where('categorizedBy', '=', 'person')
    .where(IS_CHOICE_OF_DAY);

async function giveBackSome(scope: Scope, importId: string, formerId: string, lines: readonly number[]) {
  const rows = await selectSorted(scope, importId).where(isAmongLines(lines)).select('transaction.id').execute();
  const categoryId = (await loadCategory(scope, formerId))?.id ?? (await readSystemCategoryIds(scope))('uncategorized');
  const ids = rows.map(({ id }) => id);
  await changeTransactions(scope, ids, { categoryId }, 'firstImport');
}

/** Gives known transactions back the categories that they had before a file sorted them. */
export async function giveBackSorted(transact: Transact<JobScope>, importId: string) {
  const rows = await transact((scope) =>
    selectSorted(scope, importId)
      .select(['line', (eb) => eb.ref('formerCategoryId').$notNull().as('categoryId')])
      .execute(),
  );
  await changeEach(transact, rows, (scope, formerId, lines) => giveBackSome(scope, importId, formerId, lines));
}
