/*
 * Lays out the edit form and decides which sections an account gets. Some conditions read the
 * fetched account, such as whether its balance can be edited, and others read the form's values,
 * such as whether the debt terms apply, so those sections come and go while the user edits. The
 * sections share the form context instead of passing values to each other. Apart from closing,
 * reopening and deleting, a change here waits in the form until it is submitted.
 */
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { ToggleFieldWithText } from '@/components/forms/ToggleFieldWithText';
import { QelText } from '@/components/qel/QelText';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useNavigation } from '@/navigation/useNavigation';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { ZillowSyncSection } from '@/screens/linkedValues/ZillowSyncSection';
import { describeGoalLosses } from '@/screens/savingsGoals/shared/describeGoalLosses';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { AccountGroup } from '@common/constants/accounts';
import { isDebtType } from '@common/rules/accountTypes';
import type { LogoAccount } from '../shared/AccountLogo';
import { AccountRows } from '../shared/AccountRows';
import { AccountLogoEditor } from './AccountLogoEditor';
import { BusinessField, OwnerField } from './AccountOwnerFields';
import { AccountRecurringFields } from './AccountRecurringFields';
import { AccountStatusSection } from './AccountStatusSection';
import { AccountTypeFields } from './AccountTypeFields';
import { DebtTermsSection } from './DebtTermsSection';
import {
  canEditBalance,
  canFollowEstimate,
  followsEstimate,
  type EditableAccount,
  type EditAccountValues,
} from './editAccountForm';
import { SyncedBalanceSection } from './SyncedBalanceSection';

/** What is owed can hold no goal's money, which somebody who only mends a type wouldn't think of. */
function LossesAsLiability({ account: { isAsset, goalShares } }: { account: EditableAccount }) {
  const { values } = useFormContext<EditAccountValues>();
  const { isOn } = useSavingsGoalsFeatureStatus();
  // Shares that are zero or negative are left out: of 500 for a boat and -20.5 for a car loan,
  // only the boat is mentioned.
  const losses = describeGoalLosses(goalShares.filter(({ amount }) => amount > 0));
  // The notice is for a change that is still unsaved: the fetched account is an asset, while the
  // form says liability. An account that was a liability already shows nothing, and neither does
  // one whose goals hold none of its money.
  if (!isOn || !isAsset || values.group !== AccountGroup.LIABILITY || losses.length === 0) return null;
  return (
    <QelText role="status" size="sm" color="secondary" className="px-xl">
      {losses.map((loss) => `${loss}.`).join(' ')}
    </QelText>
  );
}

export function EditAccountInnerForm({ account }: { account: EditableAccount & LogoAccount }) {
  const { popToRoot } = useNavigation();
  // Both Zillow handlers below spread the current values, so edits to other fields survive.
  // Switching the sync off clears zpid and puts back the balance that the account was fetched
  // with, which drops the estimate along with the property it came from.
  const { values, setValues } = useFormContext<EditAccountValues>();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const areBusinessesOn = useAreBusinessesOn();
  // A closed account gets no balance settings, and an open one needs at least one of the two
  // toggles to be allowed, as the preview alone would have nothing to change.
  const hasBalanceSettings = !account.deactivatedAt && (account.canInvertBalance || account.canUseAvailableBalance);

  return (
    <View className="gap-default">
      <AccountLogoEditor account={account} />
      <AccountRows>
        <Field.Text name="name" required hideRequiredIndicator />
        {canEditBalance(account) && (
          <Field.Currency
            name="displayBalance"
            label="Balance"
            allowCents
            allowNegativeValues
            disabled={!!values.zpid}
          />
        )}
        <AccountTypeFields account={account} />
        {hasOwners && <OwnerField />}
        {areBusinessesOn && <BusinessField />}
      </AccountRows>
      <LossesAsLiability account={account} />
      {canFollowEstimate(account) && (
        <ZillowSyncSection
          accountId={account.id}
          currentIsSyncedValue={followsEstimate(account) || !!values.zpid}
          isSynced={!account.isManual}
          isSyncedRealEstate={followsEstimate(account)}
          onSyncToggle={() => void setValues({ ...values, zpid: null, displayBalance: account.displayBalance })}
          onNavigateToEditAccount={({ zestimate, zpid }) => {
            // The property and its estimate are set in one call, so the form doesn't hold one
            // without the other. From then on the balance field is disabled, as its amount belongs
            // to the property. Nothing is sent yet: on submission, a zpid makes
            // getUpdateAccountInput add synced, the data provider and the property's id.
            void setValues({ ...values, zpid, displayBalance: zestimate });
            // Leaves the screens on top of the stack's first one.
            popToRoot();
          }}
        />
      )}
      {isDebtType(values.type) && <DebtTermsSection />}
      {values.bill && (
        <AccountRecurringFields
          bill={values.bill}
          reviewStatus={account.creditReportLiabilityAccount?.recurringTransactionStream?.reviewStatus}
          lastStatement={account.creditReportLiabilityAccount?.lastStatement}
        />
      )}
      {hasBalanceSettings && <SyncedBalanceSection account={account} />}
      <RowGroup title="Visibility">
        <ToggleFieldWithText
          name="hideFromList"
          label="Hide account"
          subtext="Keeps it among the hidden accounts at the end of its group."
        />
        <ToggleFieldWithText
          name="hideInNetWorth"
          label="Exclude from net worth"
          subtext="Its balance won’t count toward your net worth."
        />
        <ToggleFieldWithText
          name="hideTransactionsFromReports"
          label="Hide transactions"
          subtext="Its transactions won’t count toward your income and spending."
        />
      </RowGroup>
      <AccountStatusSection account={account} />
    </View>
  );
}
