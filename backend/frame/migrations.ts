import type { DatabaseSync } from 'node:sqlite';
import type { Feature } from './feature.ts';
import { prepareUndoLog, undoUnfinishedWrites } from './undo.ts';

const describeOrphans = (sqlite: DatabaseSync) =>
  sqlite
    .prepare('select "table", parent, count(*) as count from pragma_foreign_key_check group by 1, 2')
    .all()
    .map(({ table, parent, count }) => `${String(count)} of "${String(table)}" without their "${String(parent)}"`);

/** Whether a later release has changed the database in ways that this one doesn't know. */
export function isFromLaterRelease(sqlite: DatabaseSync, features: Feature[]) {
  if (!sqlite.prepare(`select 1 from sqlite_schema where name = 'migration'`).get()) return false;
  const known = new Set(
    features.flatMap((feature) => Object.keys(feature.migrations ?? {}).map((name) => `${feature.name} ${name}`)),
  );
  const seen = sqlite.prepare('select feature, name from migration').all();
  return seen.some(({ feature, name }) => !known.has(`${String(feature)} ${String(name)}`));
}

/**
 * Runs the migrations that the database hasn't seen, all or none. Each feature counts its own, so their names never
 * collide. `copy` is called before anything changes in a database that has been used.
 */
export function migrate(sqlite: DatabaseSync, features: Feature[], copy?: () => void) {
  undoUnfinishedWrites(sqlite);
  sqlite.exec('create table if not exists migration (feature text, name text, primary key (feature, name))');
  const seen = sqlite.prepare('select feature, name from migration').all();
  const pending = features.flatMap((feature) =>
    Object.entries(feature.migrations ?? {})
      .filter(([name]) => !seen.some((row) => row.feature === feature.name && row.name === name))
      .map(([name, sql]) => ({ feature: feature.name, name, sql })),
  );
  // An earlier release doesn't open a database with a table that it doesn't know, so the copy gets none.
  if (pending.length > 0 && seen.length > 0) copy?.();
  prepareUndoLog(sqlite);
  if (pending.length === 0) return;

  // A table is rebuilt by dropping the old one, which would delete the rows that refer to it. The keys can only be
  // switched off outside a transaction.
  sqlite.exec('pragma foreign_keys = off; begin immediate');
  try {
    // What a write in steps removed may have come back after whatever it refers to was deleted.
    const knownOrphans = describeOrphans(sqlite);
    const record = sqlite.prepare('insert or ignore into migration (feature, name) values (?, ?)');
    for (const { feature, name, sql } of pending) {
      try {
        // Another server may have started on the same folder meanwhile.
        if (record.run(feature, name).changes > 0) sqlite.exec(sql);
      } catch (cause) {
        throw new Error(`The migration "${name}" of ${feature} failed`, { cause });
      }
    }
    const orphans = describeOrphans(sqlite).filter((orphan) => !knownOrphans.includes(orphan));
    if (orphans.length > 0) throw new Error(`The migrations would leave ${orphans.join(', ')}: nothing was changed`);
    sqlite.exec('commit');
  } finally {
    if (sqlite.isTransaction) sqlite.exec('rollback');
    sqlite.exec('pragma foreign_keys = on');
  }
}

/**
 * Without a key, a write that is done in steps couldn't be undone. With one that SQLite hands out again, another household's
 * row could meanwhile have got it.
 */
function requireKeys(sqlite: DatabaseSync) {
  const table = sqlite
    .prepare(
      `select name from pragma_table_list join sqlite_schema using (name)
        where schema = 'main' and pragma_table_list.type = 'table' and name not like 'sqlite%' and name <> 'writeStep'
          and not exists (
            select 1 from pragma_table_info(sqlite_schema.name)
            where pk > 0 and (upper(pragma_table_info.type) <> 'INTEGER' or sql like '%autoincrement%')
          )`,
    )
    .get();
  if (table) throw new Error(`"${String(table.name)}" needs a primary key that is never used again`);
}

/**
 * Finds what belongs to households, in lower case: tables, views and full-text tables. Makes a reference from one
 * household's row to another's fail exactly as a reference to nothing does.
 */
export function guardHouseholdTables(sqlite: DatabaseSync, features: Feature[]) {
  const shared = new Set<string>([
    'migration',
    'writeStep',
    ...features.flatMap((feature) => feature.sharedTables ?? []),
  ]);
  const tables = sqlite
    .prepare(`select name, type from pragma_table_list where schema = 'main' and name not like 'sqlite%'`)
    .all()
    .map(({ name, type }) => ({ table: String(name), type }))
    .filter(({ table }) => !shared.has(table));
  const householdTables = new Set(tables.map(({ table }) => table.toLowerCase()));

  const findHouseholdColumn = sqlite.prepare(`select 1 from pragma_table_info(?) where name = 'householdId'`);
  const listReferences = sqlite.prepare('select "table", "from", "to" from pragma_foreign_key_list(?)');

  for (const { table, type } of tables) {
    // The tables in which SQLite keeps a full-text table's content are nobody's to read.
    if (type === 'shadow') continue;
    if (!findHouseholdColumn.get(table)) {
      throw new Error(`"${table}" needs a householdId column, or a place in its feature's sharedTables`);
    }
    for (const reference of listReferences.all(table)) {
      const [parent, column, key] = [String(reference.table), String(reference.from), String(reference.to ?? 'id')];
      if (!householdTables.has(parent.toLowerCase())) continue;
      for (const event of ['insert', `update of "${column}"`]) {
        sqlite.exec(`
          create temp trigger "${table} ${column} ${event.slice(0, 6)}" before ${event} on main."${table}"
          when new."${column}" is not null
            and (select householdId from "${parent}" where "${key}" = new."${column}") <> new.householdId
          begin select raise(abort, 'FOREIGN KEY constraint failed'); end
        `);
      }
    }
  }
  requireKeys(sqlite);
  return householdTables;
}
