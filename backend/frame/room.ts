import type { Scope } from './context.ts';
import { Refusal } from './refusal.ts';

/** The tables whose records members make themselves, one at a time, and which are mostly read as a whole. */
type Table = 'account' | 'businessEntity' | 'category' | 'categoryGroup' | 'holding' | 'rule' | 'tag';

/** Refuses one more record than a household can have. Whoever has more already keeps them. */
export async function requireRoom({ db }: Scope, table: Table, max: number, kind: string) {
  const { count } = await db
    // To the type checker, one table that is counted is like another.
    .selectFrom(table as 'tag')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .executeTakeFirstOrThrow();
  if (count >= max) throw new Refusal(`A household can have at most ${max} ${kind}.`);
}
