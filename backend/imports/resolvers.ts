import { expressionBuilder } from 'kysely';
import { loadCategory } from '../categories/categories.ts';
import type { Context, Scope } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import { toPage } from '../frame/input.ts';
import { fromCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row, Tables } from '../frame/tables.ts';
import type {
  MutationParseStatementArgs,
  MutationUndoStatementImportArgs,
  ParseStatementInput,
  QueryPreviewedStatementRowsArgs,
  QueryStatementImportArgs,
} from '../generated/resolvers.ts';
import { loadTransaction } from '../transactions/transactions.ts';
import { listTypedBalances } from './balances.ts';
import { readChoices } from './choices.ts';
import { listDoublesOfFile } from './doubles.ts';
import { changeImport, findImport, isOtherUnderWay, listImports, requireImport, type FileImport } from './imports.ts';
import { importFile, undoImport } from './jobs.ts';
import { previewRows, type PreviewedRow } from './preview.ts';
import { countSorted } from './sortingKnown.ts';

type ImportRow = Row<'fileImportRow'>;
type Page = { limit?: number | null; offset?: number | null };

const DEFAULT_ROWS = 100;

const eb = expressionBuilder<Tables, 'fileImportRow'>();

/** Whether the transaction that a row is a duplicate of is still there. */
const isThere = eb.exists(
  eb.selectFrom('transaction').select('transaction.id').whereRef('transaction.id', '=', 'fileImportRow.knownId'),
);

async function countDeleted({ db }: Scope, { id }: FileImport) {
  const { count } = await db
    .selectFrom('fileImportRow')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .where('importId', '=', id)
    .where('knownId', 'is not', null)
    .where(({ not }) => not(isThere))
    .executeTakeFirstOrThrow();
  return count;
}

/** Refuses a file while another one is coming in, since both could bring the same rows. */
async function requireQuiet(scope: Scope, id: string) {
  if (await isOtherUnderWay(scope, id))
    throw new Refusal('Another file is still being imported. Please try again when that is done.');
}

/** Checks a file that was uploaded or, with `allowWarnings`, brings in what is new. */
async function parseStatement(context: Context, input: ParseStatementInput) {
  const { id, status, choices: before } = await requireImport(context, input.sessionKey);
  if (status !== 'ready' && status !== 'checked') throw new Refusal('This file is being imported already.');
  const isApproved = input.allowWarnings ?? false;
  if (isApproved) await requireQuiet(context, id);
  const choices = JSON.stringify(readChoices(input, before));
  await changeImport(context, id, { choices, status: 'checking', errorMessage: null });
  await context.schedule(importFile, { id, isApproved });
  return requireImport(context, id);
}

async function undoStatementImport(context: Context, id: string) {
  const { status } = await requireImport(context, id);
  if (!['imported', 'failed'].includes(status)) throw new Refusal('This file is still being imported.');
  await requireQuiet(context, id);
  await changeImport(context, id, { status: 'undoing', errorMessage: null });
  await context.schedule(undoImport, { id });
  return requireImport(context, id);
}

/** Counts the rows that are left out though they are no duplicates, by the reason, the most frequent first. */
const listLeftOut = ({ db }: Scope, { id }: FileImport) =>
  db
    .selectFrom('fileImportRow')
    .select(({ fn }) => ['problem as reason', fn.countAll<number>().as('count')])
    .where('importId', '=', id)
    .where('isLeftOut', '=', true)
    .groupBy('problem')
    .orderBy('count', 'desc')
    .limit(DEFAULT_ROWS)
    .execute();

function listRows({ db }: Scope, { id }: FileImport, column: 'knownId' | 'problem', wanted: Page) {
  const { start, size } = toPage(wanted, DEFAULT_ROWS);
  return db
    .selectFrom('fileImportRow')
    .selectAll()
    .where('importId', '=', id)
    .where(column, 'is not', null)
    .$if(column === 'knownId', (query) => query.where(isThere))
    .where('isLeftOut', '=', false)
    .orderBy('line')
    .limit(size)
    .offset(start)
    .execute();
}

export const resolvers: Resolvers = {
  Query: {
    previewedStatementRows: (_: unknown, { rows }: QueryPreviewedStatementRowsArgs, context: Context) =>
      previewRows(context, rows),
    statementImport: (_: unknown, { id }: QueryStatementImportArgs, context: Context) => findImport(context, id),
    statementImports: (_: unknown, _args: unknown, context: Context) => listImports(context),
  },
  Mutation: {
    async parseStatement(_: unknown, { input }: MutationParseStatementArgs, context: Context) {
      const { id, status, errorMessage } = await parseStatement(context, input);
      return {
        uploadStatementSession: {
          sessionKey: id,
          status,
          errorMessage,
          skipCheckForDuplicates: input.skipCheckForDuplicates ?? false,
          uploadedStatement: null,
        },
      };
    },
    async undoStatementImport(_: unknown, { id }: MutationUndoStatementImportArgs, context: Context) {
      return { statementImport: await undoStatementImport(context, id) };
    },
  },
  PreviewedStatementRow: {
    category: ({ categoryId }: PreviewedRow, _args: unknown, context: Context) => loadCategory(context, categoryId),
  },
  StatementImport: {
    deletedCount: (file: FileImport, _args: unknown, context: Context) => countDeleted(context, file),
    doubles: (file: FileImport, _args: unknown, context: Context) => listDoublesOfFile(context, file),
    importedCount: ({ doneCount }: FileImport) => doneCount,
    leftOut: (file: FileImport, _args: unknown, context: Context) => listLeftOut(context, file),
    sortedCount: (file: FileImport, _args: unknown, context: Context) => countSorted(context, file),
    typedBalances: (file: FileImport, _args: unknown, context: Context) => listTypedBalances(context, file),
    knownRows: (file: FileImport, page: Page, context: Context) => listRows(context, file, 'knownId', page),
    unreadableRows: (file: FileImport, page: Page, context: Context) => listRows(context, file, 'problem', page),
  },
  StatementImportRow: {
    amount: ({ cents, problem }: ImportRow) => (problem ? null : fromCents(cents)),
    date: ({ date }: ImportRow) => date || null,
    description: ({ words }: ImportRow) => words.trim() || null,
    transaction: ({ knownId }: ImportRow, _args: unknown, context: Context) => loadTransaction(context, knownId),
  },
};
