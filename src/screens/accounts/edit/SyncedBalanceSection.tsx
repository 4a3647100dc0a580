/*
 * Shows the toggles that change how a synced balance is read, as far as the account allows them,
 * and a preview of the result. The preview is asked for with the form's values, so it follows a
 * toggle before anything is saved.
 */
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { ToggleFieldWithText } from '@/components/forms/ToggleFieldWithText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import type { EditableAccount, EditAccountValues } from './editAccountForm';
import { useDisplayBalancePreview } from './useDisplayBalancePreview';

/** How the institution's balance is read, and what that comes to. */
export function SyncedBalanceSection({ account }: { account: EditableAccount }) {
  // Despite its prefix, useAvailableBalance is a value of the form here and not a hook.
  const { invertSyncedBalance, useAvailableBalance } = useFormContext<EditAccountValues>().values;
  const preview = useDisplayBalancePreview(account.id, { invertSyncedBalance, useAvailableBalance });
  // Undefined means that there is no amount yet, and the row then shows loading or, after an
  // error, "Unavailable". The comparison is with undefined so that a balance of 0 is still
  // formatted as an amount.
  const amount = preview.displayBalancePreview;

  return (
    <RowGroup title="Balance">
      {account.canUseAvailableBalance && (
        <ToggleFieldWithText
          name="useAvailableBalance"
          label="Use available balance"
          subtext="Shows what you can spend now, after pending transactions."
        />
      )}
      {account.canInvertBalance && (
        <ToggleFieldWithText
          name="invertSyncedBalance"
          label="Invert balance"
          subtext="For an institution that reports the balance with the wrong sign."
        />
      )}
      <InputRow.Text
        disabled
        showDivider
        title="Balance preview"
        loading={amount === undefined && preview.isLoading}
        value={amount === undefined ? preview.error && 'Unavailable' : formatCurrency(amount)}
      />
    </RowGroup>
  );
}
