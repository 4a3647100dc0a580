/*
 * Lists the debt accounts in groups, each row with a switch that puts its debt into the plan or
 * takes it out. The rows keep no state of their own: each passes its switch the flag of the
 * account it was given, and a change goes through onChange to the update hook. Without groups
 * nothing is rendered.
 */
import { View } from 'react-native';
import { Switch } from '@/components/kit/inputs/Switch';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { TRY_LATER } from '@common/copy/general';
import { useDebtAccountGroups } from '../accounts/debtAccountGroups';
import { useUpdateExcludeFromDebtPaydown } from '../accounts/useUpdateExcludeFromDebtPaydown';
import type { DebtAccount } from '../documents';

interface RowProps {
  account: DebtAccount;
  onChange: (id: string, isExcluded: boolean) => Promise<void>;
}

/**
 * The switch says included where the account says excluded, so the value is turned round both
 * ways: switching on calls onChange(id, false). An account without the flag shows as on. The
 * promise isn't awaited here, as errors are handled by the onError given to the update hook.
 */
function AccountRow({ account, onChange }: RowProps) {
  const { id, displayName, displayBalance, excludeFromDebtPaydown } = account;
  return (
    <View className="flex-row items-center gap-sm rounded-lg bg-background-primary px-default py-sm">
      <BorderedAccountLogo account={account} size={40} />
      <View className="flex-1">
        <QelText numberOfLines={1}>{displayName}</QelText>
        <QelText size="sm" color="secondary" className="tabular-nums">
          Balance: {formatCurrency(displayBalance)}
        </QelText>
      </View>
      <Switch
        small
        aria-label={displayName}
        value={!excludeFromDebtPaydown}
        onValueChange={(isIncluded) => void onChange(id, !isIncluded)}
      />
    </View>
  );
}

/** Which debts the plan pays down, by kind. Each switch is saved as it changes. */
export function PayDownAccountSwitches({ accounts: all }: { accounts: DebtAccount[] }) {
  const updateExclusion = useUpdateExcludeFromDebtPaydown({ onError: (error) => alertFailedWrite(error, TRY_LATER) });
  return useDebtAccountGroups(all).map(({ type, displayName, accounts }) => (
    <View key={type} className="gap-xs">
      <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-2xs">
        {displayName}
      </QelText>
      {accounts.map((account) => (
        <AccountRow key={account.id} account={account} onChange={updateExclusion} />
      ))}
    </View>
  ));
}
