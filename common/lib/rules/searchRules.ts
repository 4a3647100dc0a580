/*
 * Finds the rules that match a search, by collecting the texts of each rule and comparing them
 * without regard to case. One matching text keeps a rule, and the rules stay in the order given.
 * The search is passed first and the list second, so one prepared filter can serve several lists.
 */
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '../businessEntitySet';
import type { Maybe } from '../guards';
import { sortByOrder } from '../ordering';
import { OWNERSHIP_SHARED_LABEL } from '../ownershipSet';
import { includesIgnoreCase } from '../strings';
import type { TransactionRule } from './openRule';

/** As they run: the later one has the last word. */
export const getSortedRules = sortByOrder;

function getSearchedTexts(rule: TransactionRule): Maybe<string | false>[] {
  // Only the single amount is searched, not the bounds of a range. An amount of 0 gives no text.
  const amount = rule.amountCriteria?.value;
  return [
    ...[rule.merchantCriteria, rule.merchantNameCriteria, rule.originalStatementCriteria].flatMap(
      (criteria) => criteria?.map(({ value }) => value) ?? [],
    ),
    amount ? String(amount) : null,
    ...(rule.categories ?? []).map(({ name }) => name),
    ...(rule.accounts ?? []).map(({ displayName }) => displayName),
    ...(rule.criteriaOwnerUsers ?? []).map(({ displayName }) => displayName),
    ...(rule.criteriaBusinessEntities ?? []).map(({ name }) => name),
    rule.setMerchantAction?.name,
    rule.setCategoryAction?.name,
    rule.setCategoryAction?.icon,
    rule.actionSetOwner?.displayName,
    rule.actionSetBusinessEntity?.name,
    (rule.criteriaOwnerIsJoint || rule.actionSetOwnerIsJoint) && OWNERSHIP_SHARED_LABEL,
    (rule.criteriaBusinessEntityIsUnassigned || rule.actionSetBusinessEntityIsUnassigned) &&
      BUSINESS_ENTITY_HOUSEHOLD_LABEL,
  ];
}

/**
 * Gaps among the texts are null, undefined or `false`, and are skipped before the comparison.
 */
export const getFilteredRulesForSearch =
  (search: string) =>
  <Rule extends TransactionRule>(rules: readonly Rule[]) =>
    rules.filter((rule) => getSearchedTexts(rule).some((text) => text && includesIgnoreCase(text, search)));
