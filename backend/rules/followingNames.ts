import { isEqual, omit, uniq } from 'es-toolkit';
import { toNameKey } from '../../common/rules/names.ts';
import { readName } from '../../common/rules/statements/bankTexts.ts';
import type { Scope } from '../frame/context.ts';
import type { MerchantCriterionInput } from '../generated/resolvers.ts';
import type { NameChange } from '../merchants/feature.ts';
import { addRuleAfter } from './rules.ts';
import { listRules } from './running.ts';

/**
 * What a condition on the merchant's name becomes. If it would meet fewer payments by their new names, it asks for the original
 * statement instead. But if it meant a single merchant, it asks for that one's new name, unless that says only how money moved,
 * as "Check" does.
 */
function follow(criterion: MerchantCriterionInput, changes: readonly NameChange[]) {
  const { operator, value } = criterion;
  const wanted = toNameKey(value);
  const isMet = (names: readonly string[]) =>
    names.some((name) => (operator === 'equals' ? toNameKey(name) === wanted : toNameKey(name).includes(wanted)));
  const lost = changes.filter(
    ({ before, after, textKey }) => textKey.includes(wanted) && isMet(before) && !isMet(after),
  );
  const [name, ...others] = uniq(lost.map(({ after }) => after[0]!));
  if (name === undefined) return { byName: criterion };
  const isOne = operator === 'equals' && others.length === 0 && !readName(name).isNobody;
  return isOne ? { byName: { operator, value: name } } : { byStatement: { operator: 'contains', value } };
}

/** Has rules go on meeting the payments that they have met by names that their merchants won't have any more. */
export async function followNames(scope: Scope, changes: readonly NameChange[]) {
  for (const rule of await listRules(scope)) {
    const { definition } = rule;
    const field = definition.merchantNameCriteria ? 'merchantNameCriteria' : 'merchantCriteria';
    const criteria = definition[field];
    if (!criteria || (field === 'merchantCriteria' && definition.merchantCriteriaUseOriginalStatement)) continue;
    const followed = criteria.map((criterion) => follow(criterion, changes));
    const byName = followed.flatMap((each) => each.byName ?? []);
    const byStatement = followed.flatMap((each) => each.byStatement ?? []);
    // A rule that asks for an original statement already can't ask for two.
    if (isEqual(byName, criteria) || (byStatement.length > 0 && definition.originalStatementCriteria)) continue;
    const others = omit(definition, [field]);
    const named = { ...others, [field]: byName };
    const worded = { ...others, originalStatementCriteria: byStatement };
    await scope.db
      .updateTable('rule')
      .set({ definition: JSON.stringify(byName.length > 0 ? named : worded) })
      .where('id', '=', rule.id)
      .execute();
    if (byName.length > 0 && byStatement.length > 0) await addRuleAfter(scope, rule, worded);
  }
}
