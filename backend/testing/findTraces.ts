import { sql } from 'kysely';
import type { setUpTestServer } from './testServer.ts';

/** The tables that still name one of the ids. */
export async function findTraces(server: ReturnType<typeof setUpTestServer>, ids: string[]) {
  const { database } = server.services();
  const traces: string[] = [];
  for (const { name } of await database.introspection.getTables()) {
    const { rows } = await sql`select * from ${sql.table(name)}`.execute(database);
    const text = JSON.stringify(rows);
    // The last known net worth is written anew every hour.
    if (name !== 'netWorthMark' && ids.some((id) => text.includes(id))) traces.push(name);
  }
  return traces;
}
