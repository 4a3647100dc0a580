import { chunk, partition, sumBy } from 'es-toolkit';
import { toNameKey } from '../../common/rules/names.ts';
import {
  createReader,
  holdsBalances,
  type Entry,
  type Reading,
  type Unreadable,
} from '../../common/rules/statements/reading.ts';
import { isWhole, readSplitLabel } from '../../common/rules/statements/splits.ts';
import { BrokenFile, decodeInSteps, readLines } from '../../common/rules/statements/table.ts';
import type { Context, Scope, Transact } from '../frame/context.ts';
import { DAY_MS, HOUR_MS, stampAfter } from '../frame/dates.ts';
import type { FormFile } from '../frame/form.ts';
import { newId } from '../frame/ids.ts';
import { cutText } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineJob } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import { readForm, slowMemberRoute, type RestRequest } from '../frame/rest.ts';
import { inSteps, inTurnOf } from '../frame/turns.ts';
import { NO_CHOICES } from './choices.ts';
import { changeImport, findImport, forgetImport } from './imports.ts';
import { createLastBalances } from '../../common/rules/statements/lastBalances.ts';
import { createNameList, NO_NAMES } from '../../common/rules/statements/nameList.ts';
import { readReading } from './readReading.ts';

const MAX_FILE_BYTES = 30_000_000;
const FORM_OVERHEAD_BYTES = 20_000;
const MAX_WORDS_LENGTH = 300;
const ROWS_PER_TURN = 1000;
/** How many rows are saved at a time, while the household's other writes wait. */
const ROWS_PER_STEP = 500;
/** How many accounts a file may name. With more, another column is meant. */
const MAX_ACCOUNTS = 200;
/**
 * How much a household may have uploaded that has yet to come in. Its rows take up several times as much. The largest
 * file still fits.
 */
const MAX_WAITING_BYTES = MAX_FILE_BYTES;
/** How many rows may be unreadable. More are one fault of the whole file. */
const MAX_UNREADABLE = 10_000;

/** A transaction of the file, with its parts where it is split. */
export type WholeEntry = Entry & { parts?: Entry[] };

/** How many parts a split may have. No file of this app has more. */
const MAX_PARTS = 100;

const isPartOf = (whole: WholeEntry, entry: Entry | Unreadable): entry is Entry => {
  if ('reason' in entry) return false;
  const { split, part } = readSplitLabel(entry.split);
  return part > 0 && split === whole.split;
};

/** Whether a split begins here: with what was split, or in the files of some apps with its first part. */
const beginsSplit = (entries: readonly (Entry | Unreadable)[], at: number) => {
  const [entry, above] = [entries[at]!, entries[at - 1]];
  if ('reason' in entry) return false;
  const isFirst = readSplitLabel(entry.split).part === 1;
  return isWhole(entry) || (isFirst && !(above && !('reason' in above) && isWhole(above)));
};

/** The whole of a split, where a file only has its parts. */
const toWhole = (part: Entry): Entry => ({
  ...part,
  split: readSplitLabel(part.split).split,
  category: '',
  categoryGroup: '',
  notes: '',
  tags: [],
});

/** Puts the rows of a split together. They follow each other. */
function joinSplits(entries: readonly (Entry | Unreadable)[]) {
  const joined: (WholeEntry | Unreadable)[] = [];
  let at = 0;
  while (at < entries.length) {
    const entry = entries[at]!;
    if ('reason' in entry || !beginsSplit(entries, at)) {
      joined.push(entry);
      at += 1;
      continue;
    }
    const whole = isWhole(entry) ? entry : toWhole(entry);
    if (isWhole(entry)) at += 1;
    const start = at;
    while (at < entries.length && at - start < MAX_PARTS && isPartOf(whole, entries[at]!)) at += 1;
    const parts = entries.slice(start, at) as Entry[];
    const cents = sumBy(parts, (part) => part.cents);
    // A single part is a transaction of its own.
    if (parts.length > 1) joined.push({ ...whole, cents, parts });
    else joined.push(...(isWhole(entry) ? [{ line: entry.line, reason: 'Its parts are missing.' }] : []), ...parts);
  }
  return joined;
}

const toRow = (importId: string, entry: WholeEntry | Unreadable) => {
  const common = { importId, line: entry.line, transactionId: newId(), knownId: null };
  if ('reason' in entry) {
    const { reason, isLeftOut = false } = entry;
    return { ...common, accountName: '', date: '', cents: 0, words: '', problem: reason, isLeftOut, entry: null };
  }
  const { date, cents, merchant, statement } = entry;
  return {
    ...common,
    accountName: toNameKey(entry.account),
    date,
    cents,
    words: cutText(`${merchant} ${statement}`, MAX_WORDS_LENGTH),
    problem: null,
    isLeftOut: false,
    entry: JSON.stringify(entry),
  };
};

/** Deletes a file that nobody has gone on with. */
export const forgetAbandoned = defineJob<{ id: string }>({
  name: 'imports.forget',
  run: ({ data: { id }, transact }) =>
    transact(async (scope) => {
      const status = (await findImport(scope, id))?.status;
      // Somebody has just gone on with it, but may still leave it at that.
      if (status === 'checking') await forgetLater(scope, id);
      else if (status && ['reading', 'ready', 'checked'].includes(status)) await forgetImport(scope, id);
    }),
});

const forgetLater = (scope: Scope, id: string) =>
  scope.schedule(forgetAbandoned, { id }, { dueAt: stampAfter(scope.now(), DAY_MS) });

/**
 * Refuses a file while the household has too much that waits. The one whose place it takes makes room, and so does what
 * has waited for an hour.
 */
