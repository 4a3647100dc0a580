import type { Scope } from './context.ts';
import { Refusal } from './refusal.ts';
import type { Tables } from './tables.ts';

/**
 * Refuses one more record than a household can have, where members make them one at a time and mostly read them as a whole.
 * Whoever has more already keeps them.
 */
export async function requireRoom({ db }: Scope, table: keyof Tables, max: number, kind: string) {
  const { count } = await db
    // To the type checker, one table that is counted is like another.
    .selectFrom(table as 'tag')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .executeTakeFirstOrThrow();
  if (count >= max) throw new Refusal(`A household can have at most ${max} ${kind}.`);
}
