/*
 * Checks a rule's categories and accounts to tell whether its action of linking to a savings goal
 * is allowed. Both are loaded only if the rule names some, and the results are combined into two
 * flags and one message for the form.
 */
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useQuery } from '@/lib/graphQl/useQuery';
import { GET_CATEGORIES } from '@/screens/categories/shared/documents';
import { GET_SAVINGS_GOAL_ACCOUNTS } from '@/screens/savingsGoals/shared/documents';
import { AccountSubtypeName } from '@common/constants/accounts';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { CategoryGroupType } from '@common/generated/graphql';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { SUPPORTED_ACCOUNT_TYPES_FOR_SAVINGS_GOALS } from '@common/lib/savingsGoals/goalAccounts';

const TEXTS = SAVINGS_GOALS.TRANSACTION_RULE_LINKING;

/** Whether the transactions that a rule looks for can be linked to a savings goal. What hasn't loaded counts as fine. */
export function useRuleValidation(rule: RuleFormValues) {
  // Decides both whether cryptocurrency accounts pass and which wording an ineligible account
  // gets.
  const allowCrypto = useIsFeatureFlagOn('feat-savings-goals-enable-crypto-accounts', 'on');
  const { accountIds: ids = [], categoryIds = [] } = rule;
  const accounts = useQuery(GET_SAVINGS_GOAL_ACCOUNTS, { variables: { filters: { ids } }, skip: ids.length === 0 });
  const categories = useQuery(GET_CATEGORIES, { skip: categoryIds.length === 0 });

  // One expense category among the chosen ones is enough. Missing data gives false.
  const hasExpenses = !!categories.data?.categories.some(
    ({ id, group }) => categoryIds.includes(id) && group.type === CategoryGroupType.EXPENSE,
  );
  // `every` is true for an empty list, which covers a rule without accounts. Accounts that the
  // rule doesn't name are passed over.
  const areAccountsEligible = (accounts.data?.accounts ?? []).every(
    ({ id, type, subtype }) =>
      !ids.includes(id) ||
      (SUPPORTED_ACCOUNT_TYPES_FOR_SAVINGS_GOALS.includes(type.name) &&
        (allowCrypto || subtype.name !== AccountSubtypeName.CRYPTOCURRENCY)),
  );

  // Expenses are reported first, even if an account is ineligible too. A valid rule still gets a
  // text, the note, so callers must read the flag and not the presence of a message.
  function getMessage() {
    if (hasExpenses) return TEXTS.EXPENSE_TRANSACTIONS_ERROR;
    if (areAccountsEligible) return TEXTS.EXPENSE_TRANSACTIONS_NOTE;
    return allowCrypto ? TEXTS.ACCOUNT_NOT_ELIGIBLE_WITH_CRYPTO_ERROR : TEXTS.ACCOUNT_NOT_ELIGIBLE_ERROR;
  }

  const isGoalActionValid = areAccountsEligible && !hasExpenses;
  // A rule that links no savings goal is valid whatever its accounts and categories are.
  return {
    isGoalActionValid,
    isRuleValid: isGoalActionValid || !rule.linkSavingsGoalAction,
    goalActionValidationMessage: getMessage(),
  };
}
