/*
 * Draws one account with its logo, name and balance and, if wanted, a picker for its owner. The
 * owner shown is the one passed in, and a press only reports the choice under the account's field
 * name. The parent must store it and pass it back for the picker to move. The row is memoized, so
 * it is drawn again only when a prop changes identity.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { OwnershipRadioGroup } from '../OwnershipRadioGroup';
import { cn } from '@/theme/classNames';
import { getOwnerField, type OwnedAccount } from './useAccountOwnershipEditing';

interface Props {
  /**
   * The saved owner is left out on purpose of the type: the row shows `currentOwnerId`, which may
   * be a choice not saved yet.
   */
  account: Omit<OwnedAccount, '__typename' | 'ownedByUser'>;
  /** A member's id, or `OWNERSHIP_SHARED_VALUE`. */
  currentOwnerId?: string;
  /**
   * Left out, it means no line below the row.
   */
  showDivider?: boolean;
  /**
   * Counts as true when left out.
   */
  showOwnership?: boolean;
  /**
   * Lowers only the row's height and padding. The picker is condensed in either case.
   */
  isCondensed?: boolean;
  /** Given the name of the account's owner among the values, and the chosen owner. */
  onChange: (field: string, owner: string) => void;
}

/** An account with its owner, who is changed by a press. */
export const AccountOwnershipListItem = memo(function AccountOwnershipListItem({
  account,
  currentOwnerId,
  showOwnership = true,
  onChange,
  showDivider,
  isCondensed,
}: Props) {
  return (
    <View
      className={cn(
        'flex-row items-center gap-sm bg-background-primary px-default',
        isCondensed ? 'min-h-15 py-2xs' : 'min-h-18 py-xs',
        showDivider && 'border-b border-divider-primary',
      )}
    >
      <BorderedAccountLogo account={account} iconColor="content.primary" />
      <View className="flex-1 gap-3xs">
        <QelText numberOfLines={2}>{account.displayName}</QelText>
        <QelText size="xs" color="secondary" className="tabular-nums">
          {formatCurrency(account.displayBalance)}
        </QelText>
      </View>
      {showOwnership && (
        <OwnershipRadioGroup
          isCondensed
          label={`Owner of ${account.displayName}`}
          ownedByUser={currentOwnerId}
          onChange={(owner) => onChange(getOwnerField(account.id), owner)}
        />
      )}
    </View>
  );
});
