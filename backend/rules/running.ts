import { difference } from 'es-toolkit';
import { expressionBuilder, sql } from 'kysely';
import { inPart } from '../frame/connection.ts';
import type { Scope, Transact } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { defineJob, type JobScope } from '../frame/jobs.ts';
import { isAmong } from '../frame/search.ts';
import type { Row, Tables } from '../frame/tables.ts';
import type { Cause } from '../transactions/writes.ts';
import { listActions, type Action } from './actions.ts';
import { claimSorted } from './claims.ts';
import { selectMatchesOf } from './conditions.ts';

export type Rule = Row<'rule'>;
type AppliedRule = Pick<Rule, 'id' | 'definition'>;

/** Nobody else can write during a step. */
const ROWS_PER_STEP = 1000;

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

/** Changes those of the transactions that the rule would make different, and notes it. */
async function applyTo(scope: Scope, rule: AppliedRule, ids: string[], cause?: Cause) {
  const { id, definition } = rule;
  const matches = selectMatchesOf(scope, definition, scope.db.selectFrom('transaction').where(isAmong('id', ids)));
  // Most rules match nothing that has just arrived, and need no look-up of what they would do.
  if (!(await matches.select('id').limit(1).executeTakeFirst())) return;
  const actions = await listActions(scope, definition, { cause, ruleId: id });
  if (actions.length === 0) return;
  await claimSorted(scope, rule, matches);

  // Read before the first action, which may change what the rule looks for.
  const changed = await matches
    .select((all) => ['id', ...actions.map(({ changes }, index) => all.parens(changes).as(`action${index}`))] as const)
    .where(changesAnything(actions))
    .execute();
  if (changed.length === 0) return;
  for (const [index, { apply }] of actions.entries()) {
    const affected = changed.filter((row) => Boolean(row[`action${index}` as keyof typeof row])).map((row) => row.id);
    if (affected.length > 0) await apply(scope, affected, cause ?? 'byHand');
  }
  await noteApplication(scope, id, changed.length);
}

type Place = Pick<Row<'transaction'>, 'date' | 'id'>;

/**
 * Changes the newest of the transactions that the rule has yet to change, or the newest before a place in the history.
 * Gives the place to go on from, if there may be more.
 */
async function applyToNext(scope: Scope, rule: AppliedRule, before?: Place) {
  const actions = await listActions(scope, rule.definition);
  if (actions.length === 0) return undefined;
  const rowsOfEach = rule.definition.splitTransactionsAction?.splitsInfo.length ?? 1;
  const max = Math.ceil(ROWS_PER_STEP / rowsOfEach);
  const next = await selectMatchesOf(scope, rule.definition)
    .select(['date', 'id'])
    .where(changesAnything(actions))
    .$if(before !== undefined, (query) => query.where(sql`(date, id)`, '<', sql`(${before?.date}, ${before?.id})`))
    .orderBy('date', 'desc')
    .orderBy('id', 'desc')
    .limit(max)
    .execute();
  const ids = next.map(({ id }) => id);
  await applyTo(scope, rule, ids);
  return next.length === max ? next.at(-1) : undefined;
}

/** Others can write between its steps. Should it begin anew, it finds only what is still to be changed. */
export const applyToRest = defineJob<AppliedRule & { before?: Place }>({
  name: 'rules.applyToRest',
  isWaitedFor: true,
  async run({ data: { before, ...rule }, transact }) {
    const isThere = ({ db }: Scope) => db.selectFrom('rule').select('id').where('id', '=', rule.id).executeTakeFirst();
    let place = before;
    do {
      place = await transact(async (scope) => ((await isThere(scope)) ? applyToNext(scope, rule, place) : undefined));
    } while (place);
  },
});

/** Changes the whole history: a short one at once, and what is left of a long one by a job. */
export async function applyToHistory(scope: Scope, { id, definition }: Rule) {
  const rule = { id, definition };
  const before = await applyToNext(scope, rule);
  if (before) await scope.schedule(applyToRest, { ...rule, before });
}

/** Does something for each rule. Whatever is wrong with one of them, the transactions themselves must arrive. */
async function forEachRule(scope: Scope, work: (rule: Rule) => Promise<unknown>) {
  for (const rule of await listRules(scope)) {
    try {
      await inPart(() => work(rule));
    } catch (error) {
      console.error(`The rule ${rule.id} failed:`, error);
    }
  }
}

/** Runs every rule on transactions that have just been added. Each sees what the earlier ones did. */
export const runRules = (scope: Scope, ids: string[], cause: Cause) =>
  forEachRule(scope, (rule) => applyTo(scope, rule, ids, cause));

/**
 * Runs the rules on payments that a bank books, once they have their new name and amount: those rules that didn't apply
 * to a payment just before. What the others did may be a person's by now.
 */
export async function followBookings(scope: Scope, ids: string[]) {
  const openTo = new Map<string, string[]>();
  await forEachRule(scope, async ({ id, definition }) => {
    const few = scope.db.selectFrom('transaction').where(isAmong('id', ids));
    const matches = await selectMatchesOf(scope, definition, few).select('id').execute();
    openTo.set(
      id,
      difference(
        ids,
        matches.map((match) => match.id),
      ),
    );
  });
  return () => forEachRule(scope, (rule) => applyTo(scope, rule, openTo.get(rule.id) ?? [], 'refresh'));
}

/** Notes what each rule has sorted, since earlier releases didn't. */
export async function claimEarlier(transact: Transact<JobScope>) {
  for (const rule of await transact(listRules)) await transact((scope) => claimSorted(scope, rule));
}
