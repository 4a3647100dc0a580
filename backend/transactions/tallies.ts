import { sortBy } from 'es-toolkit';
import { sql, type RawBuilder } from 'kysely';
import { listCategories } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { defineLoader } from '../frame/loaders.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { TransactionFilterInput } from '../generated/resolvers.ts';
import { selectMatching } from './filters.ts';
import type { Tally } from './summaries.ts';

/**
 * SQL for all that transactions can be tallied by. By an index, SQLite would look up each of them by itself. The plus
 * has it read them as they lie.
 */
const COLUMNS = {
  day: sql`date`,
  week: sql`date(date, '-6 days', 'weekday 1')`,
  month: sql`substr(date, 1, 7) || '-01'`,
  account: sql`+accountId`,
  businessEntity: sql`+businessEntityId`,
  owner: sql`ownerUserId`,
  merchant: sql`+merchantId`,
  needsReviewByUser: sql`iif(needsReview, reviewerId, null)`,
} satisfies Record<string, RawBuilder<unknown>>;

export type TallyColumn = keyof typeof COLUMNS;

/** What transactions are tallied by. */
interface Cut {
  columns: TallyColumn[];
  /**
   * Whether each category has its own tallies. Otherwise one of each type stands for all of it: three are tallied much
   * faster than sixty.
   */
  byCategory: boolean;
}

/**
 * A tally with the values of the columns that it is by. `kind` is the id of its category, or of one of the same type.
 */
export type CutTally = Tally & Partial<Record<TallyColumn, string | null>> & { kind: string };

interface Request extends Cut {
  filters?: TransactionFilterInput | null;
}

function toKind(categories: Awaited<ReturnType<typeof listCategories>>) {
  const cases = [...Map.groupBy(categories, ({ type }) => type).values()].map((alike) => {
    const ids = alike.map(({ id }) => id);
    return sql`when ${isAmong('categoryId', ids)} then ${ids[0]}`;
  });
  return sql<string>`case ${sql.join(cases, sql` `)} end`;
}

/** Counts and sums up the matches for each value of these columns, by category or by its type. */
async function readTallies(scope: Scope, { filters, columns, byCategory }: Request): Promise<CutTally[]> {
  const categories = await listCategories(scope);
  const rows = await selectMatching(scope, filters)
    .select(columns.map((name) => COLUMNS[name].$castTo<string | null>().as(name)))
    .select(({ fn }) => [
      (byCategory ? sql<string>`+categoryId` : toKind(categories)).as('kind'),
      fn.countAll<number>().as('count'),
      fn.sum<number>('cents').as('sum'),
      fn.min('cents').as('min'),
      fn.max('cents').as('max'),
      fn.min('date').as('first'),
      fn.max('date').as('last'),
    ])
    // Rows lie by date, so days that come first need next to no sorting.
    .groupBy([...columns, 'kind'])
    .execute();
  const types = new Map(categories.map(({ id, type }) => [id, type]));
  // There can be thousands, and copies of them would cost more than all the rest.
  return rows.map((row) => Object.assign(row, { type: found(types.get(row.kind), 'category') }));
}

const isPartOf = (part: Cut, whole: Cut) =>
  (whole.byCategory || !part.byCategory) && part.columns.every((name) => whole.columns.includes(name));

/**
 * Reads the tallies that several fields of a query ask for. Of the same transactions, a grouping that is part of
 * another needs no reading of its own.
 */
const loadTallies = defineLoader(async (scope, keys) => {
  const answers = new Map<string, CutTally[]>();
  const requests = keys.map((key) => ({ key, ...(JSON.parse(key) as Request) }));
  for (const alike of Map.groupBy(requests, ({ filters }) => JSON.stringify(filters)).values()) {
    const finestFirst = sortBy(alike, [({ columns, byCategory }) => -columns.length - Number(byCategory)]);
    const read: (typeof alike)[number][] = [];
    for (const request of finestFirst) {
      const whole = read.find((other) => isPartOf(request, other)) ?? request;
      answers.set(request.key, answers.get(whole.key) ?? (await readTallies(scope, request)));
      if (whole === request) read.push(request);
    }
  }
  return answers;
});

/** Tallies of the matches by at least these columns, in any order. */
export const listTallies = async (scope: Scope, request: Request) =>
  (await loadTallies(scope, JSON.stringify(request))) ?? [];
