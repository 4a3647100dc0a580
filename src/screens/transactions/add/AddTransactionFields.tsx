/*
 * Draws the fields of the form that adds a transaction, and keeps them in step with the chosen
 * account. Values and errors live in the form context. `useChosenAccount` looks the account up in
 * the selectable options and in a query of its own, and tells who owns it and whether its balance
 * is kept by hand. Picking an account, or taking the suggested one, also resets the goal and the
 * owner.
 */
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { Banner } from '@/components/kit/feedback/Banner';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { formatCurrency as formatMaskedCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountPicker } from '@/screens/accounts/shared/AccountPicker';
import { SelectAccountScreenRoute } from '@/screens/accounts/routes';
import { useAccountSelectOptions } from '@/screens/accounts/shared/useAccountSelectOptions';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { TransactionTagInput } from '@/screens/tags/TransactionTagInput';
import { Mobile_GetAddTransactionScreenDocument } from '@common/generated/graphql';
import { isManualHoldingsAccount } from '@common/lib/accounts/accountKinds';
import { formatCurrency } from '@common/lib/money';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { AmountEntry } from '../fields/AmountEntry';
import { AmountUnitControl } from '../fields/AmountUnitControl';
import { AmountError, CategoryField, MerchantField, NOTES_INPUT_PROPS } from '../fields/formFields';
import { OwnerRow } from '../fields/OwnerRow';
import { TransactionGoalInput } from '../goals/TransactionGoalInput';
import { AMOUNT_UNIT_CREDIT } from '../transactionAmounts';
import { getNewBalance, type AddTransactionValues } from './formValues';
import { useSuggestedAccount, useSuggestedCategory } from './useSuggestedValues';

/**
 * Draws on two sources: the options cover the selectable accounts, while the query brings details
 * of the chosen one alone. An undefined `account` covers both no choice and no matching answer
 * yet.
 */
function useChosenAccount(accountId: string | undefined) {
  // Must use the same `includeSyncDisabled` as the account screen pushed below, or a person could
  // pick an account that `findOption` does not know.
  const { options } = useAccountSelectOptions({ includeSyncDisabled: false });
  const { data } = useQuery(Mobile_GetAddTransactionScreenDocument, {
    variables: { accountId: accountId ?? '' },
    skip: !accountId,
  });
  const findOption = (id?: string) => options.find(({ value }) => value === id)?.fields;
  // While another account loads, the data is still that of the one before.
  const account = accountId && data?.account?.id === accountId ? data.account : undefined;
  // Lets `isManual` be read from the option until `account` has loaded.
  const option = findOption(accountId);
  // The balance of an account of holdings is their value, whatever its transactions.
  const isOfHoldings = isManualHoldingsAccount(option?.type.name, option?.manualInvestmentsTrackingMethod);

  return {
    account,
    isOffered: (id: string) => !!findOption(id),
    hasManualBalance: Boolean((account ?? option)?.isManual) && !isOfHoldings,
    // An account without an owning user, or one not among the options, counts as shared.
    getOwnerOf: (id: string) => findOption(id)?.ownedByUser?.id ?? OWNERSHIP_SHARED_VALUE,
  };
}

/** With `isLocked`, the transaction exists and only its tags can still change. */
export function AddTransactionFields({ isLocked }: { isLocked: boolean }) {
  const { push } = useNavigation();
  const { values, errors, fillIn, handleChangeField, handleSubmitField } = useFormContext<AddTransactionValues>();
  const { accountId, amount, amountUnit } = values;
  const { account, isOffered, hasManualBalance, getOwnerOf } = useChosenAccount(accountId);
  const { hasEarlierGoals } = useSavingsGoalsFeatureStatus();
  const isCredit = amountUnit === AMOUNT_UNIT_CREDIT;

  // Changes the account together with the fields that depend on it. It is handed to the account
  // screen and called from there, after the render that pushed it.
  const selectAccount = useStableCallback((id: string) => {
    handleChangeField('accountId')(id);
    // A goal is chosen with the account in view, so the old choice may not fit the new one.
    handleChangeField('goalId')(null);
    // Replaces an owner picked by hand as well: the new account's owner is the starting point
    // again.
    handleChangeField('ownerUserId')(getOwnerOf(id));
  });
  // A receipt says by itself what it can, and may be of any account.
  const isOfReceipt = !!values.retailTransactionId;
  // The check fails for any id when the form is of a receipt, and otherwise for accounts not among
  // the options. Goal and owner are filled in with the account, as in `selectAccount`.
  useSuggestedAccount(
    accountId,
    (id) => !isOfReceipt && isOffered(id),
    (id) => id && fillIn({ accountId: id, goalId: null, ownerUserId: getOwnerOf(id) }),
  );
  // Gets the current category along with the merchant's name, and the category it suggests goes
  // straight into the form.
  useSuggestedCategory(values.merchantName, values.categoryId, (id) => fillIn({ categoryId: id }));

  // With `isLocked`, the inputs are disabled one by one and the tag input is left out, so a new
  // field needs the flag as well. The owner row shows the account's owner until one is set. The
  // new balance waits for the loaded account, while the switch can already appear from the option.
  return (
    <>
      {isLocked && <Banner type="warning">The transaction was added, but its tags may not be saved yet.</Banner>}
      <RowGroup>
        <View className="gap-xs p-default pb-lg">
          {!isLocked && (
            <AmountUnitControl background="card" value={amountUnit} onChange={handleChangeField('amountUnit')} />
          )}
          <AmountEntry
            autoFocus
            allowNullableValues
            value={amount}
            prefix={isCredit ? '+' : ''}
            isCredit={isCredit}
            editable={!isLocked}
            onChange={handleChangeField('amount')}
            onSubmitEditing={handleSubmitField('amount')}
          />
          <AmountError />
          {account && hasManualBalance && values.shouldUpdateBalance && !isLocked && (
            <QelText size="sm" color="secondary" className="text-center tabular-nums">
              New Balance: {formatMaskedCurrency(getNewBalance(account, values))}
            </QelText>
          )}
        </View>
      </RowGroup>

      <RowGroup>
        <MerchantField parentId="AddTransaction" disabled={isLocked} />
        <Field.Date name="date" label="Date" disabled={isLocked} />
        <AccountPicker
          accountId={accountId}
          error={errors.accountId}
          disabled={isLocked}
          alwaysShowChevron={!isLocked}
          showDivider
          onPress={() =>
            push(SelectAccountScreenRoute, { accountId, includeSyncDisabled: false, onSelect: selectAccount })
          }
        />
        <OwnerRow
          value={accountId && (values.ownerUserId ?? getOwnerOf(accountId))}
          disabled={!accountId || isLocked}
          onSelect={({ value }) => handleChangeField('ownerUserId')(value)}
        />
        <CategoryField disabled={isLocked} />
        {hasEarlierGoals && (
          <TransactionGoalInput
            account={account}
            goalId={values.goalId}
            disabled={isLocked}
            onChange={handleChangeField('goalId')}
          />
        )}
        <Field.Text {...NOTES_INPUT_PROPS} name="notes" label="Notes" disabled={isLocked} />
        <TransactionTagInput selectedIds={values.tagIds} onChange={handleChangeField('tagIds')} />
      </RowGroup>

      {hasManualBalance && (
        <RowGroup>
          <Field.Switch
            name="shouldUpdateBalance"
            label={`Adjust the account balance by ${formatCurrency(amount)}`}
            description="This will update the account's balance by the transaction amount"
            disabled={isLocked}
          />
        </RowGroup>
      )}
    </>
  );
}
