import { isEqual, pick } from 'es-toolkit';
import type { Scope } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';
import { selectMatchesOf } from './conditions.ts';
import { CONDITIONS, type Definition } from './definition.ts';

type Rule = Pick<Row<'rule'>, 'id' | 'definition'>;

/** Notes which of a rule's matches have the category that it gives, since it sorts the next ones by itself. */
export async function claimSorted(
  scope: Scope,
  { id, definition }: Rule,
  matches = selectMatchesOf(scope, definition),
) {
  const { setCategoryAction } = definition;
  if (!setCategoryAction) return;
  const sorted = matches.where('categoryId', '=', setCategoryAction).select('transaction.id');
  await scope.db.updateTable('transaction').set({ categoryRuleId: id }).where('id', 'in', sorted).execute();
}

/** Has what a rule has sorted count as the household's own choices, once it won't sort the next payments so. */
export const releaseSorted = ({ db }: Scope, ruleId: string) =>
  db.updateTable('transaction').set({ categoryRuleId: null }).where('categoryRuleId', '=', ruleId).execute();

/** What decides which transactions a rule sorts, and how. */
const sortingOf = (definition: Definition) => pick(definition, [...CONDITIONS, 'setCategoryAction']);

/** Notes anew what a rule sorts once it is made, or sorts otherwise than before. */
export async function claimAnew(scope: Scope, rule: Rule, before?: Definition) {
  if (before && isEqual(sortingOf(rule.definition), sortingOf(before))) return;
  if (before) await releaseSorted(scope, rule.id);
  await claimSorted(scope, rule);
}
