/*
 * Writes transactions as CSV in parts, newest first. Each part selects the rows after the place
 * where the previous one ended, looks up what they name and turns them into lines. A complete
 * split becomes one block, the original followed by its parts, at the spot of the part that comes
 * first in the file; its other parts are dropped from their own spots. The returned place carries
 * the last row and the count of splits, so the caller must pass it back with the same filters.
 */
import { sumBy } from 'es-toolkit';
import { sql } from 'kysely';
import { nameAccounts } from '../../common/rules/statements/accountNames.ts';
import { joinNames, protectText, writeRows } from '../../common/rules/statements/cells.ts';
import { OWN_HEADINGS } from '../../common/rules/statements/columns.ts';
import { toSplitLabel } from '../../common/rules/statements/splits.ts';
import { listAccounts } from '../accounts/accounts.ts';
import { listBusinessEntities } from '../businessEntities/businessEntities.ts';
import { listCategories, listCategoryGroups } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { fromCents } from '../frame/money.ts';
import { isAmong } from '../frame/search.ts';
import type { TransactionFilterInput } from '../generated/resolvers.ts';
import { listTags } from '../tags/tags.ts';
import { selectMatching } from '../transactions/filters.ts';
import type { Transaction } from '../transactions/transactions.ts';
import { typeLabelOf } from './accountNames.ts';

/**
 * Counts selected rows, not lines: a split block can add lines for its original and for parts that
 * lie further down.
 */
const ROWS_PER_PART = 4000;

type Column = keyof typeof OWN_HEADINGS;
/**
 * The order of these keys is the order of the columns, for the headings and the cells alike.
 */
const COLUMNS = Object.keys(OWN_HEADINGS) as Column[];

/** Where a part ends, and how many splits the file has until there. */
interface Place {
  date: string;
  id: string;
  splits: number;
}

/**
 * Reads what writeTransactions returned as next: "2024-05-01 abc 3" is the row abc of that day,
 * with three splits written so far. Without a date or an id there is no place, and the file starts
 * from its top.
 */
function readPlace(text: string | null | undefined): Place | undefined {
  const [date, id, splits] = text?.split(' ') ?? [];
  return date && id ? { date, id, splits: Number(splits) || 0 } : undefined;
}

/**
 * Has to agree with the query's order, date and then id, both descending. Otherwise a split could
 * be filed under a part that isn't its first in the file.
 */
const isBefore = (row: Transaction, other: Transaction) =>
  row.date > other.date || (row.date === other.date && row.id > other.id);

/** The splits of which all parts are listed, each under its first part in the file's order. */
async function findWholeSplits(scope: Scope, rows: Transaction[], filters: TransactionFilterInput) {
  const parentIds = [...new Set(rows.flatMap(({ parentId }) => parentId ?? []))];
  if (parentIds.length === 0)
    return { firsts: new Map<string, { whole: Transaction; parts: Transaction[] }>(), isInSplit: () => false };
  const read = (column: 'id' | 'parentId') =>
    scope.db.selectFrom('transaction').selectAll().where(isAmong(column, parentIds)).execute();
  // Reads all parts of these splits, also those outside the current rows. So each part of the file
  // comes to the same verdict on a split that spans two of them, and the later one leaves out what
  // the earlier one has written.
  const [wholes, allParts] = [await read('id'), await read('parentId')];
  // Puts the parts through the file's own filters. One that they leave out keeps its split from
  // being whole.
  const listed = await selectMatching(scope, filters).select('id').where(isAmong('id', allParts)).execute();
  const listedIds = new Set(listed.map(({ id }) => id));
  const firsts = new Map<string, { whole: Transaction; parts: Transaction[] }>();
  const whole = new Set<string>();
  for (const original of wholes) {
    const parts = allParts.filter(({ parentId }) => parentId === original.id);
    const isWhole = parts.length > 1 && parts.every(({ id }) => listedIds.has(id));
    // The parts must add up to the original: -3000 and -2000 cents make a whole of -5000, but
    // -3000 and -1500 don't. Parts of a split that fails here are written as ordinary rows.
    if (!isWhole || sumBy(parts, ({ cents }) => cents) !== original.cents) continue;
    whole.add(original.id);
    // First by the file's order, which can differ from the order by position in which the parts
    // are written below it.
    const first = parts.reduce((best, part) => (isBefore(part, best) ? part : best));
    parts.sort((one, other) => (one.splitPosition ?? 0) - (other.splitPosition ?? 0));
    firsts.set(first.id, { whole: original, parts });
  }
  return { firsts, isInSplit: ({ parentId }: Transaction) => parentId !== null && whole.has(parentId) };
}

