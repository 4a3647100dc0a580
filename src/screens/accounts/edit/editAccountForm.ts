import { isEqual } from 'es-toolkit';
import { boolean, object, string } from 'yup';
import { getChanges } from '@/components/forms/getChanges';
import { AccountGroup, AccountTypeName, ZILLOW_DATA_PROVIDER } from '@common/constants/accounts';
import type { EditAccountFormFieldsFragment, UpdateAccountMutationInput } from '@common/generated/graphql';
import { isManualHoldingsAccount } from '@common/lib/accounts/accountKinds';
import { getBillFormValues, getRecurrenceFields } from '@common/lib/recurring/accountBill';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';

export type EditableAccount = EditAccountFormFieldsFragment;

export const getEditAccountValues = (account: EditableAccount) => ({
  name: account.displayName,
  /** Only narrows the types on offer; the server reads the side from the type. */
  group: account.isAsset ? AccountGroup.ASSET : AccountGroup.LIABILITY,
  type: account.type.name,
  subtype: account.subtype.name as string | null,
  displayBalance: account.displayBalance,
  invertSyncedBalance: account.invertSyncedBalance,
  useAvailableBalance: account.useAvailableBalance,
  limit: account.limit,
  apr: account.apr,
  interestRate: account.interestRate,
  minimumPayment: account.minimumPayment,
  plannedPayment: account.plannedPayment,
  hideFromList: account.hideFromList,
  hideTransactionsFromReports: account.hideTransactionsFromReports,
  hideInNetWorth: !account.includeInNetWorth,
  /** True when the account is closed. */
  accountStatus: !!account.deactivatedAt,
  deactivatedAt: account.deactivatedAt,
  /** Null for longer than anybody can say. */
  heldSince: account.heldSince,
  /** Null when it is shared. */
  ownerUser: account.ownedByUser ? { id: account.ownedByUser.id } : null,
  businessEntityId: account.businessEntity?.id ?? null,
  /** Only for an account with a synced bill. */
  bill: getBillFormValues(account.creditReportLiabilityAccount?.recurringTransactionStream),
  /** The property whose estimate a manual account is to follow from now on. */
  zpid: null as string | null,
});

export type EditAccountValues = ReturnType<typeof getEditAccountValues>;

const isAccountInactive = (accountStatus: boolean) => accountStatus;

/** A synced balance comes from the institution, that of holdings from their prices, and a closed account has none. */
export const canEditBalance = (account: EditableAccount) =>
  account.isManual &&
  !account.deactivatedAt &&
  !isManualHoldingsAccount(account.type.name, account.manualInvestmentsTrackingMethod);

/** Only a property that the household valued itself can still be handed over. */
export const canFollowEstimate = (account: EditableAccount) =>
  account.type.name === AccountTypeName.REAL_ESTATE && !account.deactivatedAt;

export const followsEstimate = ({ dataProvider }: EditableAccount) => dataProvider === ZILLOW_DATA_PROVIDER;

export const editAccountValidationSchema = object({
  name: string().trim().required(DEFAULT_REQUIRED_MESSAGE),
  subtype: string().required(DEFAULT_REQUIRED_MESSAGE),
  hideInNetWorth: boolean().required(DEFAULT_REQUIRED_MESSAGE),
  accountStatus: boolean().required(DEFAULT_REQUIRED_MESSAGE),
  deactivatedAt: string()
    .nullable()
    .when('accountStatus', { is: isAccountInactive, then: (date) => date.required(DEFAULT_REQUIRED_MESSAGE) }),
});

function toInputFields({
  group: _group,
  bill: _bill,
  hideInNetWorth,
  accountStatus,
  ownerUser,
  zpid: _zpid,
  ...values
}: EditAccountValues) {
  return {
    ...values,
    name: values.name.trim(),
    includeInNetWorth: !hideInNetWorth,
    deactivatedAt: isAccountInactive(accountStatus) ? values.deactivatedAt : null,
    ownerUserId: ownerUser?.id ?? null,
  };
}

/**
 * Only what was changed in the form, so that a save neither undoes what happened to the account meanwhile nor turns
 * the institution's credit limit into the household's own.
 */
export function getUpdateAccountInput(
  id: string,
  values: EditAccountValues,
  initialValues: EditAccountValues,
): UpdateAccountMutationInput {
  const before = toInputFields(initialValues);
  const changes = getChanges(toInputFields(values), before);
  const { bill, zpid } = values;
  return {
    id,
    ...changes,
    ...(zpid && { synced: true, dataProvider: ZILLOW_DATA_PROVIDER, dataProviderAccountId: zpid }),
    // Types share subtype names, and a type that comes alone gets its default subtype.
    ...(changes.type && { subtype: values.subtype }),
    ...(bill &&
      initialValues.bill &&
      !isEqual(bill, initialValues.bill) && {
        recurrence: getChanges(getRecurrenceFields(bill), getRecurrenceFields(initialValues.bill)),
      }),
  };
}
