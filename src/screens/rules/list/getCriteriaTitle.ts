/*
 * Builds the title of a rule from its conditions. Owners and businesses are first turned into
 * lists of names, then each kind of condition yields a phrase or something falsy, and the phrases
 * that remain become "If …" lines. A rule without conditions gives an empty string.
 */
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { getSortedBusinessEntities } from '@/screens/businessEntities/shared/businessEntityOptions';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_LABEL } from '@common/lib/ownershipSet';
import {
  getDescriptionForAccountCriteria,
  getDescriptionForAmountCriteria,
  getDescriptionForCategoryCriteria,
  getDescriptionForMerchantCriteria,
  getDescriptionForStringComparisonCriteria,
} from '@common/lib/rules/describeRule';
import type { TransactionRule } from '@common/lib/rules/openRule';

/** One sentence for each condition, on lines of their own. */
export function getCriteriaTitle(rule: TransactionRule) {
  const { merchantCriteria, originalStatementCriteria, merchantNameCriteria, amountCriteria, categories, accounts } =
    rule;
  // The joint flag and the named users are separate fields of the rule but one condition to the
  // reader, so they share a list, with the shared label in front.
  const owners = [
    ...(rule.criteriaOwnerIsJoint ? [OWNERSHIP_SHARED_LABEL] : []),
    ...(rule.criteriaOwnerUsers ?? []).map(({ displayName }) => displayName),
  ];
  // The same is done for businesses, with the household label behind the sorted names.
  const businesses = [
    ...getSortedBusinessEntities(rule.criteriaBusinessEntities ?? []).map(({ name }) => name),
    ...(rule.criteriaBusinessEntityIsUnassigned ? [BUSINESS_ENTITY_HOUSEHOLD_LABEL] : []),
  ];
  // The order here is the order of the lines. An empty list gives 0 and a missing one undefined,
  // and both are filtered out below. For accounts the ids decide whether the line appears and the
  // records merely supply names, so the condition stays visible when its accounts can no longer be
  // named.
  const conditions = [
    merchantCriteria?.length &&
      getDescriptionForMerchantCriteria(merchantCriteria, rule.merchantCriteriaUseOriginalStatement),
    originalStatementCriteria?.length &&
      getDescriptionForStringComparisonCriteria(originalStatementCriteria, 'original statement'),
    merchantNameCriteria?.length && getDescriptionForStringComparisonCriteria(merchantNameCriteria, 'merchant name'),
    amountCriteria && getDescriptionForAmountCriteria(amountCriteria, formatCurrency),
    categories?.length && `category equals ${getDescriptionForCategoryCriteria(categories)}`,
    // A deleted account has no name.
    rule.accountIds?.length && `account equals ${getDescriptionForAccountCriteria(accounts ?? []) || 'Unknown'}`,
    owners.length > 0 && `owner equals ${owners.join(', ')}`,
    businesses.length > 0 && `business equals ${businesses.join(', ')}`,
  ];
  // Two owners A and B and nothing else give the single line "If owner equals A, B".
  return conditions
    .filter(Boolean)
    .map((condition) => `If ${condition}`)
    .join('\n');
}
