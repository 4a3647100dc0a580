import { isEqual, omit, pick } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';
import { selectMatchesOf } from './conditions.ts';
import { CONDITIONS, type Definition } from './definition.ts';

type Rule = Pick<Row<'rule'>, 'id' | 'definition'>;

/** How many transactions are noted at once. Older ones don't show any more how their merchants are sorted. */
const MOST_NOTED = 1000;

/** Notes for the newest of these transactions that a rule gives them their category, or that none does. */
const noteRule = ({ db }: Scope, categoryRuleId: string | null, some: ReturnType<typeof selectMatchesOf>) =>
  db
    .updateTable('transaction')
    .set({ categoryRuleId })
    .where('id', 'in', some.select('transaction.id').orderBy('date', 'desc').limit(MOST_NOTED))
    .execute();

/**
 * Claims those of a rule's matches that have its category without its doing. They say as little of the next payments as what it has sorted
 * itself.
 */
export const claimSorted = (scope: Scope, { id, definition }: Rule, matches: ReturnType<typeof selectMatchesOf>) =>
  noteRule(scope, id, matches.where('categoryId', '=', definition.setCategoryAction ?? ''));

/** What decides which transactions a rule sorts, and how. */
const sortingOf = (definition: Definition = {}) => pick(definition, [...CONDITIONS, 'setCategoryAction']);

/** Leaves to the household what a rule sorted before it was changed and wouldn't sort so any more, and claims what it would. */
export async function claimAnew(scope: Scope, rule: Rule, before?: Definition) {
  const { id, definition } = rule;
  if (isEqual(sortingOf(definition), sortingOf(before))) return;
  const own = scope.db.selectFrom('transaction').where('categoryRuleId', '=', id);
  // What it has sorted may have had one of the categories that it looks for.
  const kept = selectMatchesOf(scope, omit(definition, ['categoryIds']), own)
    .where('categoryId', '=', definition.setCategoryAction ?? '')
    .select('transaction.id');
  if (before) await noteRule(scope, null, own.where('id', 'not in', kept));
  if (!definition.setCategoryAction) return;
  await claimSorted(scope, rule, selectMatchesOf(scope, definition).where('categorizedBy', 'is not', null));
}
