import { sql } from 'kysely';
import type { Entry } from '../../common/rules/statements/reading.ts';
import type { Transact } from '../frame/context.ts';
import type { JobScope } from '../frame/jobs.ts';
import { inSteps } from '../frame/turns.ts';
import { groupByPayee, joinInSteps, readPayments, type PaymentLine } from '../merchants/joining.ts';
import { findReferences, type MarkReference } from '../merchants/references.ts';
import { selectTold } from '../merchants/told.ts';
import type { KnownRow } from './knownRows.ts';
import { readAll, selectEntries } from './steps.ts';

/** Replaces the references in a row's texts by a stand-in, so that the name is read without them. */
export type MarkEntry = <Row extends Pick<Entry, 'merchant' | 'statement'>>(entry: Row) => Row;

const listTexts = ({ merchant, statement }: Pick<Entry, 'merchant' | 'statement'>) =>
  new Set([merchant, statement].filter(Boolean));

async function readTexts(transact: Transact<JobScope>, importId: string) {
  const texts: string[] = [];
  await readAll(transact, async (scope, limit, last?: { line: number }) => {
    const page = await selectEntries(scope, importId, limit, last).execute();
    return page.map(({ line, entry }) => {
      texts.push(...listTexts(JSON.parse(entry) as Entry));
      return { line };
    });
  });
  return texts;
}

const readPaymentLines = (transact: Transact<JobScope>, accountId: string) =>
  readAll(transact, (scope, limit, last?: PaymentLine) =>
    selectTold(scope, accountId)
      .$if(last !== undefined, (query) =>
        query.where(sql`(date, ${sql.ref('transaction.id')})`, '>', sql`(${last?.date}, ${last?.id})`),
      )
      .orderBy('date')
      .orderBy('transaction.id')
      .limit(limit)
      .execute(),
  );

/** Lists the transactions whose texts have a reference. */
function* listMarked(told: readonly PaymentLine[], mark: MarkReference) {
  const marked: PaymentLine[] = [];
  for (const each of told) {
    if (mark(each.statement) !== each.statement) marked.push(each);
    yield;
  }
  return marked;
}

/** Joins the merchants of earlier transactions that only a reference told apart. */
async function joinEarlier(transact: Transact<JobScope>, earlier: readonly PaymentLine[], mark: MarkReference) {
  const marked = await inSteps(listMarked(earlier, mark));
  for (const payments of groupByPayee(await readPayments(marked, mark))) await joinInSteps(transact, payments);
}

/** Lists the texts of earlier payments, with what earlier files said of those that were known. */
function listEarlierTexts(earlier: readonly PaymentLine[], known: readonly KnownRow[]) {
  const texts = new Map(earlier.map(({ id, statement }) => [id, new Set([statement])]));
  for (const { id, entry } of known) {
    const own = texts.get(id) ?? new Set();
    texts.set(id, own);
    for (const text of listTexts(entry)) own.add(text);
  }
  return [...texts.values()].flatMap((own) => [...own]);
}

/**
 * Finds the references in a bank's file, by its own texts and by those that its accounts have already. Merchants of
 * these accounts that only such a reference told apart become one.
 */
export async function markReferences(
  transact: Transact<JobScope>,
  importId: string,
  accountIds: readonly string[],
  known: readonly KnownRow[],
): Promise<MarkEntry> {
  let earlier: PaymentLine[] = [];
  for (const accountId of new Set(accountIds)) earlier = earlier.concat(await readPaymentLines(transact, accountId));
  const saidEarlier = known.filter((row) => row.importId !== importId && accountIds.includes(row.accountId));
  const mark = await findReferences(await readTexts(transact, importId), listEarlierTexts(earlier, saidEarlier));
  await joinEarlier(transact, earlier, mark);
  return (entry) => ({ ...entry, merchant: mark(entry.merchant), statement: mark(entry.statement) });
}
