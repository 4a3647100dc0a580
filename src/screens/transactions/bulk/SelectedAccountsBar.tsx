/*
 * Shows which accounts a bulk selection touches, as a few overlapping logos, a badge that counts
 * the remaining ones, the total and a single line of names. The height is fixed, so the rows below
 * don't move when the spinner gives way to the accounts.
 */
import { View } from 'react-native';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { cn } from '@/theme/classNames';
import type { Common_GetAccountsForTransactionsQuery } from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';

/**
 * Limits the logos only; the total and the names still cover every account.
 */
const MAX_LOGOS = 4;
/**
 * With a border of 1 on both sides a logo takes up 30, which equals the badge's `h-7.5` at
 * Tailwind's default scale. Change the two together, or the badge will no longer line up with the
 * logos.
 */
const LOGO_SIZE = 28;

type Props = { accounts: Common_GetAccountsForTransactionsQuery['getAccountsForTransactions'] };

/** The accounts that a selection spans. A selection has at least one, so none means that they are loading. */
export function SelectedAccountsBar({ accounts }: Props) {
  // Zero or negative when all logos fit, and then there is no badge. Four accounts give 0; six
  // give 2, so four logos are followed by "+2".
  const overflow = accounts.length - MAX_LOGOS;
  return (
    <View className="h-16 items-center justify-center gap-xs px-default">
      {accounts.length === 0 ? (
        <QelSpinner />
      ) : (
        <>
          <View className="flex-row items-center">
            {accounts.slice(0, MAX_LOGOS).map((account, index) => (
              <View
                key={account.id}
                className={cn('rounded-full border border-background-primary', index > 0 && '-ml-2')}
              >
                <BorderedAccountLogo account={account} size={LOGO_SIZE} />
              </View>
            ))}
            {overflow > 0 && (
              <View className="-ml-2 h-7.5 min-w-7.5 items-center justify-center rounded-full border border-background-primary bg-content-secondary px-2xs">
                <QelText size="xs" weight="medium" className="text-background-primary">{`+${overflow}`}</QelText>
              </View>
            )}
            <QelText weight="medium" className="ml-sm">
              {`${pluralize('account', accounts.length, { inclusive: true })} selected`}
            </QelText>
          </View>
          <QelText size="sm" color="secondary" numberOfLines={1} className="max-w-full">
            {accounts.map(({ displayName }) => displayName).join(', ')}
          </QelText>
        </>
      )}
    </View>
  );
}
