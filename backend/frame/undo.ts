import { constants, type DatabaseSync } from 'node:sqlite';

/** What a list of changes is made of: the name of a table, and then what happened to its rows. */
const TABLE = 'T'.charCodeAt(0);
const INSERTED = 0x12;
const DELETED = 0x09;
const UPDATED = 0x17;
/** The same for a list whose rows are found by their keys alone, whatever else they hold by now. */
const TABLE_BY_KEY = 'P'.charCodeAt(0);

const INTEGER = 1;
const REAL = 2;
const TEXT = 3;
const BLOB = 4;

/** Turns what a session of SQLite has noted into a list of changes that undoes it. */
export function toUndo(changes: Uint8Array): Uint8Array {
  const pieces: Uint8Array[] = [];
  let at = 0;
  /** For each column of the table, whether it is a part of the key. */
  let keys = changes.subarray(0, 0);

  function readNumber() {
    let number = 0;
    let byte = 0;
    do {
      byte = changes[at++] ?? 0;
      number = number * 128 + (byte & 127);
    } while (byte > 127);
    return number;
  }
  function skipValue() {
    const type = changes[at++];
    if (type === INTEGER || type === REAL) at += 8;
    if (type === TEXT || type === BLOB) {
      // Not in one line, which would take the place from before the number was read.
      const length = readNumber();
      at += length;
    }
  }
  /** In one piece: a list of its values would take many times the room. */
  function readRow() {
    const start = at;
    keys.forEach(skipValue);
    return changes.subarray(start, at);
  }

  while (at < changes.length) {
    const kind = changes[at++];
    const start = at;
    if (kind === TABLE) {
      const columns = readNumber();
      keys = changes.subarray(at, at + columns);
      at = changes.indexOf(0, at + columns) + 1;
      pieces.push(Uint8Array.of(TABLE_BY_KEY), changes.subarray(start, at));
      continue;
    }
    // A byte says whether a trigger did it, which is all the same here.
    at++;
    if (kind === INSERTED) {
      pieces.push(Uint8Array.of(DELETED, 0));
      for (const isKey of keys) {
        const valueStart = at;
        skipValue();
        if (isKey) pieces.push(changes.subarray(valueStart, at));
      }
    } else {
      pieces.push(Uint8Array.of(kind === DELETED ? INSERTED : UPDATED, 0), readRow());
      if (kind === UPDATED) readRow();
    }
  }
  return Buffer.concat(pieces);
}

/** Where the steps of writes that have yet to end are noted. */
const TABLE_NAME = 'writeStep';

/** Of two that changed a row, the later is undone first. */
const findLast = (sqlite: DatabaseSync, condition: string, ...values: (string | number)[]) =>
  sqlite.prepare(`select id, undo from ${TABLE_NAME} where ${condition} order by id desc limit 1`).get(...values);

/** Undoes a step, if there is one. */
function undoStep(sqlite: DatabaseSync, step: ReturnType<typeof findLast>) {
  if (!step) return false;
  // What triggers and foreign keys did is a part of it, so they must not do it again. Keys can only be switched off outside
  // a transaction.
  sqlite.exec('pragma foreign_keys = off; begin immediate');
  try {
    const triggers = sqlite.prepare(`select name, sql from sqlite_schema where type = 'trigger'`).all();
    for (const { name } of triggers) sqlite.exec(`drop trigger "${String(name)}"`);
    sqlite.applyChangeset(step.undo as Uint8Array, {
      onConflict: (conflict) =>
        conflict === constants.SQLITE_CHANGESET_CONFLICT
          ? constants.SQLITE_CHANGESET_REPLACE
          : constants.SQLITE_CHANGESET_OMIT,
    });
    for (const { sql } of triggers) sqlite.exec(String(sql));
    sqlite.prepare(`delete from ${TABLE_NAME} where id = ?`).run(Number(step.id));
    sqlite.exec('commit');
  } finally {
    if (sqlite.isTransaction) sqlite.exec('rollback');
    sqlite.exec('pragma foreign_keys = on');
  }
  return true;
}

/** Undoes the writes that were under way when the server ended, as if they had never begun. */
export function undoUnfinishedWrites(sqlite: DatabaseSync) {
  const hasLog = sqlite.prepare('select 1 from sqlite_schema where name = ?').get(TABLE_NAME);
  while (hasLog && undoStep(sqlite, findLast(sqlite, 'true')));
}

export const prepareUndoLog = (sqlite: DatabaseSync) =>
  sqlite.exec(`
    create table if not exists ${TABLE_NAME} (
      id integer primary key,
      write text not null,
      position integer not null,
      undo blob not null
    );
    create index if not exists ${TABLE_NAME}ByWrite on ${TABLE_NAME} (write);
  `);

/** Notes how to undo the steps of writes, each under the name of its write. */
export const createUndoLog = (sqlite: DatabaseSync) => ({
  /** Notes all changes until it is closed. */
  record: () => sqlite.createSession(),
  add(write: string, position: number, undo: Uint8Array) {
    sqlite.prepare(`insert into ${TABLE_NAME} (write, position, undo) values (?, ?, ?)`).run(write, position, undo);
  },
  clear(write: string) {
    sqlite.prepare(`delete from ${TABLE_NAME} where write = ?`).run(write);
  },
  /** Undoes the last step from this position on. Gives false when there is none. */
  undoLast: (write: string, position: number) =>
    undoStep(sqlite, findLast(sqlite, 'write = ? and position >= ?', write, position)),
});
