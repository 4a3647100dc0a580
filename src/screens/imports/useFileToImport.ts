/*
 * Keeps the file that somebody has chosen in screen state, together with how it is read, which
 * doubts are open and what has been chosen for it. A pick is recognized once; later answers and
 * column changes go through `settle`, which decides the reading again from the same lines. From
 * lines and reading the hook derives the content that the screens show and map. A check notes its
 * import's id on the file, and `tellImported` with that id clears it.
 */
import { pick, without } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useEffect, useEffectEvent, useMemo } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createScreenState } from '@/navigation/createScreenState';
import { showAlert } from '@/platform/alert';
import { chooseFile } from '@/platform/filePicker';
import { createEmitter } from '@common/lib/createEmitter';
import type { Columns } from '@common/rules/statements/columns';
import { createLastBalances } from '@common/rules/statements/lastBalances';
import { createNameList } from '@common/rules/statements/nameList';
import { findOtherKind } from '@common/rules/statements/otherFiles';
import {
  createReader,
  decide,
  recognize,
  type Doubt,
  type Entry,
  type Reading,
} from '@common/rules/statements/reading';
import { decodeText } from '@common/rules/statements/table';
import { createTransferFinder } from '@common/rules/statements/transfers';
import { createExamples } from './examples';
import { NOTHING_CHOSEN, type Choices } from './useMappings';

const TYPES = [
  'text/csv',
  'text/plain',
  'text/tab-separated-values',
  'application/vnd.ms-excel',
  '.csv',
  '.tsv',
  '.txt',
  // These can't be read, but told apart.
  '.xlsx',
  '.zip',
  '.pdf',
  '.ofx',
  '.qfx',
  '.qif',
];

/**
 * The columns that bear on an amount and its sign. A change in one of them makes earlier answers
 * about the direction of money worthless.
 */
const MONEY = ['amount', 'debit', 'credit', 'direction'] as const;

type File = ReturnType<typeof recognize> & {
  uri: string;
  name: string;
  /** The doubts that its owner has settled. */
  answered?: Doubt[];
  choices: Choices;
  /** The import in which it was last checked. */
  importId?: string;
};

/**
 * Carries the id of an import from wherever it is started to the hook that holds the file.
 */
const imports = createEmitter<[id: string]>();

/** Lets go of the chosen file that is now being imported. */
export const tellImported = imports.emit;

const useChosenFile = createScreenState<File | undefined>();

/** The file that somebody has chosen, how it is read, and what it still takes to know that. */
export function useFileToImport() {
  const [file, setFile] = useChosenFile(() => undefined);
  const thisYear = DateTime.now().year;

  // A cancelled picker, another kind of file or one without rows returns before `setFile`, so the
  // file chosen earlier stays.
  async function choose() {
    const picked = await chooseFile(TYPES);
    if (!picked) return;
    const bytes = new Uint8Array(await (await fetch(picked.uri)).arrayBuffer());
    // Looks at the raw bytes, before they are decoded as text.
    const other = findOtherKind(bytes);
    if (other) return showAlert(`This is ${other.name}`, `Only CSV files can be read. ${other.help}`);
    const recognized = recognize(decodeText(bytes), thisYear);
    if (recognized.lines.length === 0) {
      showAlert('This file has no rows', 'Please choose a CSV file, as banks and finance apps export them.');
      return;
    }
    // Starts from nothing: answers, choices and the noted import of an earlier file don't carry
    // over.
    setFile({ ...recognized, uri: picked.uri, name: picked.fileName ?? 'File', choices: NOTHING_CHOSEN });
  }

  // Decides the reading again, passing on as fixed only those fields of `known` that are named in
  // `answered`. The other doubts may come out differently than before.
  function settle(known: Reading, answered: Doubt[]) {
    if (!file) return;
    const { reading, doubts } = decide(file.lines, known, thisYear, pick(known, answered));
    // Whoever sees money go the wrong way turns it, even if the file seemed sure.
    const isReversed = (answered.includes('isReversed') ? known : reading).isReversed;
    setFile({ ...file, reading: { ...reading, isReversed }, doubts, answered });
  }

  // If only the merchant column changes, all answers stay. If `debit` changes, the answer on
  // `isReversed` is dropped and the sides no longer count as guessed.
  function changeColumns(columns: Columns) {
    if (!file) return;
    const { reading, answered = [] } = file;
    const isSame = MONEY.every((field) => columns[field] === reading.columns[field]);
    const known = { ...reading, columns, areSidesGuessed: reading.areSidesGuessed && isSame };
    settle(known, isSame ? answered : without(answered, 'isReversed'));
  }

  // Takes the doubt out before adding it again, so that it is listed once however often it is
  // answered. An answer to `dayOrder` also drops the one to `lastDay`.
  function answer(doubt: Doubt, change: Partial<Reading>) {
    if (!file) return;
    // Of days that mean others now, another one may be the last.
    const others = without(file.answered ?? [], doubt, doubt === 'dayOrder' ? 'lastDay' : doubt);
    settle({ ...file.reading, ...change }, [...others, doubt]);
  }

  const setChoices = (choices: Choices) => file && setFile({ ...file, choices });

  const noteCheck = useStableCallback((importId: string) => file && setFile({ ...file, importId }));
  // An effect event sees the file of the latest render, though the effect below subscribes only
  // once. Another import's id leaves the file alone.
  const forget = useEffectEvent((importId: string) => file?.importId === importId && setFile(undefined));
  useEffect(() => imports.subscribe((importId) => forget(importId)), []);

  const { lines, reading } = file ?? {};
  // Depends on lines and reading, which `setChoices` and `noteCheck` leave as they are, so
  // choosing an account doesn't read the whole file again.
  const content = useMemo(() => {
    if (!lines || !reading) return undefined;
    const read = createReader(reading, thisYear);
    const names = createNameList(reading.columns);
    const balances = createLastBalances(reading);
    const examples = createExamples();
    const transfers = createTransferFinder();
    const sums = new Map<string, number>();
    const entries: Entry[] = [];
    for (const line of lines) {
      const entry = read(line);
      // Comes before the `continue`, so balances also get the lines that yield no entry.
      balances.add(entry, line.cells);
      if ('reason' in entry) continue;
      entries.push(entry);
      transfers.add(entry);
      examples.add(entry);
    }
    // Needs a second pass: whether an entry is a transfer is asked only after the finder has been
    // given every entry.
    for (const entry of entries) {
      // What only moved needs no category of the file.
      const category = transfers.has(entry) ? '' : entry.category;
      names.add({ ...entry, category });
      // In cents, with the sign kept: 500 in and 200 out under one name leave 300, which makes it
      // an income below. A sum of 0 doesn't.
      sums.set(category, (sums.get(category) ?? 0) + entry.cents);
    }
    return {
      count: entries.length,
      examples: examples.list().map((entry) => ({ ...entry, isTransfer: transfers.has(entry) })),
      incomes: new Set([...sums].flatMap(([name, cents]) => (cents > 0 ? name : []))),
      names: names.list(),
      saidBalances: balances.listDays(),
    };
  }, [lines, reading, thisYear]);

  return { file, content, choose, changeColumns, answer, setChoices, noteCheck };
}
