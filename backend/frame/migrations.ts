import type { DatabaseSync } from 'node:sqlite';
import type { Feature } from './feature.ts';

/** Runs the migrations that the database hasn't seen. Each feature counts its own, so their names never collide. */
export function migrate(sqlite: DatabaseSync, features: Feature[]) {
  sqlite.exec('create table if not exists migration (feature text, name text, primary key (feature, name))');
  const record = sqlite.prepare('insert or ignore into migration (feature, name) values (?, ?)');

  sqlite.exec('begin immediate');
  for (const feature of features) {
    for (const [name, sql] of Object.entries(feature.migrations ?? {})) {
      try {
        if (record.run(feature.name, name).changes > 0) sqlite.exec(sql);
      } catch (cause) {
        sqlite.exec('rollback');
        throw new Error(`The migration "${name}" of ${feature.name} failed`, { cause });
      }
    }
  }
  sqlite.exec('commit');
}

/**
 * Finds the tables that belong to households, and makes a reference from one household's row to another's fail
 * exactly as a reference to nothing does.
 */
export function guardHouseholdTables(sqlite: DatabaseSync, features: Feature[]) {
  const shared = new Set<string>(['migration', ...features.flatMap((feature) => feature.sharedTables ?? [])]);
  const tables = sqlite
    .prepare(`select name from pragma_table_list where schema = 'main' and type = 'table' and name not like 'sqlite%'`)
    .all()
    .map(({ name }) => String(name));
  const householdTables = new Set(tables.filter((table) => !shared.has(table)));

  const findHouseholdColumn = sqlite.prepare(`select 1 from pragma_table_info(?) where name = 'householdId'`);
  const listReferences = sqlite.prepare('select "table", "from", "to" from pragma_foreign_key_list(?)');

  for (const table of householdTables) {
    if (!findHouseholdColumn.get(table)) {
      throw new Error(`The table "${table}" needs a householdId column, or a place in its feature's sharedTables`);
    }
    for (const reference of listReferences.all(table)) {
      const [parent, column, key] = [String(reference.table), String(reference.from), String(reference.to ?? 'id')];
      if (!householdTables.has(parent)) continue;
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
  return householdTables;
}
