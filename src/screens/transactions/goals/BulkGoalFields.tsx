/*
 * Shows the goal field of the bulk form and, when needed, a second field for the account. A chosen
 * goal is written to the form and passed to the parent, whose eligibility result comes back as a
 * prop. Its count of external spending decides whether the account row appears, and the accounts
 * to choose from are derived from the loaded goal.
 */
import { compact } from 'es-toolkit';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { ListSelectionScreen } from '@/components/routes';
import { useQuery } from '@/lib/graphQl/useQuery';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import { NO_CHANGE_PLACEHOLDER } from '@common/constants/bulkEdit';
import { DEFAULT_NO_GOAL_LABEL } from '@common/lib/savingsGoals/linking';
import type { BulkFormValues } from '../bulk/bulkForm';
import { SelectBulkSavingsGoalScreenRoute } from '../routes';
import { getExternalSpendNotice, getGoalToLink, getIneligibleNotice, type LinkingEligibility } from './bulkGoal';
import { getHoldingAccounts } from './goalChoices';

/**
 * The callback gets what getGoalToLink makes of the choice, not the form value itself.
 */
type Props = { eligibility: LinkingEligibility; onSavingsGoalIdChange: (goalId?: string) => void };

/** The goal of all selected transactions and, if some were paid from elsewhere, the account that answers for them. */
export function BulkGoalFields({ eligibility, onSavingsGoalIdChange }: Props) {
  const { showModal } = useNavigation();
  const { values, errors, setFieldValue } = useFormContext<BulkFormValues>();
  const { data } = useQuery(GET_SAVINGS_GOALS);
  const { savingsGoalId, savingsGoalReconciliationAccountId: accountId } = values;
  // Undefined until the goals have loaded, and also when the choice matches no goal's id, such as
  // the "no goal" label. There are then no accounts and no account row.
  const goal = data?.savingsGoals.find(({ id }) => id === savingsGoalId);
  const accounts = goal ? getHoldingAccounts(goal, {}) : [];
  // With a goal chosen, one external purchase among the selected ones is enough to ask for an
  // account.
  const needsAccount = !!goal && eligibility.externalSpendCount > 0;

  // The account was picked from those of the previous goal, so each choice of a goal unsets it.
  // Otherwise an account that does not hold the new goal could stay in the form.
  function chooseGoal(id?: string) {
    void setFieldValue('savingsGoalId', id);
    void setFieldValue('savingsGoalReconciliationAccountId', undefined);
    onSavingsGoalIdChange(getGoalToLink(id));
  }

  // The sections are built when the list is opened, and each subtitle tells how much is saved in
  // that account.
  const openAccounts = () =>
    showModal(ListSelectionScreen, {
      title: 'Select account',
      sections: [
        {
          title: 'Accounts',
          data: accounts.map(({ account, totalAmount }) => ({
            value: account.id,
            title: account.displayName,
            subtitle: `${formatCurrency(totalAmount)} saved`,
            icon: <BorderedAccountLogo account={account} size={40} />,
          })),
        },
      ],
      selectedValue: accountId,
      // Stores the id alone; the row finds the name again among the goal's accounts.
      onSelect: ({ value }) => void setFieldValue('savingsGoalReconciliationAccountId', value),
    });

  // DEFAULT_NO_GOAL_LABEL is both a stored value and the text shown for it; a goal that is not
  // found gives an empty value. In the goal row, an account error takes the place of the notice on
  // ineligible transactions. The account row is disabled if the goal has no accounts, and its
  // description then asks for another goal. There, compact drops an empty notice, so joining
  // leaves no stray space.
  return (
    <>
      <Field.Button
        name="savingsGoalId"
        label="Goal"
        placeholder={NO_CHANGE_PLACEHOLDER}
        alwaysShowChevron
        value={savingsGoalId === DEFAULT_NO_GOAL_LABEL ? DEFAULT_NO_GOAL_LABEL : (goal?.name ?? '')}
        loading={eligibility.isLoading}
        description={
          // Without a row of its own, the account's error is told here.
          (!needsAccount && errors.savingsGoalReconciliationAccountId) ||
          getIneligibleNotice(eligibility.ineligibleCountForGoalLinking)
        }
        onPress={() =>
          showModal(SelectBulkSavingsGoalScreenRoute, { currentValue: savingsGoalId, onSelect: chooseGoal })
        }
      />
      {needsAccount && (
        <Field.Button
          name="savingsGoalReconciliationAccountId"
          label="Goal account"
          placeholder="Select account"
          alwaysShowChevron
          value={accounts.find(({ account }) => account.id === accountId)?.account.displayName ?? ''}
          disabled={accounts.length === 0}
          description={compact([
            getExternalSpendNotice(eligibility.externalSpendCount),
            accounts.length > 0
              ? 'Choose the account where its money is saved.'
              : 'It has none yet, so please choose another goal.',
          ]).join(' ')}
          onPress={openAccounts}
        />
      )}
    </>
  );
}