/** What the rows name, in words. */
async function readNames(scope: Scope, rows: Transaction[]) {
  const accounts = await listAccounts(scope);
  const accountNames = nameAccounts(accounts);
  const groups = new Map((await listCategoryGroups(scope)).map((group) => [group.id, group]));
  const categories = new Map((await listCategories(scope)).map((category) => [category.id, category]));
  const merchants = await scope.db
    .selectFrom('merchant')
    .select(['id', 'name'])
    .where(isAmong('id', [...new Set(rows.map(({ merchantId }) => merchantId))]))
    .execute();
  const tags = new Map((await listTags(scope)).map(({ id, name }) => [id, name]));
  const links = await scope.db
    .selectFrom('transactionTag')
    .select(['transactionId', 'tagId'])
    .where(isAmong('transactionId', rows))
    .execute();
  return {
    accountOf: new Map(
      accounts.map((account) => [account.id, { name: accountNames.get(account.id) ?? '', type: typeLabelOf(account) }]),
    ),
    // An unknown category, or one without a known group, gives empty words instead of failing.
    categoryOf: (id: string) => {
      const category = categories.get(id);
      const group = groups.get(category?.groupId ?? '');
      return { category: category?.name ?? '', categoryGroup: group?.name ?? '', categoryType: group?.type ?? '' };
    },
    merchantOf: new Map(merchants.map(({ id, name }) => [id, name])),
    businessOf: new Map((await listBusinessEntities(scope)).map(({ id, name }) => [id, name])),
    tagsOf: Map.groupBy(
      links.map(({ transactionId, tagId }) => ({ transactionId, name: tags.get(tagId) ?? '' })),
      ({ transactionId }) => transactionId,
    ),
  };
}

/** A part of the household's transactions as CSV, which the import reads back as they are. */
export async function writeTransactions(
  scope: Scope,
  wanted: TransactionFilterInput | null | undefined,
  after: string | null | undefined,
) {
  const filters = wanted ?? { transactionVisibility: 'all_transactions' };
  const place = readPlace(after);
  // Continues strictly below the last row's date and id. Unlike an offset, this neither repeats
  // nor skips rows when newer ones are added between two calls.
  const rows = await selectMatching(scope, filters)
    .selectAll()
    .$if(place !== undefined, (query) => query.where(sql`(date, id)`, '<', sql`(${place?.date}, ${place?.id})`))
    .orderBy('date', 'desc')
    .orderBy('id', 'desc')
    .limit(ROWS_PER_PART)
    .execute();
  const { firsts, isInSplit } = await findWholeSplits(scope, rows, filters);
  const inSplits = [...firsts.values()].flatMap(({ whole, parts }) => [whole, ...parts]);
  // Originals and parts from outside the current rows need their names too.
  const { accountOf, businessOf, categoryOf, merchantOf, tagsOf } = await readNames(scope, [...rows, ...inSplits]);

  function toCells(row: Transaction, split = '') {
    const account = accountOf.get(row.accountId);
    // The amount stays empty for a row that has splits, so that adding up the column doesn't count
    // the money twice. The three category columns are filled in below.
    const texts: Record<Column, string> = {
      date: row.date,
      merchant: protectText(merchantOf.get(row.merchantId) ?? ''),
      category: '',
      categoryGroup: '',
      categoryType: '',
      account: protectText(account?.name ?? ''),
      accountType: account?.type ?? '',
      statement: protectText(row.statement ?? ''),
      notes: protectText(row.notes ?? ''),
      amount: row.hasSplits ? '' : fromCents(row.cents).toFixed(2),
      tags: protectText(joinNames((tagsOf.get(row.id) ?? []).map(({ name }) => name))),
      split,
      hidden: row.hideFromReports ? 'Yes' : '',
      needsReview: row.needsReview ? 'Yes' : '',
      business: protectText(businessOf.get(row.businessEntityId ?? '') ?? ''),
      inBalanceFrom: row.inBalanceFrom ?? '',
    };
    const { category, categoryGroup, categoryType } = categoryOf(row.categoryId);
    Object.assign(texts, { category: protectText(category), categoryGroup: protectText(categoryGroup), categoryType });
    return COLUMNS.map((column) => texts[column]);
  }

  // Numbers run on through the whole file: after a place with 2 splits, the next one is number 3.
  let splits = place?.splits ?? 0;
  const lines = rows.flatMap((row) => {
    const split = firsts.get(row.id);
    // A part of a whole split that isn't its first has its line in the block already.
    if (!split) return isInSplit(row) ? [] : [toCells(row)];
    splits += 1;
    const number = splits;
    return [
      toCells(split.whole, toSplitLabel(number)),
      ...split.parts.map((part, index) => toCells(part, toSplitLabel(number, index + 1))),
    ];
  });
  const headings = place ? [] : [COLUMNS.map((column) => OWN_HEADINGS[column])];
  const all = [...headings, ...lines];
  // A full part may have more after it. If the rows end exactly there, as with 8000, one more call
  // returns no rows and ends the file.
  const last = rows.length === ROWS_PER_PART ? rows.at(-1) : undefined;
  return {
    text: writeRows(all),
    next: last ? `${last.date} ${last.id} ${splits}` : null,
  };
}
