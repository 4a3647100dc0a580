/*
 * Turns an edit of one transaction into a toast that says what was changed and offers a rule that
 * repeats it. The same `ManualEdit` feeds both halves: `useTitle` words the title while rendering,
 * and `getRuleForEdit` builds the editor's initial values when "Create" is pressed. The title
 * names a single change, whereas the rule carries all that were given.
 */
import { isNil, omitBy } from 'es-toolkit';
import { QelToast } from '@/components/qel/QelToast';
import { useNavigation } from '@/navigation/useNavigation';
import { useBusinessEntityOptions } from '@/screens/businessEntities/shared/useBusinessEntityOptions';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { useOwnershipOptions } from '@/screens/household/shared/useOwnershipOptions';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL } from '@common/lib/businessEntitySet';
import type { RuleFormValues } from '@common/lib/rules/formValues';
import { StringOperator } from '@common/rules/transactionRules';
import { formatCategory } from '@common/lib/strings';

export type ManualEdit = {
  /** The merchant's name before the edit. */
  currentTransactionName: string;
  /**
   * An empty name counts as no new name, both in the title and in the rule.
   */
  newTransactionName?: string;
  /** A category's id. */
  newTransactionCategory?: string;
  newGoalId?: string;
  /** A member's id or `OWNERSHIP_SHARED_VALUE`. */
  newOwnerId?: string;
  /** A business's id or `BUSINESS_ENTITY_NONE_VALUE`. */
  newBusinessEntityId?: string;
  /** The accounts to which the rule is limited. */
  accountIds?: string[];
};

function useTitle({
  newGoalId,
  newOwnerId,
  newBusinessEntityId,
  newTransactionCategory,
  newTransactionName,
}: ManualEdit) {
  // The three lookups stand above the first return because React needs the same hooks in the same
  // order on every render; `skip` spares the ones that this edit has no use for.
  const owners = useOwnershipOptions().options;
  const businesses = useBusinessEntityOptions({
    noneOptionLabel: BUSINESS_ENTITY_HOUSEHOLD_LABEL,
    skip: !newBusinessEntityId,
  }).options;
  const { category } = useGetCategory(newTransactionCategory, { skip: !newTransactionCategory });

  // The order decides which change is named. With both a goal and an owner the title is "Linked to
  // your goal", though the rule will also set the owner.
  if (newGoalId) return 'Linked to your goal';
  if (newOwnerId) {
    // An id that isn't among the options, or not yet, gets the general wording instead of a blank
    // name.
    const owner = owners.find(({ value }) => value === newOwnerId);
    return owner ? `Set owner to ${owner.label}` : 'Set new owner';
  }
  if (newBusinessEntityId) {
    const business = businesses.find(({ value }) => value === newBusinessEntityId);
    return business ? `Set business to ${business.label}` : 'Set new business';
  }
  // A category is named before a new merchant name. Until the category has been found, the title
  // falls through to the next line, which still holds true of the edit.
  if (category) return `Updated to ${formatCategory(category)}`;
  return newTransactionName ? `Updated to ${newTransactionName}` : 'Updated category';
}

/** The same edit for every transaction of the merchant. */
function getRuleForEdit(edit: ManualEdit): RuleFormValues {
  // The rule looks for the name from before the edit, since other transactions of the merchant
  // still bear it. Renaming "Wren" to "Little Wren" gives the criterion "Wren" and the action
  // "Little Wren".
  const rule = {
    merchantNameCriteria: [{ operator: StringOperator.Equals, value: edit.currentTransactionName }],
    accountIds: edit.accountIds,
    setMerchantAction: edit.newTransactionName || undefined,
    setCategoryAction: edit.newTransactionCategory,
    linkGoalAction: edit.newGoalId,
    actionSetOwnership: edit.newOwnerId,
    actionSetBusiness: edit.newBusinessEntityId,
  } satisfies RuleFormValues;
  // Leaves out the fields that the edit didn't touch: with just a category, what remains is the
  // merchant criterion and `setCategoryAction`. An empty string would stay, which is why the
  // merchant action is turned into undefined above.
  return omitBy(rule, isNil);
}

/** Confirms an edit by hand, and offers to have it done by itself from then on. */
export function TransactionRuleToast({ onPress, ...edit }: ManualEdit & { onPress?: () => void }) {
  const { showModalByName } = useNavigation();
  const title = useTitle(edit);

  function create() {
    onPress?.();
    // `edit` no longer holds `onPress`, which the signature has taken out, so no handler can get
    // into the rule's values.
    showModalByName('CreateEditRuleScreen', { initialValues: getRuleForEdit(edit) });
  }

  return (
    <QelToast
      title={title}
      description="Create a rule to do this automatically"
      actions={[{ text: 'Create', onPress: create }]}
    />
  );
}