async function requireRoom(scope: Scope, earlierId?: string) {
  const waiting = await scope.db
    .selectFrom('fileImport')
    .innerJoin('uploadedFile', 'importId', 'fileImport.id')
    .select(['fileImport.id', 'status', 'sizeBytes', 'createdAt'])
    .where('status', 'in', ['reading', 'ready', 'checking', 'checked'])
    .execute();
  const hourAgo = stampAfter(scope.now(), -HOUR_MS);
  const isLeft = ({ id, status, createdAt }: (typeof waiting)[number]) =>
    status !== 'checking' && (id === earlierId || createdAt < hourAgo);
  const hasRoom = (files: typeof waiting) => sumBy(files, ({ sizeBytes }) => sizeBytes) < MAX_WAITING_BYTES;
  const [left, others] = partition(waiting, isLeft);
  if (!hasRoom(others)) {
    throw new Refusal('Your household has uploaded a lot just now. Please try again in an hour.');
  }
  for (const { id } of left) {
    if (id === earlierId || !hasRoom(waiting)) await scope.schedule(forgetAbandoned, { id });
  }
}

async function begin(scope: Scope, { name, content }: FormFile, { isOwn, columns }: Reading, earlierId?: string) {
  await requireRoom(scope, earlierId);
  const id = newId();
  await scope.db
    .insertInto('fileImport')
    .values({
      id,
      userId: scope.userId,
      fileName: cutText(name) || 'File',
      isOwn,
      hasBalances: holdsBalances(columns),
      status: 'reading',
      names: JSON.stringify(NO_NAMES),
      choices: JSON.stringify(NO_CHOICES),
      createdAt: scope.now().toISOString(),
    })
    .execute();
  await scope.db.insertInto('uploadedFile').values({ importId: id, sizeBytes: content.length }).execute();
  await forgetLater(scope, id);
  return id;
}

interface Upload {
  id: string;
  text: string;
  reading: Reading;
  year: number;
  householdId: string;
}

/** Reads a file, and saves its rows beside the transactions, where they change nothing yet. */
async function readFile(transact: Transact<Context>, { id, text, reading, year, householdId }: Upload) {
  const read = createReader(reading, year);
  const names = createNameList(reading.columns);
  const balances = createLastBalances(reading);
  let newCount = 0;
  let unreadableCount = 0;
  /** Rows from the end of a piece, since the rest of their split may be in the next one. */
  let held: (Entry | Unreadable)[] = [];

  async function putAside(entries: (Entry | Unreadable)[]) {
    for (const entry of entries) if (!('reason' in entry)) names.add(entry);
    for (const some of chunk(joinSplits(entries), ROWS_PER_STEP)) {
      const rows = some.map((entry) => toRow(id, entry));
      newCount += rows.filter(({ problem }) => problem === null).length;
      unreadableCount += rows.filter(({ problem, isLeftOut }) => problem !== null && !isLeftOut).length;
      if (unreadableCount > MAX_UNREADABLE)
        throw new Refusal('Most of this file could not be read. Please check its columns.');
      await transact(({ db }) => insertMany(db, 'fileImportRow', rows));
    }
  }

  const pieces = readLines(text, reading.delimiter);
  try {
    for (;;) {
      const lines = await inTurnOf(householdId, () => pieces.next().value ?? undefined);
      if (!lines) break;
      const entries = [...held];
      const content = lines.filter(({ number }) => number > reading.headingLine);
      for (const some of chunk(content, ROWS_PER_TURN)) {
        const readSome = () =>
          some.map((line) => {
            const entry = read(line);
            balances.add(entry, line.cells);
            return entry;
          });
        entries.push(...(await inTurnOf(householdId, readSome)));
      }
      const last = entries.findLastIndex((_, at) => beginsSplit(entries, at));
      const end = last >= 0 && entries.length - last <= MAX_PARTS ? last : entries.length;
      held = entries.slice(end);
      await putAside(entries.slice(0, end));
    }
  } catch (error) {
    if (!(error instanceof BrokenFile)) throw error;
    // What came before it has been read, and this is told like any other row.
    held.push({ line: error.line, reason: error.message });
  }
  await putAside(held);
  if (newCount === 0) throw new Refusal('No transactions could be read from this file.');
  if (Object.keys(names.list().accounts).length > MAX_ACCOUNTS) {
    throw new Refusal('This file names too many accounts. Please check its columns.');
  }
  await transact((context) =>
    changeImport(context, id, {
      status: 'ready',
      unreadableCount,
      names: JSON.stringify(names.list()),
      balances: JSON.stringify(balances.listDays()),
    }),
  );
}

/**
 * Takes a form with a `file`, and with the `reading` that its owner has agreed to. Its rows are put aside, where they
 * change nothing. Gives the `session_key` by which it goes on. The one of an `earlier` file, whose place it takes,
 * goes.
 */
async function upload(transact: Transact<Context>, request: RestRequest) {
  const form = readForm(request);
  const [file] = form.files('file');
  if (!file) throw new Refusal('An upload is a form with a file.');
  if (file.content.length > MAX_FILE_BYTES) throw new Refusal('This file is too large.');
  const reading = readReading(form.text('reading'));
  const text = await inSteps(decodeInSteps(file.content));

  const begun = await transact(async (context) => ({
    id: await begin(context, file, reading, form.text('earlier')),
    year: Number(context.today().slice(0, 4)),
    householdId: context.householdId,
  }));
  try {
    await readFile(transact, { ...begun, text, reading });
  } catch (error) {
    await transact((context) => context.schedule(forgetAbandoned, { id: begun.id }));
    throw error;
  }
  return { session_key: begun.id };
}

export const uploadRoute = slowMemberRoute('POST', '/statements', upload, {
  maxBodyBytes: MAX_FILE_BYTES + FORM_OVERHEAD_BYTES,
});
