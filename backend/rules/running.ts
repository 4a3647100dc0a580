import { expressionBuilder, sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import type { Cause } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import { listActions, type Action } from './actions.ts';
import { selectMatchesOf } from './conditions.ts';

export type Rule = Row<'rule'>;

/** How far back the count of a rule's latest changes goes. */
export const RECENT = '-30 days';

const eb = expressionBuilder<Tables, 'transaction'>();

export const listRules = ({ db }: Scope) => db.selectFrom('rule').selectAll().orderBy('position').execute();

/** True where at least one of the actions would really change something. */
export const changesAnything = (actions: Action[]) => eb.or(actions.map(({ changes }) => changes));

async function noteApplication({ db, now }: Scope, ruleId: string, count: number) {
  const appliedAt = now().toISOString();
  await db.insertInto('ruleApplication').values({ id: newId(), ruleId, appliedAt, count }).execute();
  await db
    .deleteFrom('ruleApplication')
    .where('ruleId', '=', ruleId)
    .where(sql`julianday(appliedAt)`, '<', sql`julianday(${appliedAt}, ${RECENT})`)
    .execute();
}

/** Changes those of the transactions that the rule is for, and notes it. Without ids, that is the whole history. */
export async function applyRule(scope: Scope, { id, definition }: Rule, ids?: string[], cause?: Cause) {
  const matches = ids
    ? selectMatchesOf(scope, definition).where(isAmong('id', ids))
    : selectMatchesOf(scope, definition);
  // Most rules match nothing that has just arrived, and need no look-up of what they would do.
  if (ids && !(await matches.select('id').limit(1).executeTakeFirst())) return;
  const actions = await listActions(scope, definition, { cause });
  if (actions.length === 0) return;

  // Read before the first action, which may change what the rule looks for.
  const changed = await matches
    .select((all) => ['id', ...actions.map(({ changes }, index) => all.parens(changes).as(`action${index}`))] as const)
    .where(changesAnything(actions))
    .execute();
  if (changed.length === 0) return;
  for (const [index, { apply }] of actions.entries()) {
    const affected = changed.filter((row) => Boolean(row[`action${index}` as keyof typeof row]));
    if (affected.length > 0)
      await apply(
        scope,
        affected.map((row) => row.id),
        cause ?? 'byHand',
      );
  }
  await noteApplication(scope, id, changed.length);
}

/** Runs every rule on transactions that have just been added. Each sees what the earlier ones did. */
export async function runRules(scope: Scope, ids: string[], cause: Cause) {
  for (const rule of await listRules(scope)) {
    await sql`savepoint oneRule`.execute(scope.db);
    try {
      await applyRule(scope, rule, ids, cause);
    } catch (error) {
      // Whatever is wrong with a rule, the transactions themselves must arrive.
      await sql`rollback to oneRule`.execute(scope.db);
      console.error(`The rule ${rule.id} failed:`, error);
    }
    await sql`release oneRule`.execute(scope.db);
  }
}
